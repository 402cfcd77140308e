/*
 * Turns the points of a mesh into pixels and hands its triangles to a canvas. Draw first compares
 * all that the picture depends on with what was last drawn. While something differs, the points
 * are placed anew, by Place without perspective or by PlaceDeep with it, and both end in DrawView.
 * Once nothing differs, DrawView also makes a stamp of the triangles on the screen if the frame
 * has time for it, and the frames after that draw only the stamp until something changes.
 */
#include "engine/drawing/MeshRenderer.h"

#include "engine/drawing/PictureTime.h"
#include "engine/drawing/SolidStamp.h"
#include "engine/scene/Time.h"

REGISTER_COMPONENT(MeshRenderer)

namespace {

// Of a wide ground most lies beyond the screen.
std::unique_ptr<Stamp> StampOnScreen(std::span<const Vertex> vertices, std::span<const int> triangles,
                                     Depth depth, Vector2 screen) {
  // The corners are numbered anew, so that the stamp gets only points that are used. `places` has
  // the new number of each old point, or -1 while it has none: if (0, 1, 2) is left out and (2, 1,
  // 3) is kept, the latter becomes (0, 1, 2).
  std::vector<Vertex> kept;
  std::vector<int> order, places(vertices.size(), -1);
  for (size_t t = 0; t + 3 <= triangles.size(); t += 3) {
    const auto corners = triangles.subspan(t, 3);
    const Vector2 a = vertices[corners[0]].position, b = vertices[corners[1]].position,
                  c = vertices[corners[2]].position;
    // A triangle goes only when all its corners are beyond the same edge: with x at -5, -3 and -1
    // it is left out, with -5, -3 and 4 it stays.
    if (std::max({a.x, b.x, c.x}) < 0 || std::min({a.x, b.x, c.x}) > screen.x) continue;
    if (std::max({a.y, b.y, c.y}) < 0 || std::min({a.y, b.y, c.y}) > screen.y) continue;
    for (int corner : corners) {
      if (places[corner] < 0) {
        places[corner] = static_cast<int>(kept.size());
        kept.push_back(vertices[corner]);
      }
      order.push_back(places[corner]);
    }
  }
  return SolidStamp(Texture::White(), kept, order, depth);
}

}  // namespace

// A count above one means that somebody else holds the mesh too. Only the lists are copied; the
// new mesh has a version of its own and works out its bounds and views again. The caller still has
// to report what he writes, as Draw notices it by the edition alone.
Mesh& MeshRenderer::OwnMesh() {
  if (!mesh) {
    mesh = std::make_shared<Mesh>();
  } else if (mesh.use_count() > 1) {
    auto own = std::make_shared<Mesh>();
    own->vertices = mesh->vertices;
    own->normals = mesh->normals;
    own->uv = mesh->uv;
    own->colors = mesh->colors;
    own->triangles = mesh->triangles;
    mesh = std::move(own);
  }
  return *mesh;
}

void MeshRenderer::Draw(Painter& painter) {
  if (!mesh || mesh->triangles.empty() || color.a <= 0) return;
  const Camera& camera = painter.camera;
  const Matrix& eye = camera.object->World();
  // A stamp is made of finished screen positions and colours, so what moves or tints them belongs
  // in here. The sorting order doesn't, as CanvasFor asks for it at each draw.
  const Look now{mesh->Edition(),
                 object->PlacementVersion(),
                 color,
                 {eye.x, eye.y, eye.z, eye.origin},
                 camera.orthographicSize,
                 camera.fieldOfView,
                 camera.PixelSize()};
  // A textured mesh never counts as still: its texture may wander, and a stamp is made with the
  // white one.
  isStill = now == look && !texture;
  if (!isStill) ready.reset();
  look = now;
  if (ready) {
    CanvasFor(painter).Draw(*ready, {});
  } else if (painter.IsDeep()) {
    PlaceDeep(painter);
  } else {
    Place(painter);
  }
}

