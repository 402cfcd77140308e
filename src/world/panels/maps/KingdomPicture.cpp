/*
 * Paints the land of a kingdom into one shared texture, with one pixel for every two tiles along
 * either side. Rows are painted in batches, ahead in spare time once the land is ready; Get paints
 * what is left and hands the picture out. Both go on from the same counter, so no row is painted
 * twice.
 */
#include "world/panels/maps/KingdomPicture.h"

#include <algorithm>
#include <vector>

#include "engine/scene/SpareTime.h"
#include "world/WorldMapDef.h"
#include "world/terrain/LandLayout.h"

namespace {

constexpr int kTiles = WorldMapDef::WorldMapSize.x, kStep = 2, kSide = kTiles / kStep;

Color Mix(const Color& from, const Color& to, float amount) {
  return {from.r + (to.r - from.r) * amount, from.g + (to.g - from.g) * amount,
          from.b + (to.b - from.b) * amount, 1};
}

int BeltAt(int x, int y) {
  constexpr int kMiddle = kTiles / 2, kBlackLand = LandLayout::kSize / 2,
                kOthers = KingdomPicture::kBelts - 1;
  // Taking the larger distance makes the belts square rings. Just outside the black land far is 0
  // and the belt 5; at x = 0 the formula comes to 5 - 5 = 0, which the clamp raises to 1.
  const int far = std::max(std::abs(x - kMiddle), std::abs(y - kMiddle)) - kBlackLand;
  if (far < 0) return KingdomPicture::kBelts;
  return std::clamp(kOthers - far * kOthers / (kMiddle - kBlackLand), 1, kOthers);
}

Color LandAt(int x, int y) {
  constexpr Color kWater = Color::Rgb(0x5f9fb8), kWood = Color::Rgb(0x55753a), kRock = Color::Rgb(0x8a7458);
  const Color soil = KingdomPicture::BeltColor(BeltAt(x, y));
  const LandLayout& land = LandLayout::At(x, y);
  switch (land.TypeAt(x % LandLayout::kSize, y % LandLayout::kSize)) {
    case ToolWorld::LAKE:
      return kWater;
    case ToolWorld::MOUNTAIN:
      return Mix(soil, kRock, 0.8f);
    case ToolWorld::FOREST:
    case ToolWorld::WONDER_FOREST:
      return Mix(soil, kWood, 0.6f);
    default:
      return soil;
  }
}

uint32_t Pixel(const Color& color) {
  auto byte = [](float part) { return static_cast<uint32_t>(std::clamp(part, 0.0f, 1.0f) * 255); };
  // Red lies in the lowest byte, so pure red is 0xff0000ff. The clamp keeps a part from spilling
  // into the next byte.
  return 0xff000000u | byte(color.b) << 16 | byte(color.g) << 8 | byte(color.r);
}

// Painted from the top, some rows at a time: all at once would take longer than a frame.
std::shared_ptr<Texture> picture;
int painted = 0;

// False when all are there.
bool PaintNextRows() {
  constexpr int kRows = 10;
  if (!picture) picture = Texture::Clear(kSide, kSide);
  if (painted >= kSide) return false;
  std::vector<uint32_t> pixels;
  pixels.reserve(kRows * kSide);
  const int end = std::min(painted + kRows, kSide);
  // Row 0 is the top of the picture, so it takes the highest y, and the last row takes y = 0.
  for (int row = painted; row < end; ++row) {
    for (int column = 0; column < kSide; ++column)
      pixels.push_back(Pixel(LandAt(column * kStep, (kSide - 1 - row) * kStep)));
  }
  picture->Update(0, painted, kSide, end - painted, pixels.data());
  painted = end;
  return true;
}
const bool isPaintedAhead = SpareTime::Add([] { return LandLayout::IsReady() && PaintNextRows(); });

}  // namespace

Color KingdomPicture::BeltColor(int belt) {
  constexpr Color kPoor = Color::Rgb(0x9cab62), kRich = Color::Rgb(0xe2b04e), kBlack = Color::Rgb(0x6e564a);
  // Belt 1 gives 0 and belt 5 gives 4 / 4 = 1, so belt 3 lies halfway.
  return belt >= kBelts ? kBlack : Mix(kPoor, kRich, static_cast<float>(belt - 1) / (kBelts - 2));
}

std::shared_ptr<Texture> KingdomPicture::Get() {
  while (PaintNextRows()) {
  }
  return picture;
}
