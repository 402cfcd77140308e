/*
 * Works out which points and triangles of a mesh are seen from a direction, and in what light, and
 * keeps a few of the answers. SeenAlong and SeenAllRound turn a placement into directions, Seen
 * finds or makes a view for them, Choose fills in its triangles and Light its colours. Version
 * numbers show when a kept view is stale, so whoever changes the mesh's lists has to call
 * ShapeChanged or ColorsChanged afterwards.
 */
#include "engine/drawing/Mesh.h"

#include <algorithm>

namespace {

constexpr size_t kKeptViews = 8;

}  // namespace

Color Mesh::LightOn(Vector3 normal) {
  static const Vector3 sun = Vector3(-0.55f, 0.78f, -0.12f).Normalized();
  constexpr Color kSky{0.66f, 0.66f, 0.76f, 1}, kSun{0.46f, 0.43f, 0.28f, 0};
  float direct = std::max(0.0f, normal.Dot(sun));
  float open = 0.92f + 0.08f * normal.y;  // the sky lights what looks up a little more
  Color light = kSky * open + kSun * direct;
  // An opacity of 1, so that multiplying by the light doesn't make a colour clearer.
  return {light.r, light.g, light.b, 1};
}

void Mesh::ShapeChanged() {
  shapeVersion = ++lastVersion;
  hasBounds = false;
}

void Mesh::ColorsChanged() {
  colorVersion = ++lastVersion;
}

const Mesh::Box& Mesh::Bounds() const {
  if (!hasBounds) {
    Vector3 low, high;
    if (!vertices.empty()) low = high = vertices[0];
    for (Vector3 v : vertices) {
      low = {std::min(low.x, v.x), std::min(low.y, v.y), std::min(low.z, v.z)};
      high = {std::max(high.x, v.x), std::max(high.y, v.y), std::max(high.z, v.z)};
    }
    bounds = {(low + high) * 0.5f, (high - low) * 0.5f};
    hasBounds = true;
  }
  return bounds;
}

bool Mesh::Directions::IsNear(const Directions& other) const {
  auto near = [](Vector3 a, Vector3 b) {
    return std::abs(a.x - b.x) + std::abs(a.y - b.y) + std::abs(a.z - b.z) < 2e-3f;
  };
  return near(facing, other.facing) && near(axes[0], other.axes[0]) && near(axes[1], other.axes[1]) &&
         near(axes[2], other.axes[2]);
}

// Cross products instead of an inverse: they hold for flattened and mirrored objects too.
Mesh::Directions Mesh::AxesOf(const Matrix& m) {
  // Negative for a mirrored placement, which would otherwise turn the facing round and show the
  // inner sides.
  const float side = m.x.Dot(m.y.Cross(m.z)) < 0 ? -1.0f : 1.0f;
  Directions from;
  from.axes[0] = m.y.Cross(m.z) * side;
  from.axes[1] = m.z.Cross(m.x) * side;
  from.axes[2] = m.x.Cross(m.y) * side;
  return from;
}

const Mesh::View& Mesh::SeenAlong(const Matrix& placement, Vector3 forward) const {
  Directions from = AxesOf(placement);
  // Done before the axes are normalised, as their lengths matter: with x stretched to 2 they are
  // (1, 0, 0), (0, 2, 0) and (0, 0, 2), and a forward of (1, 1, 0) becomes (1, 2, 0), its
  // direction within the mesh.
  from.facing =
      Vector3(forward.Dot(from.axes[0]), forward.Dot(from.axes[1]), forward.Dot(from.axes[2])).Normalized();
  for (Vector3& axis : from.axes) axis = axis.Normalized();
  return Seen(from);
}

const Mesh::View& Mesh::SeenAllRound(const Matrix& placement) const {
  // The facing stays as it was made, which Choose takes as seen from all sides.
  Directions from = AxesOf(placement);
  for (Vector3& axis : from.axes) axis = axis.Normalized();
  return Seen(from);
}

const Mesh::View& Mesh::Seen(const Directions& from) const {
  Known* found = nullptr;
  for (auto& candidate : known) {
    if (candidate->directions.IsNear(from)) found = candidate.get();
  }
  if (!found) {
    if (known.size() < kKeptViews) {
      known.push_back(std::make_unique<Known>());
      found = known.back().get();
    } else {
      // Slots are reused in turn, however lately they were needed, so a view handed out earlier
      // can be filled anew by a later call.
      found = known[oldest++ % kKeptViews].get();
    }
    found->directions = from;
    found->shape = 0;
  }
  // Fog and the like: triangles that have become clear are left out.
  if (found->shape != shapeVersion || (normals.empty() && found->colors != colorVersion)) {
    Choose(from, found->view);
    found->shape = shapeVersion;
    // Choosing can change the list of points, so Light has to run again even if no colour has
    // changed.
    found->colors = 0;
  }
  if (found->colors != colorVersion) {
    Light(from, found->view);
    found->colors = colorVersion;
  }
  return found->view;
}

void Mesh::Choose(const Directions& from, View& view) const {
  view.points.clear();
  view.triangles.clear();
  std::vector<int> places(vertices.size(), -1);
  auto isClear = [&](int corner) {
    return static_cast<size_t>(corner) < colors.size() && colors[corner].a <= 0;
  };
  const bool isAllRound = normals.empty() || from.facing == Vector3();
  for (size_t t = 0; t + 3 <= triangles.size(); t += 3) {
    int corners[3] = {triangles[t], triangles[t + 1], triangles[t + 2]};
    if (!isAllRound) {
      Vector3 a = vertices[corners[0]];
      Vector3 normal = (vertices[corners[1]] - a).Cross(vertices[corners[2]] - a);
      // Drops what faces away, is seen edge-on or has no area. This normal comes from the order of
      // the corners, not from `normals`.
      if (normal.Dot(from.facing) >= 0) continue;
    }
    if (isClear(corners[0]) && isClear(corners[1]) && isClear(corners[2])) continue;
    for (int corner : corners) {
      // Each point is listed once: corners 5, 7, 9 and 9, 7, 11 give the points 5, 7, 9, 11 and
      // the triangles 0, 1, 2 and 2, 1, 3.
      if (places[corner] < 0) {
        places[corner] = static_cast<int>(view.points.size());
        view.points.push_back(corner);
      }
      view.triangles.push_back(places[corner]);
    }
  }
}

void Mesh::Light(const Directions& from, View& view) const {
  view.colors.resize(view.points.size());
  for (size_t i = 0; i < view.points.size(); ++i) {
    size_t point = view.points[i];
    Color color = point < colors.size() ? colors[point] : Color();
    if (point < normals.size()) {
      Vector3 n = normals[point];
      color = color * LightOn((from.axes[0] * n.x + from.axes[1] * n.y + from.axes[2] * n.z).Normalized());
    }
    view.colors[i] = color;
  }
}
