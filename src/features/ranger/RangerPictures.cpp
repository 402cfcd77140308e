// The ranger as he stands in his panel, one look for each star; his camp, and what he likes best to eat.
#include <cmath>

#include "engine/models/Beasts.h"
#include "engine/models/Models.h"
#include "engine/models/People.h"
#include "engine/theme/signs/SignShapes.h"

using namespace paint;

namespace {

// What changes from star to star; boots, hair and trousers are the same for all. The trim also
// colours the band of the hat.
struct Dress {
  Color coat, trim, hat;
};
// In the colours that he wears on the map.
constexpr Dress kDresses[] = {{Color::Rgb(0xB57A3F), Cream, DarkWood},
                              {Color::Rgb(0x3F8F5A), Straw, Color::Rgb(0x6B4A30)},
                              {Color::Rgb(0x3F6FB5), White, Cream},
                              {Color::Rgb(0x7A4FA0), Gold, Coal},
                              {Color::Rgb(0xC8412F), Gold, White}};
constexpr Color kBoot = Color::Rgb(0x5A3520), kHair = Color::Rgb(0x6B3F22), kJeans = Color::Rgb(0x4B5C78);

void Figure(Solids& s, int, std::string_view name) {
  // The star is the last character of the name: one that ends in 3 gives star 3 and so
  // kDresses[2]. An empty name gives star 1, and the clamp keeps whatever else comes within the
  // table, so a final letter gives the highest star. The table's size sets that limit.
  const int star = std::clamp(name.empty() ? 1 : name.back() - '0', 1, static_cast<int>(std::size(kDresses)));
  const Dress& dress = kDresses[star - 1];
  people::Look look{.hairColor = kHair,
                    .beard = people::Beard::Moustache,
                    .hat = people::Hat::Cowboy,
                    .hatColor = dress.hat,
                    .band = dress.trim,
                    .cut = people::Coat::Frock,
                    .coat = dress.coat,
                    .trim = dress.trim,
                    .legs = kJeans,
                    .boot = kBoot};
  // The finery adds up with the stars: gold on the rifle from 2, epaulettes from 3, a cape from 4.
  // Star 3 thus has the first two and no cape.
  look.right = {
      .tool = people::Tool::Rifle, .arm = {24, 16, 0}, .elbow = 34, .metal = star >= 2 ? Gold : Iron};
  look.left = {.arm = {-16, 40, 82}, .elbow = 86};
  look.hasBadge = look.hasScarf = true;
  look.hasEpaulettes = star >= 3;
  look.hasCape = star >= 4;
  people::Person(s, look);
}

void Camp(Solids& s, int, std::string_view) {
  // The sand begins at -0.16 and is 0.16 high, so its top lies at 0, where the tent, the trees and
  // the horse stand. The soil below reaches up to -0.15, a little into the sand, which leaves no
  // gap between them.
  s.Round({0, -0.16f, 0.3f}, 1.72f, 0.16f, Sand, 1, 28).Round({0, -0.3f, 0.3f}, 1.5f, 0.15f, Soil, 1.14f, 24);
  s.Push({-0.78f, 0, 1.05f}, -14).Tent({}, 1.15f, Cloth).Back();
  s.Pine({-0.05f, 0, 1.7f}, 1.35f).Pine({1.25f, 0, 1.25f}, 1.0f);
  // What follows is placed relative to the horse's spot until Back. Without that Back the barrel
  // and the rocks would move with the horse.
  s.Push({0.86f, 0, 0.42f}, 40, 0.88f);
  beasts::Horse(s, {.coat = White, .mane = Straw});
  s.Back();
  s.Barrel({-1.38f, 0, 0.2f}, 1.0f)
      .Rock({0.95f, 0, -0.85f}, 0.2f, DarkStone)
      .Rock({1.2f, 0, -0.6f}, 0.13f, Stone);
  // The fire, between stones.
  s.Push({-0.9f, 0, -0.7f});
  for (int i = 0; i < 7; ++i) {
    // Seven equal steps round a circle of radius 0.25, in radians: the first stone lies at x 0, z
    // 0.25, the next about 51 degrees further.
    const float turn = static_cast<float>(i) * 2 * kPi / 7;
    s.Ball({0.25f * std::sin(turn), 0.03f, 0.25f * std::cos(turn)}, {0.07f, 0.06f, 0.07f}, DarkStone, 6);
  }
  // Three logs crossed at the middle make a star of six ends. The turns are in degrees here, and
  // the Back after each log keeps them from adding up.
  for (float turn : {0.0f, 60.0f, 120.0f}) s.Push({}, turn).Block({}, {0.07f, 0.07f, 0.4f}, Timber).Back();
  // The flames still belong to the frame of the fire, which the last Back closes.
  s.Cone({0, 0.06f, 0}, 0.14f, 0.36f, Color::Rgb(0xF08A2E), 8)
      .Cone({0.05f, 0.06f, -0.06f}, 0.08f, 0.24f, Lamp, 7)
      .Cone({-0.06f, 0.06f, -0.03f}, 0.07f, 0.2f, Color::Rgb(0xF5B040), 7);
  s.Back();
}

constexpr Models::Family kFamilies[] = {
    {"rangerfigure", Models::Kind::Figure, {1, 1}, Figure},
    {"rangerback", Models::Kind::Land, {3, 3}, Camp},
};

void Roast(SignBrush& b) {
  // The bone comes first, so that the meat painted next covers its inner end; the gleam comes
  // last, on top of the meat.
  b.Piece(sign::Path({{8, 8}, {16, 16}}, 5) | sign::Dot(14, 18, 3.2f) | sign::Dot(18, 14, 3.2f), sign::kBone);
  b.Piece(sign::Curve(
              {{13, 9}, {10, 13}, {-2, 11}, {-14, 3}, {-18, -8}, {-13, -16}, {-3, -17}, {9, -9}, {14, 1}}),
          {0xd98a48, 0x7c3a1c});
  b.Paint(sign::Path({{-10, -1}, {-2, 6}, {5, 8}}, 2.6f), 0xffd9a0, 0.8f);
}

constexpr ThemeIcons::Sign kSigns[] = {{"roast", " roast ham feast ", Roast}};
// Initialising this constant is what registers the pictures, before anything here is called. The
// sign is added only if the models were.
const bool kAreAdded = Models::Add(kFamilies) && ThemeIcons::Add(kSigns);

}  // namespace
