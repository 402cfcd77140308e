// Dresses: a skirt to the ankles, and what is worn above it.
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

// Builds a dress in two joints. The skirt comes first in a joint of its own, which is closed
// again; then the breast joint is opened for bodice, belt, front and collar, and stays open on
// return for what the caller hangs there. Skirt heights count from 0.1 above the hips, the others
// from 0.12. The cut picks the outline, which tiers and blossoms both take from Cloth so that they
// fit each other; apron, bow, corset and shawl go with any cut.
constexpr float kLength = 0.87f, kBreast = 0.12f;  // of a skirt; the joint above the hips

// Half widths, sideways and front to back, at a distance below the waist: 0.138 by 0.11 at 0, hem
// by 0.91 hem at kLength. A smaller curve spreads sooner: half way down, a Gown has t = 0.65 and
// is 0.32 wide. A negative distance would make std::pow yield no number.
struct Cloth {
  float hem, curve;  // how wide it ends, and how soon it is wide
  Vector2 At(float down) const {
    const float t = std::pow(down / kLength, curve);
    return {0.138f + (hem - 0.138f) * t, 0.11f + (hem * 0.91f - 0.11f) * t};
  }
};

// How deep the folds are there.
constexpr int kSides = 32, kFolds = kSides / 4;
constexpr float Fold(float down) {
  return 0.1f * down * down;
}

// Each tier falls over the next one, with a ribbon along its hem.
void Tier(std::vector<Solids::Ring>& rings, const Cloth& cloth, float low, float high, Color color,
          Color trim) {
  const auto ring = [&](float down, float wider, Color paint) {
    const Vector2 size = cloth.At(down) * wider;
    rings.push_back({{0, -down, 0.022f * down}, size.x, size.y, paint, 0, Fold(down)});
  };
  // At most a quarter of the tier, to end below the ring a third of the way up. One tier of 0.87
  // gets 0.05; one of five, 0.174 high, gets 0.0435.
  const float ribbon = std::min(0.05f, (low - high) * 0.25f);
  // Rings go upwards from the hem, so low is the greater number. The hem is 1.05 wide and the top
  // 1, hence a tier overhangs the one below; this dark ring turns the cloth inwards underneath.
  ring(low, 0.93f, color * 0.6f);
  ring(low, 1.05f, trim);
  ring(low, 1.05f, trim);
  ring(low - ribbon, 1.035f, trim);
  ring(low - ribbon, 1.035f, color * 0.92f);
  ring((low * 2 + high) / 3, 1.02f, color);
  ring((low + high * 2) / 3, 1.01f, color);
  ring(high, 1, color);
}

// Small blossoms round the skirt.
void Embroidery(Solids& s, const Cloth& cloth, float down, Color one, Color other) {
  constexpr int kCount = 28;
  for (int i = 0; i < kCount; ++i) {
    const float turn = 2 * kPi * static_cast<float>(i) / kCount;
    const float low = down + (i % 2 ? 0.014f : -0.014f);
    // The sine has one wave for each fold and the fold's depth at that height, so a blossom rides
    // on the rippled cloth; 1.006 keeps it just outside.
    const Vector2 size = cloth.At(low) * (1.006f + Fold(low) * std::sin(turn * kFolds));
    // A turn of 0 is the front, at -z; the shift of 0.022 is that of the tiers' rings.
    const Vector3 at{-size.x * std::sin(turn), -low, 0.022f * low - size.y * std::cos(turn)};
    s.Egg(at, {0.0125f, 0.0125f, 0.0125f}, i % 2 ? one : other, 8);
  }
}

