// The ranger as he stands in his panel, one look for each star; his camp, and what he likes best to eat.
#include <cmath>

#include "engine/models/Models.h"
#include "engine/models/People.h"
#include "engine/theme/signs/SignShapes.h"

using namespace paint;

namespace {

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
  look.right = {
      .tool = people::Tool::Rifle, .arm = {24, 16, 0}, .elbow = 34, .metal = star >= 2 ? Gold : Iron};
  look.left = {.arm = {-16, 40, 82}, .elbow = 86};
  look.hasBadge = look.hasScarf = true;
  look.hasEpaulettes = star >= 3;
  look.hasCape = star >= 4;
  people::Person(s, look);
}

// About as high as the ranger's shoulder.
void Horse(Solids& s, Color coat, Color mane) {
  for (float x : {-0.12f, 0.12f}) {
    for (float z : {-0.32f, 0.34f}) {
      s.Round({x, 0, z}, 0.062f, 0.09f, kBoot, 0.85f, 8)
          .Round({x, 0.08f, z}, 0.045f, 0.34f, coat * 0.94f, 1.15f, 8)
          .Round({x, 0.4f, z}, 0.055f, 0.34f, coat * 0.97f, 1.35f, 8);
    }
  }
  s.Ball({0, 0.84f, 0.02f}, {0.24f, 0.25f, 0.52f}, coat, 12)
      .Ball({0, 0.86f, 0.32f}, {0.23f, 0.25f, 0.26f}, coat, 11)
      .Ball({0, 0.86f, -0.3f}, {0.22f, 0.26f, 0.24f}, coat, 11);
  // The neck rises forward, and the head hangs down from its end.
  s.Bend({0, 0.9f, -0.36f}, {-32, 0, 0}).Round({0, 0, 0}, 0.16f, 0.56f, coat, 0.62f, 10);
  s.Block({0, 0.12f, 0.12f}, {0.05f, 0.5f, 0.1f}, mane).Back();
  s.Ball({0, 1.4f, -0.68f}, {0.1f, 0.12f, 0.13f}, coat, 10);
  s.Bend({0, 1.4f, -0.7f}, {48, 0, 0}).Round({0, -0.36f, 0}, 0.062f, 0.38f, coat, 1.5f, 9);
  s.Round({0, -0.38f, 0}, 0.066f, 0.09f, coat * 0.8f, 1, 9)
      .Round({0, -0.24f, 0}, 0.082f, 0.03f, kBoot, 1, 9)
      .Back();
  for (float x : {-1.0f, 1.0f}) {
    s.Cone({0.055f * x, 1.47f, -0.64f}, 0.035f, 0.13f, coat, 6)
        .Ball({0.088f * x, 1.4f, -0.76f}, {0.016f, 0.024f, 0.024f}, Coal, 7);
  }
  s.Block({0, 1.46f, -0.7f}, {0.06f, 0.07f, 0.1f}, mane);
  s.Bend({0, 1.0f, 0.54f}, {-16, 0, 0}).Round({0, -0.62f, 0}, 0.03f, 0.62f, mane, 2.2f, 8).Back();
  s.Block({0, 0.98f, 0.02f}, {0.42f, 0.12f, 0.42f}, Red, 0.8f)
      .Block({0, 1.08f, 0.02f}, {0.26f, 0.06f, 0.34f}, kBoot);
  s.Block({0, 1.12f, -0.12f}, {0.07f, 0.09f, 0.05f}, kBoot)
      .Block({0, 1.12f, 0.18f}, {0.22f, 0.07f, 0.05f}, kBoot);
}

void Camp(Solids& s, int, std::string_view) {
  s.Round({0, -0.16f, 0.3f}, 1.72f, 0.16f, Sand, 1, 28).Round({0, -0.3f, 0.3f}, 1.5f, 0.15f, Soil, 1.14f, 24);
  s.Push({-0.78f, 0, 1.05f}, -14).Tent({}, 1.15f, Cloth).Back();
  s.Pine({-0.05f, 0, 1.7f}, 1.35f).Pine({1.25f, 0, 1.25f}, 1.0f);
  s.Push({0.86f, 0, 0.42f}, 40, 1.08f);
  Horse(s, White, Straw);
  s.Back();
  s.Barrel({-1.38f, 0, 0.2f}, 1.0f)
      .Rock({0.95f, 0, -0.85f}, 0.2f, DarkStone)
      .Rock({1.2f, 0, -0.6f}, 0.13f, Stone);
  // The fire, between stones.
  s.Push({-0.9f, 0, -0.7f});
  for (int i = 0; i < 7; ++i) {
    const float turn = static_cast<float>(i) * 2 * kPi / 7;
    s.Ball({0.25f * std::sin(turn), 0.03f, 0.25f * std::cos(turn)}, {0.07f, 0.06f, 0.07f}, DarkStone, 6);
  }
  for (float turn : {0.0f, 60.0f, 120.0f}) s.Push({}, turn).Block({}, {0.07f, 0.07f, 0.4f}, Timber).Back();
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
  b.Piece(sign::Path({{8, 8}, {16, 16}}, 5) | sign::Dot(14, 18, 3.2f) | sign::Dot(18, 14, 3.2f), sign::kBone);
  b.Piece(sign::Curve(
              {{13, 9}, {10, 13}, {-2, 11}, {-14, 3}, {-18, -8}, {-13, -16}, {-3, -17}, {9, -9}, {14, 1}}),
          {0xd98a48, 0x7c3a1c});
  b.Paint(sign::Path({{-10, -1}, {-2, 6}, {5, 8}}, 2.6f), 0xffd9a0, 0.8f);
}

constexpr ThemeIcons::Sign kSigns[] = {{"roast", " roast ham feast ", Roast}};
const bool kAreAdded = Models::Add(kFamilies) && ThemeIcons::Add(kSigns);

}  // namespace
