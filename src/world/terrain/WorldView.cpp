/*
 * Describes what the camera sees as a rectangle on the ground, turned by 45 degrees against the
 * map's axes. `Of` measures it; `Sees` tests a point along the screen's axes, and `Grids` puts the
 * grids within `Reach` through that test.
 */
#include "world/terrain/WorldView.h"

#include <algorithm>

#include "engine/scene/SceneObject.h"
#include "world/WorldMapDef.h"

namespace {
constexpr float kHalfRoot = 0.70710678f;
}

WorldView WorldView::Of(const Camera& camera) {
  WorldView view;
  Vector3 point;
  const Vector2 size = camera.PixelSize();
  if (camera.ScreenRay(size / 2).MeetsGround(point)) view.middle = {point.x, point.z};
  // The flatter the look, the longer the view on the ground: size 10 at slope 0.5 gives 20. The
  // floor of 0.1 keeps a level look from dividing by 0.
  const float slope = std::max(0.1f, std::abs(camera.object->World().z.Normalized().y));
  view.right = camera.orthographicSize * camera.Aspect();
  view.up = camera.orthographicSize / slope;
  return view;
}

float WorldView::Reach() const {
  return (right + up) * kHalfRoot;
}

bool WorldView::Sees(Vector2 point, float margin) const {
  const Vector2 away = point - middle;
  return std::abs(away.x + away.y) * kHalfRoot <= right + margin &&
         std::abs(away.y - away.x) * kHalfRoot <= up + margin;
}

std::vector<Vector2Int> WorldView::Grids(float margin) const {
  constexpr auto kGrid = static_cast<float>(WorldMapDef::PointGridSize.x);
  constexpr float kHalfDiagonal = kGrid * kHalfRoot;
  const float reach = Reach() + margin;
  // Rounds down below 0 too: -3 is in grid -1, where a bare cast would give 0.
  auto grid = [](float at) { return static_cast<int>(std::floor(at / kGrid)); };
  struct Near {
    float distance;
    Vector2Int at;
  };
  std::vector<Near> seen;
  for (int x = grid(middle.x - reach); x <= grid(middle.x + reach); ++x) {
    for (int y = grid(middle.y - reach); y <= grid(middle.y + reach); ++y) {
      const Vector2 center{(static_cast<float>(x) + 0.5f) * kGrid, (static_cast<float>(y) + 0.5f) * kGrid};
      // Along the screen's axes a grid reaches half its diagonal from its center, so none that
      // touches the view is missed.
      if (Sees(center, margin + kHalfDiagonal)) seen.push_back({(center - middle).Length(), {x, y}});
    }
  }
  std::stable_sort(seen.begin(), seen.end(),
                   [](const Near& one, const Near& other) { return one.distance < other.distance; });
  std::vector<Vector2Int> grids;
  grids.reserve(seen.size());
  for (const Near& one : seen) grids.push_back(one.at);
  return grids;
}