void MeshRenderer::Place(Painter& painter) {
  const Matrix& world = object->World();
  // Without perspective the way to pixels is linear, so the origin and three axes place every
  // point by sums alone.
  Vector2 origin = painter.ToPixels(world.origin);
  auto toPixels = [&](Vector3 axis) { return painter.ToPixels(world.origin + axis) - origin; };
  Vector2 x = toPixels(world.x), y = toPixels(world.y), z = toPixels(world.z);

  const Mesh::Box& bounds = mesh->Bounds();
  Vector2 center = origin + x * bounds.center.x + y * bounds.center.y + z * bounds.center.z;
  Vector3 half = bounds.half;
  // Each axis adds to the extent whatever its sign: axes that go 10, 0 and -4 pixels across, with
  // halves of 1, 2 and 3, give 10 + 0 + 12 = 22.
  float halfWidth = std::abs(x.x) * half.x + std::abs(y.x) * half.y + std::abs(z.x) * half.z;
  float halfHeight = std::abs(x.y) * half.x + std::abs(y.y) * half.y + std::abs(z.y) * half.z;
  Vector2 size = painter.camera.PixelSize();
  if (center.x + halfWidth < 0 || center.x - halfWidth > size.x) return;
  if (center.y + halfHeight < 0 || center.y - halfHeight > size.y) return;

  const Mesh::View& view = mesh->SeenAlong(world, painter.camera.object->World().z.Normalized());
  Vector3 toDepth(painter.Distance(world.origin + world.x), painter.Distance(world.origin + world.y),
                  painter.Distance(world.origin + world.z));
  float depth = painter.Distance(world.origin);
  // What is left is the change of depth along each axis, so that one dot product gives the depth
  // of a point.
  toDepth = toDepth - Vector3(depth, depth, depth);
  DrawView(painter, view, view.triangles, [&](size_t i, Vertex& vertex) {
    const Vector3& p = mesh->vertices[view.points[i]];
    vertex.position = {origin.x + x.x * p.x + y.x * p.y + z.x * p.z,
                       origin.y + x.y * p.x + y.y * p.y + z.y * p.z};
    vertex.depth = depth + toDepth.Dot(p);
  });
}

// Triangles that reach behind the viewer are left out, so a wide ground needs many small ones.
void MeshRenderer::PlaceDeep(Painter& painter) {
  const Matrix& world = object->World();
  const Mesh::Box& bounds = mesh->Bounds();
  const Vector3 middle = world * bounds.center;
  // No corner of the box is farther from the middle than its three half axes laid end to end, so a
  // sphere of this radius holds them all.
  const float radius = (world.x * bounds.half.x).Length() + (world.y * bounds.half.y).Length() +
                       (world.z * bounds.half.z).Length();
  const float away = painter.Away(middle);
  if (away + radius < Camera::kNearest) return;
  if (away - radius > Camera::kNearest) {
    const Vector2 at = painter.ToPixels(middle), size = painter.camera.PixelSize();
    // The near side looks larger than the middle: at 10 away with a radius of 2, the reach grows
    // by 10 / 8 = 1.25. A sphere that comes too near skips this test, as the divisor could be zero
    // or less.
    const float reach = painter.PixelsPerUnit(middle) * radius * away / (away - radius);
    if (at.x + reach < 0 || at.x - reach > size.x || at.y + reach < 0 || at.y - reach > size.y) return;
  }

  // Which side of a triangle shows differs from place to place.
  const Mesh::View& view = mesh->SeenAllRound(world);
  static std::vector<Vector2> pixels;  // kept for their memory; drawing doesn't nest
  static std::vector<float> distances;
  static std::vector<int> shown;
  pixels.resize(view.points.size());
  distances.resize(view.points.size());
  for (size_t i = 0; i < view.points.size(); ++i) {
    const Vector3 point = world * mesh->vertices[view.points[i]];
    pixels[i] = painter.ToPixels(point);
    distances[i] = painter.Away(point);
  }
  const bool isCut = away - radius <= Camera::kNearest, isMirrored = world.x.Dot(world.y.Cross(world.z)) < 0;
  shown.clear();
  for (size_t t = 0; t + 3 <= view.triangles.size(); t += 3) {
    const int a = view.triangles[t], b = view.triangles[t + 1], c = view.triangles[t + 2];
    if (isCut && std::min({distances[a], distances[b], distances[c]}) <= Camera::kNearest) continue;
    const Vector2 ab = pixels[b] - pixels[a], ac = pixels[c] - pixels[a];
    // The sign tells which way round the corners run on the screen, and a mirrored placement swaps
    // it. A triangle seen edge-on has 0 and is dropped, unless the mesh has no normals and shows
    // both sides.
    const float turn = ab.x * ac.y - ab.y * ac.x;
    if (mesh->normals.empty() || (isMirrored ? turn > 0 : turn < 0)) shown.insert(shown.end(), {a, b, c});
  }
  DrawView(painter, view, shown, [&](size_t i, Vertex& vertex) {
    vertex.position = pixels[i];
    vertex.depth = painter.DepthAt(distances[i]);
  });
}

