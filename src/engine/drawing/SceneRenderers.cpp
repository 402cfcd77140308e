/*
 * Draws sprites, lines, shadows and cloth as a camera sees them. Each Draw places its corners in
 * the world, has the painter turn them into pixels, and gives up when they miss the screen.
 * Sprites and cloth go through SolidsOf with a depth for each vertex; shadows and lines carry
 * none. The buffers for lines are static and used again by the next line, so two threads mustn't
 * draw lines at once.
 */
#include "engine/drawing/SceneRenderers.h"

#include "engine/drawing/CloudShadows.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"
#include "engine/scene/Time.h"
#include "engine/theme/Sprites.h"

REGISTER_COMPONENT(SpriteRenderer)
REGISTER_COMPONENT(LineRenderer)
REGISTER_COMPONENT(ShadowRenderer)
REGISTER_COMPONENT(ClothRenderer)

namespace {

bool IsOutside(const Painter& painter, const Rect& pixels) {
  Vector2 size = painter.camera.PixelSize();
  return !pixels.Overlaps({0, 0, size.x, size.y});
}

// The part of a way that lies in an area: from and to, as parts of it. False when there is none.
bool PartInside(Vector2 start, Vector2 end, const Rect& area, float& from, float& to) {
  from = 0;
  to = 1;
  // Narrows from and to by one axis: a way from -100 to 300 in an area from 0 to 200 leaves 0.25
  // to 0.75. Going backwards swaps the two crossings, hence min and max. Without a step there is
  // nothing to divide by.
  auto cut = [&](float at, float step, float low, float high) {
    if (step == 0) return at >= low && at <= high;
    const float first = (low - at) / step, second = (high - at) / step;
    from = std::max(from, std::min(first, second));
    to = std::min(to, std::max(first, second));
    return from < to;
  };
  return cut(start.x, end.x - start.x, area.x, area.Right()) &&
         cut(start.y, end.y - start.y, area.y, area.Top());
}

Vertex Between(const Vertex& a, const Vertex& b, float t) {
  return {Lerp(a.position, b.position, t), Lerp(a.uv, b.uv, t), Lerp(a.color, b.color, t)};
}

// A line whose picture repeats, cut into the picture's lengths: only those on the screen, however long it is.
// The vertices stand in pairs along it.
void DrawLengths(Painter& painter, const std::shared_ptr<Texture>& texture, std::span<const Vertex> line,
                 float reach) {
  static std::vector<Vertex> vertices;
  static std::vector<int> triangles;
  vertices.clear();
  triangles.clear();
  const Vector2 screen = painter.camera.PixelSize();
  const Rect area{-reach, -reach, screen.x + 2 * reach, screen.y + 2 * reach};
  for (size_t i = 2; i + 1 < line.size(); i += 2) {
    const Vertex *start = &line[i - 2], *end = &line[i];
    const float first = start->uv.y, length = end->uv.y - first;
    float from, to;
    // A stretch without length would be divided by below. Only the middle line is tested, so the
    // area is wider by reach.
    if (length <= 0 || !PartInside((start[0].position + start[1].position) / 2,
                                   (end[0].position + end[1].position) / 2, area, from, to)) {
      continue;
    }
    // One quad for each picture length touched. With v from 0.3 to 2.3 and all of it on the
    // screen, numbers 0, 1 and 2 take the parts 0 to 0.35, 0.35 to 0.85 and 0.85 to 1, and v
    // within them runs 0.3 to 1, 0 to 1 and 0 to 0.3.
    for (float number = std::floor(first + from * length); number < first + to * length; ++number) {
      const float low = std::max(from, (number - first) / length),
                  high = std::min(to, (number + 1 - first) / length);
      const auto corner = static_cast<int>(vertices.size());
      for (float t : {low, high}) {
        for (int side : {0, 1}) {
          vertices.push_back(Between(start[side], end[side], t));
          vertices.back().uv.y = Clamp01(vertices.back().uv.y - number);
        }
      }
      triangles.insert(triangles.end(), {corner, corner + 1, corner + 3, corner, corner + 3, corner + 2});
    }
  }
  painter.canvas.Triangles(texture, vertices, triangles);
}

}  // namespace

