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

void Head(Solids& s, const Dress& dress) {
  s.Ball({0, 1.49f, 0}, {0.15f, 0.08f, 0.14f}, Red, 10)
      .Cone({0, 1.34f, -0.13f}, 0.07f, 0.12f, Red * 0.92f, 4);
  s.Ball({0, 1.66f, 0.03f}, {0.15f, 0.17f, 0.15f}, kHair, 10)
      .Ball({0, 1.64f, -0.02f}, {0.135f, 0.165f, 0.14f}, Skin, 11)
      .Ball({0, 1.64f, -0.165f}, {0.025f, 0.035f, 0.03f}, Skin * 0.95f, 6);
  for (float side : {-1.0f, 1.0f}) {
    s.Ball({0.052f * side, 1.675f, -0.143f}, {0.02f, 0.025f, 0.014f}, Coal, 7);
    s.Block({0.055f * side, 1.71f, -0.14f}, {0.055f, 0.014f, 0.02f}, kHair);
    s.Ball({0.04f * side, 1.592f, -0.142f}, {0.045f, 0.018f, 0.022f}, kHair, 7);  // the moustache
  }
  s.Round({0, 1.76f, 0}, 0.33f, 0.022f, dress.hat, 1, 16)
      .Round({0, 1.78f, 0}, 0.165f, 0.17f, dress.hat, 0.86f, 12)
      .Round({0, 1.78f, 0}, 0.17f, 0.045f, dress.trim, 1, 12);
}

void Figure(Solids& s, int, std::string_view name) {
  const int star = std::clamp(name.empty() ? 1 : name.back() - '0', 1, static_cast<int>(std::size(kDresses)));
  const Dress& dress = kDresses[star - 1];
  if (star >= 4) s.Round({0, 0.32f, 0.17f}, 0.36f, 1.06f, Red * 0.85f, 0.5f, 12);  // the cape
  people::Legs(s, kBoot, kJeans);
  // A long coat, open in front.
  s.Round({0, 0.5f, 0.05f}, 0.29f, 0.45f, dress.coat * 0.92f, 0.76f, 12);
  s.Block({0, 0.48f, -0.2f}, {0.17f, 0.46f, 0.1f}, kJeans, 0.9f);
  s.Round({0, 0.92f, 0}, 0.215f, 0.36f, dress.coat, 1.14f, 12)
      .Ball({0, 1.3f, 0}, {0.26f, 0.15f, 0.2f}, dress.coat, 11);
  s.Bend({0, 0.95f, -0.2f}, {-6, 0, 0}).Block({}, {0.12f, 0.36f, 0.03f}, dress.trim, 1.15f).Back();
  s.Round({0, 0.89f, 0}, 0.235f, 0.075f, kBoot, 1, 12)
      .Block({0, 0.885f, -0.23f}, {0.1f, 0.085f, 0.03f}, Gold);
  s.Block({0.24f, 0.62f, -0.04f}, {0.07f, 0.27f, 0.14f}, kBoot, 1.15f)  // the holster
      .Block({0.25f, 0.87f, -0.05f}, {0.04f, 0.12f, 0.07f}, Cream);
  s.Bend({-0.14f, 1.22f, -0.235f}, {-90, 0, 0}).Round({0, 0, 0}, 0.06f, 0.025f, Gold, 0.8f, 5).Back();
  if (star >= 3) {
    for (float side : {-1.0f, 1.0f}) s.Round({0.29f * side, 1.42f, 0}, 0.11f, 0.05f, Gold, 0.8f, 10);
  }
  people::Arm(s, 1, dress.coat, dress.trim, {-12, 0, 26}, 62);
  people::Arm(s, -1, dress.coat, dress.trim, {14, 0, -14}, 20);
  s.Bend({-0.47f, 0.02f, -0.28f}, {6, 0, 4});
  people::Rifle(s, star >= 2 ? Gold : Iron);
  s.Back();
  Head(s, dress);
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