void Skirt(Solids& s, const Look& look) {
  const Color cloth = look.cut == Coat::Habit ? look.legs : look.coat;
  const Cloth shape = look.cut == Coat::Gown    ? Cloth{0.42f, 0.62f}
                      : look.cut == Coat::Habit ? Cloth{0.3f, 0.8f}
                                                : Cloth{0.345f, 0.78f};
  s.Joint("skirt", {0, 0.1f, 0});
  // At least one, as the heights are divided by it.
  const auto tiers = static_cast<float>(std::max(look.tiers, 1));
  std::vector<Solids::Ring> rings;
  // Tier 0 is the lowest: of three, it goes from 0.87 up to 0.58, the next to 0.29, the last to 0.
  // They share one list and so become one skin.
  for (float tier = 0; tier < tiers; ++tier)
    Tier(rings, shape, kLength * (1 - tier / tiers), kLength * (1 - (tier + 1) / tiers),
         cloth * (1 + 0.05f * tier), look.trim);
  s.Skin(rings, kSides);
  if (look.features) Embroidery(s, shape, 0.765f, look.trim, Lerp(look.band, White, 0.2f));
  if (look.cut == Coat::Gown) {  // gathered up at the sides
    const Color over = cloth * 1.12f;
    s.Skin({{{0, -0.47f, 0.01f}, 0.3f, 0.27f, cloth * 0.6f, 0.2f, 0.03f},
            {{0, -0.47f, 0.01f}, 0.365f, 0.335f, look.trim, 0.2f, 0.03f},
            {{0, -0.47f, 0.01f}, 0.365f, 0.335f, look.trim, 0.2f, 0.03f},
            {{0, -0.43f, 0.01f}, 0.355f, 0.325f, look.trim, 0.19f, 0.03f},
            {{0, -0.43f, 0.01f}, 0.355f, 0.325f, over, 0.19f, 0.03f},
            {{0, -0.24f, 0.006f}, 0.292f, 0.262f, over, 0.08f, 0.02f},
            {{0, -0.1f, 0.002f}, 0.222f, 0.19f, over},
            {{0, 0.01f, 0}, 0.142f, 0.114f, over}},
           32);
  }
  // A flat tube set forward, so that its front stands out from a Dress while its back is sunk in
  // the skirt.
  if (look.hasApron)
    s.Skin({{{0, -0.62f, -0.2f}, 0.12f, 0.075f, Cream * 0.8f},
            {{0, -0.62f, -0.2f}, 0.15f, 0.095f, Cream},
            {{0, -0.4f, -0.165f}, 0.145f, 0.085f, Cream},
            {{0, -0.14f, -0.105f}, 0.11f, 0.07f, Cream},
            {{0, 0, -0.06f}, 0.085f, 0.058f, Cream}},
           14);
  if (look.hasBow) {  // behind
    for (float side : {-1.0f, 1.0f})
      s.Bend({0.07f * side, 0, 0.13f}, {0, 0, 14 * side})
          .Egg({}, {0.075f, 0.048f, 0.035f}, look.band, 9)
          .Back()
          .Skin({{{0.07f * side, -0.36f, 0.25f}, 0.03f, 0.008f, look.band * 0.9f},
                 {{0.02f * side, 0, 0.135f}, 0.018f, 0.012f, look.band}},
                6);
    s.Egg({0, 0, 0.14f}, {0.028f, 0.028f, 0.028f}, look.band * 1.1f, 7);
  }
  // Leaves the skirt's joint; otherwise the breast would hang on the skirt and swing with it.
  s.Back();
}

void Collar(Solids& s, const Look& look) {
  if (look.cut == Coat::Gown) {  // a broad one round the shoulders
    s.Skin({{{0, 0.25f, -0.004f}, 0.17f, 0.12f, look.trim * 0.7f, 0.02f},
            {{0, 0.25f, -0.004f}, 0.2f, 0.148f, look.trim, 0.02f, 0.03f},
            {{0, 0.33f, 0.002f}, 0.17f, 0.116f, look.trim, 0, 0.02f},
            {{0, 0.33f, 0.002f}, 0.168f, 0.114f, Sheer(look)},
            {{0, 0.365f, 0.006f}, 0.1f, 0.08f, Sheer(look)},
            {{0, 0.4f, 0.008f}, 0.066f, 0.064f, Sheer(look)}},
           24);
    if (look.features)
      s.Skin({{{0, 0.395f, 0.01f}, 0.07f, 0.069f, look.trim},
              {{0, 0.43f, 0.012f}, 0.064f, 0.063f, look.trim},
              {{0, 0.43f, 0.012f}, 0.05f, 0.05f, look.trim}},
             20);
    s.Egg({0, 0.29f, -0.145f}, {0.024f, 0.028f, 0.014f}, Gold, 8);
    return;
  }
  s.Skin({{{0, 0.36f, 0.008f}, 0.094f, 0.084f, look.trim},
          {{0, 0.425f, 0.01f}, 0.07f, 0.068f, look.trim},
          {{0, 0.425f, 0.01f}, 0.05f, 0.05f, look.trim}},
         14);
  // A shawl brings its own brooch, in Front.
  if (!look.hasShawl) s.Egg({0, 0.378f, -0.085f}, {0.022f, 0.026f, 0.016f}, Gold, 8);
}