template<class F>
void MeshRenderer::DrawView(Painter& painter, const Mesh::View& view, const std::vector<int>& triangles,
                            const F& place) {
  if (triangles.empty()) return;
  static std::vector<Vertex> vertices;  // kept for its memory; drawing doesn't nest
  vertices.resize(view.points.size());
  const bool isTinted = !(color == Color());
  for (size_t i = 0; i < view.points.size(); ++i) {
    place(i, vertices[i]);
    vertices[i].uv = {0.5f, 0.5f};
    vertices[i].color = isTinted ? view.colors[i] * color : view.colors[i];
  }
  if (texture) PlaceTexture(view, vertices);
  const auto& picture = texture ? texture : Texture::White();
  // A mesh without light is a glow or a veil: solids hide it, and it hides nothing.
  const Depth depth = IsFlat() ? Depth::None : mesh->normals.empty() ? Depth::Test : Depth::Write;
  Canvas& canvas = CanvasFor(painter);
  // When no time is left, the mesh is drawn from its points as before and tries again in the next
  // frame.
  if (isStill && PictureTime::IsLeft()) {  // a scene that comes up has many
    PictureTime::Making making;
    ready = StampOnScreen(vertices, triangles, depth, painter.camera.PixelSize());
  }
  if (ready) {
    canvas.Draw(*ready, {});
  } else if (depth == Depth::None) {
    canvas.Triangles(picture, vertices, triangles);
  } else {
    canvas.Solids(picture, vertices, triangles, depth);
  }
}

// What is flat covers nothing of itself.
bool MeshRenderer::IsFlat() const {
  const Vector3 half = mesh->Bounds().half;
  return half.y <= 0 || half.x <= 0 || half.z <= 0;
}

Canvas& MeshRenderer::CanvasFor(Painter& painter) const {
  return IsFlat() ? painter.canvas : painter.SolidsOf(sortingOrder);
}

void MeshRenderer::PlaceTexture(const Mesh::View& view, std::vector<Vertex>& vertices) const {
  // The remainder is taken as a double, since a float loses the small steps between frames once
  // the time is large.
  auto time = static_cast<float>(std::fmod(Time::Now(), 1000.0));
  Vector2 moved = textureOffset + textureScroll * time;
  // Only the fraction matters to a texture that repeats: 1.75 becomes 0.75, and so does -0.25, as
  // floor goes down.
  moved = {moved.x - std::floor(moved.x), moved.y - std::floor(moved.y)};
  for (size_t i = 0; i < view.points.size(); ++i) {
    size_t point = view.points[i];
    Vector2 uv = point < mesh->uv.size() ? mesh->uv[point] : Vector2();
    vertices[i].uv = {uv.x * textureScale.x + moved.x, uv.y * textureScale.y + moved.y};
  }
}