void ShadowRenderer::Draw(Painter& painter) {
  const Matrix& world = object->World();
  Vector3 x = world.x * (size.x / 2), z = world.z * (size.y / 2);
  // The sun stands to the left, so the shadow lies a little to the right.
  const Vector3 middle =
      picture ? world * Vector3(offset.x, 0, offset.y) : world.origin + x * 0.10f + z * 0.06f;
  Vector3 corners[4] = {middle - x - z, middle - x + z, middle + x + z, middle + x - z};
  if (IsOutside(painter, painter.PixelBounds(corners))) return;
  Vector2 pixels[4];
  for (int i = 0; i < 4; ++i) pixels[i] = painter.ToPixels(corners[i]);
  Color color{0.12f, 0.10f, 0.20f, alpha * CloudShadows::sun};
  painter.canvas.Quad(picture ? picture : ScenePictures::Dot(), pixels, {0, 0, 1, 1}, color, color);
}

void ClothRenderer::Draw(Painter& painter) {
  const Matrix& world = object->World();
  const Vector2 pole = painter.ToPixels(world.origin), screen = painter.camera.PixelSize();
  const float reach = std::max(size.x, size.y) * world.x.Length() * painter.PixelsPerUnit(world.origin);
  if (pole.x + reach < 0 || pole.x - reach > screen.x || pole.y + reach < 0 || pole.y - reach > screen.y)
    return;
  constexpr int kParts = 6;
  constexpr float kWaves = 5, kSpeed = 5.5f;  // along the cloth, and a second
  // The remainder is taken as a double, since a float would lose the fractions of a long run. The
  // place is added so that cloths standing apart don't wave in step.
  const auto time =
      static_cast<float>(std::fmod(Time::Now(), 2000.0)) * kSpeed + world.origin.x + world.origin.z;
  Vertex vertices[2 * (kParts + 1)];
  int triangles[6 * kParts];
  for (int i = 0; i <= kParts; ++i) {
    // Part 0 is the edge at the pole, where swing and sag are zero. Both grow towards the free
    // edge: for a height of 1, up to 0.22 out and 0.1 down. Subtracting makes the waves run away
    // from the pole; 5 radians are about four fifths of a wave.
    const float part = static_cast<float>(i) / kParts, wave = time - kWaves * part;
    const float out = 0.22f * size.y * part * std::sin(wave), sag = 0.1f * size.y * part * part;
    // Lighter where it turns to the sun.
    const float light = 0.94f + 0.16f * part * std::cos(wave);
    const Color shade = cloth * color * Color{light, light, light, 1};
    for (int side = 0; side < 2; ++side) {
      const Vector3 point = world * Vector3(size.x * part, size.y * static_cast<float>(side) - sag, out);
      vertices[2 * i + side] = {painter.ToPixels(point), {0.5f, 0.5f}, shade, painter.Distance(point)};
    }
    // Seven pairs of vertices bound six strips; the last pair opens none, and writing one would
    // run past the array.
    if (i == kParts) break;
    const int corners[6] = {2 * i, 2 * i + 1, 2 * i + 3, 2 * i, 2 * i + 3, 2 * i + 2};
    std::copy(corners, corners + 6, triangles + 6 * i);
  }
  painter.SolidsOf(sortingOrder).Solids(Texture::White(), vertices, triangles);
}