void Front(Solids& s, const Look& look) {
  const Color coat = look.coat;
  if (look.cut == Coat::Habit) {  // open over a blouse, with tails
    s.Skin({{{0, -0.01f, -0.101f}, 0.02f, 0.012f, look.shirt},
            {{0, 0.1f, -0.12f}, 0.03f, 0.014f, look.shirt},
            {{0, 0.2f, -0.144f}, 0.04f, 0.014f, look.shirt},
            {{0, 0.28f, -0.115f}, 0.046f, 0.018f, look.shirt},
            {{0, 0.36f, -0.07f}, 0.04f, 0.026f, look.shirt}},
           8);
    s.Skin({{{0, -0.15f, 0.01f}, 0.19f, 0.16f, coat * 0.7f, -0.05f},
            {{0, -0.15f, 0.01f}, 0.215f, 0.185f, coat, -0.05f, 0.04f},
            {{0, -0.15f, 0.01f}, 0.215f, 0.185f, coat, -0.05f, 0.04f},
            {{0, 0, 0}, 0.142f, 0.114f, coat}},
           24);
  } else if (look.cut == Coat::Dress) {
    s.Skin({{{0, 0, -0.099f}, 0.018f, 0.012f, look.trim},
            {{0, 0.1f, -0.118f}, 0.022f, 0.012f, look.trim},
            {{0, 0.2f, -0.144f}, 0.026f, 0.012f, look.trim},
            {{0, 0.28f, -0.115f}, 0.026f, 0.014f, look.trim},
            {{0, 0.36f, -0.07f}, 0.03f, 0.02f, look.trim}},
           8);
    // Here x is the height and y the depth of a button, following the curve of the breast.
    for (Vector2 at :
         {Vector2{0.05f, -0.12f}, Vector2{0.125f, -0.138f}, Vector2{0.2f, -0.158f}, Vector2{0.275f, -0.131f}})
      s.Egg({0, at.x, at.y}, {0.011f, 0.011f, 0.009f}, Gold, 6);
  }
  if (look.hasCorset) {
    s.Skin({{{0, -0.08f, 0}, 0.15f, 0.122f, look.band, 0.05f},
            {{0, 0.02f, 0}, 0.135f, 0.109f, look.band},
            {{0, 0.13f, -0.006f}, 0.156f, 0.13f, look.band, 0.03f},
            {{0, 0.13f, -0.006f}, 0.14f, 0.11f, look.band, 0.03f}},
           20);
    for (float y : {-0.045f, -0.01f, 0.025f, 0.06f}) {
      // The laces stand forward with the corset above and below its narrow waist: -0.122 at a
      // height of 0.01, -0.13 at 0.06. The two sides cross in an X.
      const float out = -0.122f - 0.16f * std::abs(y - 0.01f);
      for (float side : {-1.0f, 1.0f})
        s.Bar({-0.026f * side, y, out}, {0.026f * side, y + 0.03f, out}, 0.0045f, Cream, 1, 6);
    }
  }
  if (look.hasShawl) {
    s.Skin({{{0, 0.13f, -0.006f}, 0.2f, 0.15f, look.scarf * 0.7f, 0.12f},
            {{0, 0.13f, -0.006f}, 0.262f, 0.195f, look.trim, 0.12f, 0.02f},
            {{0, 0.165f, -0.006f}, 0.255f, 0.188f, look.trim, 0.11f, 0.02f},
            {{0, 0.165f, -0.006f}, 0.255f, 0.188f, look.scarf, 0.11f, 0.02f},
            {{0, 0.29f, 0}, 0.225f, 0.148f, look.scarf, 0.03f},
            {{0, 0.37f, 0.005f}, 0.13f, 0.104f, look.scarf},
            {{0, 0.4f, 0.01f}, 0.09f, 0.085f, look.scarf}},
           24);
    s.Egg({0, 0.3f, -0.155f}, {0.028f, 0.028f, 0.016f}, Gold, 8);
  }
}

}  // namespace

void people::Gown(Solids& s, const Look& look) {
  const Color coat = look.coat;
  const bool isOpen = look.cut == Coat::Gown;  // at the neck
  Skirt(s, look);
  s.Joint("breast", {0, kBreast, 0});
  // Starts 0.04 below the skirt's upper edge (0.12 - 0.06 against 0.1 above the hips), which keeps
  // the waist covered when the breast moves. With an open neck the last ring shrinks to nothing
  // and closes the bodice; Collar goes on from there with Sheer.
  s.Skin({{{0, -0.06f, 0}, 0.135f, 0.108f, coat},
          {{0, 0.02f, 0}, 0.13f, 0.104f, coat},
          {{0, 0.12f, -0.006f}, 0.148f, 0.122f, coat},
          {{0, 0.2f, -0.014f}, 0.166f, 0.136f, coat},
          {{0, 0.28f, -0.004f}, 0.172f, 0.118f, coat},
          {{0, 0.335f, 0.004f}, isOpen ? 0.1f : 0.145f, isOpen ? 0.07f : 0.095f, coat},
          {{0, 0.375f, 0.008f}, isOpen ? 0 : 0.085f, isOpen ? 0 : 0.075f, coat}},
         16);
  Band(s, {0, -0.015f, 0}, {0.146f, 0.119f}, 0.05f, look.band);
  Front(s, look);
  Collar(s, look);
}
