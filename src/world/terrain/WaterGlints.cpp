/*
 * Draws a short bright diamond on some of the water tiles in view, growing and fading with time.
 * Nothing is remembered between frames: a number mixed from a tile's coordinates decides whether
 * it glints, when and where, so the same tile behaves alike each time. All diamonds are gathered
 * first and go to the canvas in one call.
 */
#include "world/terrain/WaterGlints.h"

#include <cmath>

#include "engine/scene/Time.h"
#include "world/WorldMapDef.h"
#include "world/terrain/LandLayout.h"
#include "world/terrain/WorldView.h"

REGISTER_COMPONENT(WaterGlints)

namespace {

bool IsWater(int x, int y) {
  constexpr int kSize = LandLayout::kSize;
  // The kingdom is checked first, so that only tiles inside it are looked up in the layout.
  return WorldMapUtils::IsInKingdom(x, y) &&
         LandLayout::At(x, y).TypeAt(x % kSize, y % kSize) == ToolWorld::LAKE;
}

}  // namespace

void WaterGlints::Draw(Painter& painter) {
  constexpr float kFarthest = 26;  // from higher up nobody would see them
  constexpr uint32_t kOneIn = 3;
  const WorldView view = WorldView::Of(painter.camera);
  if (view.up > kFarthest || !LandLayout::IsReady()) return;
  // Starting again each hour keeps the float small enough for smooth steps.
  const auto now = static_cast<float>(std::fmod(Time::Now(), 3600.0));
  const float reach = view.Reach();
  static std::vector<Vertex> vertices;  // kept for their memory; drawing doesn't nest
  static std::vector<int> triangles;
  vertices.clear();
  triangles.clear();
  for (int x = static_cast<int>(view.middle.x - reach); x <= static_cast<int>(view.middle.x + reach); ++x) {
    for (int y = static_cast<int>(view.middle.y - reach); y <= static_cast<int>(view.middle.y + reach); ++y) {
      // Unsigned arithmetic wraps around, so large products and negative coordinates are fine
      // here.
      uint32_t chance = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u;
      chance = (chance ^ (chance >> 13)) * 1274126177u;
      chance ^= chance >> 16;
      const Vector2 place{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f};
      if (chance % kOneIn || !view.Sees(place, 1)) continue;
      // Ten bits of the number shift the wave by up to 1023 * 0.0123 = 12.6 radians, about two
      // full turns, so neighbours don't flash together. A wave lasts about 3.9 seconds, and its
      // lower half stays dark.
      const float light = std::sin(now * 1.6f + static_cast<float>(chance >> 4 & 1023) * 0.0123f);
      if (light <= 0 || !IsWater(x, y)) continue;
      // Water on all four sides keeps the glint off the banks.
      if (!IsWater(x - 1, y) || !IsWater(x + 1, y) || !IsWater(x, y - 1) || !IsWater(x, y + 1)) continue;
      // Eight other bits give -0.5 to 0.5, which moves the glint by at most 0.3 along each axis
      // and so leaves its middle within the tile.
      const float aside = static_cast<float>(chance >> 14 & 255) / 255 - 0.5f;
      const Vector2 middle = painter.ToPixels({place.x + aside * 0.6f, 0, place.y - aside * 0.6f});
      const float half = painter.PixelsPerUnit() * 0.3f * light, thin = half * 0.13f;
      const Color color{1, 1, 1, 0.75f * light * light};
      const auto first = static_cast<int>(vertices.size());
      for (Vector2 corner : {Vector2{-half, 0}, Vector2{0, thin}, Vector2{half, 0}, Vector2{0, -thin}})
        vertices.push_back({middle + corner, {0.5f, 0.5f}, color});
      for (int corner : {0, 1, 2, 0, 2, 3}) triangles.push_back(first + corner);
    }
  }
  if (!triangles.empty()) painter.canvas.Triangles(Texture::White(), vertices, triangles);
}