void LineRenderer::Draw(Painter& painter) {
  if (points.size() < 2) return;
  static std::vector<Vertex> vertices;
  static std::vector<int> triangles;
  vertices.clear();
  triangles.clear();
  const Matrix& world = object->World();
  const Matrix& view = painter.camera.object->World();
  // A closed line comes back to its first point as one more pair: 4 points give 5 pairs, and at(4)
  // is at(0).
  size_t count = points.size() + (isClosed ? 1 : 0);
  auto at = [&](size_t i) { return world * points[i % points.size()]; };
  float half = width / 2 * world.x.Length();
  Vector2 low = painter.ToPixels(at(0)), high = low;
  for (size_t i = 1; i < points.size(); ++i) {
    Vector2 pixel = painter.ToPixels(at(i));
    low = {std::min(low.x, pixel.x), std::min(low.y, pixel.y)};
    high = {std::max(high.x, pixel.x), std::max(high.y, pixel.y)};
  }
  float reach = 2 * half * painter.PixelsPerUnit(world.origin);  // as far as a corner's point stands out
  if (IsOutside(painter,
                {low.x - reach, low.y - reach, high.x - low.x + 2 * reach, high.y - low.y + 2 * reach}))
    return;
  float length = 0, travelled = 0;
  for (size_t i = 1; i < count; ++i) length += (at(i) - at(i - 1)).Length();
  Vector3 facing = isFlat ? Vector3(0, 1, 0) : view.z.Normalized();
  // Only the fraction counts, as the picture repeats: 3 seconds at 0.5 shift it by half a length.
  auto wander = static_cast<float>(std::fmod(Time::Now() * textureScroll, 1.0));
  for (size_t i = 0; i < count; ++i) {
    if (i > 0) travelled += (at(i) - at(i - 1)).Length();
    // An open line's ends use the direction of the one stretch they touch. On a closed line the
    // first and last pair both use the last and the first stretch, so the seam meets.
    Vector3 before = i > 0 ? at(i) - at(i - 1) : isClosed ? at(0) - at(points.size() - 1) : at(1) - at(0);
    Vector3 after = i + 1 < count ? at(i + 1) - at(i) : isClosed ? at(1) - at(0) : before;
    Vector3 side = facing.Cross(before).Normalized();
    // The middle between the sides of both stretches, lengthened below so that the line keeps its
    // width round a corner: 1.41 halves at a right angle, and 2 at most, reached when it turns by
    // 120 degrees. Straight back, the sides cancel out.
    Vector3 mitre = (side + facing.Cross(after).Normalized()).Normalized();
    if (mitre == Vector3()) mitre = side;
    // A sharp corner doesn't grow a spike.
    Vector3 out = mitre * (half / std::max(0.5f, std::abs(mitre.Dot(side))));
    Color color = Lerp(startColor, endColor, length > 0 ? travelled / length : 0);
    float v = texture ? travelled / std::max(textureLength, 1e-3f) - wander : 0.5f;
    vertices.push_back({painter.ToPixels(at(i) - out), {texture ? 0 : 0.5f, v}, color});
    vertices.push_back({painter.ToPixels(at(i) + out), {texture ? 1 : 0.5f, v}, color});
    if (i == 0) continue;
    auto last = static_cast<int>(vertices.size()) - 1;
    triangles.insert(triangles.end(), {last - 3, last - 2, last, last - 3, last, last - 1});
  }
  if (texture) return DrawLengths(painter, texture, vertices, reach);
  painter.canvas.Triangles(Texture::White(), vertices, triangles);
}

void SpriteRenderer::SetSprite(std::string name) {
  if (name == sprite) return;
  sprite = std::move(name);
  // Makes Draw look the picture up again, as it compares this with the library's edition.
  edition = -1;
}

void SpriteRenderer::OnFieldsChanged() {
  Renderable::OnFieldsChanged();
  edition = -1;
}

void SpriteRenderer::FindPicture() {
  auto found = SpriteLibrary::Find(sprite);
  bool isTile = !SpriteLibrary::Has(sprite);
  // A name the library lacks may be a model's, whose picture is then used. The size still comes
  // from what Find returned, at 100 to the world unit, so 256 becomes 2.56.
  texture = isTile && Models::IsKnown(sprite) ? Models::Picture(sprite) : found->texture;
  natural = found->size / 100;
  edition = SpriteLibrary::Edition();
}

void SpriteRenderer::Draw(Painter& painter) {
  float visible = Clamp01(alpha * color.a);
  if (sprite.empty() || visible <= 0) return;
  if (edition != SpriteLibrary::Edition()) FindPicture();
  Vector2 extent = size.x > 0 && size.y > 0 ? size : natural;
  const Matrix& world = object->World();
  const Matrix& view = painter.camera.object->World();
  // Facing the camera takes its directions and keeps only the scale of the object. The offset is
  // added before the axes are halved, so it counts in whole scaled units.
  Vector3 x = facesCamera ? view.x.Normalized() * world.x.Length() : world.x;
  Vector3 y = facesCamera ? view.y.Normalized() * world.y.Length() : world.y;
  Vector3 middle = world.origin + x * offset.x + y * offset.y;
  x = x * (extent.x / 2);
  y = y * (extent.y / 2);
  Vector3 corners[4] = {middle - x - y, middle - x + y, middle + x + y, middle + x - y};
  if (IsOutside(painter, painter.PixelBounds(corners))) return;

  float left = flipX ? 1 : 0, top = flipY ? 1 : 0;
  // The corners go round from the lower left, while v runs down: unflipped, the first gets 0, 1. A
  // flip swaps two sides.
  const Vector2 uv[4] = {{left, 1 - top}, {left, top}, {1 - left, top}, {1 - left, 1 - top}};
  Vertex vertices[4];
  for (int i = 0; i < 4; ++i) {
    // A picture turned to the viewer stands as a whole where its object stands.
    float depth = painter.Distance(facesCamera ? world.origin : corners[i]);
    vertices[i] = {painter.ToPixels(corners[i]), uv[i], color.WithAlpha(visible), depth};
  }
  constexpr int kTriangles[] = {0, 1, 2, 0, 2, 3};
  painter.SolidsOf(sortingOrder).Solids(texture, vertices, kTriangles, Depth::Test);
}
