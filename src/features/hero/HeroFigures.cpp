// The heroes at full height, and the lord: the people of the portraits, numbered as these.
#include <algorithm>

#include "engine/models/Models.h"
#include "engine/models/People.h"

using namespace paint;

namespace {

enum class Hair { None, Short, Long, Braids, Curls, Bun };
enum class Hat { None, Cowboy, Bowler, Cavalry, Feathers, Flower };
enum class Beard { None, Stubble, Moustache, Goatee, Full };
enum class Hand { Rifle, Revolver, Sabre, Spear, Bag, Hammer, Fan };

struct Look {
  Color skin, hairColor;
  Hair hair;
  Hat hat;
  Color hatColor, coat, trim, legs;
  Beard beard = Beard::None;
  Hand hand = Hand::Revolver;
  float width = 1;
  bool isWoman = false, hasBadge = false, hasScarf = false, hasGlasses = false, hasEpaulettes = false;
};

constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}
constexpr Color kTanned = Rgb(0xE0A878), kFair = Rgb(0xF4CBA6), kBrown = Rgb(0xB5794E),
                kLeather = Rgb(0x9A6238), kJeans = Rgb(0x4B5C78), kBoot = Rgb(0x5A3520),
                kNavy = Rgb(0x41608C), kWine = Rgb(0x8A3A4C), kGrey = Rgb(0xA8AEB4);

constexpr Look kLord{kTanned, Rgb(0x6A4024),  Hair::Short, Hat::Cowboy, kLeather, Rgb(0x4E7FB0), Cream,
                     kJeans,  Beard::Stubble, Hand::Rifle, 1,           false,    false,         true};
constexpr Look kCast[] = {
    {kTanned, Rgb(0x4A2C1A), Hair::Short, Hat::Cowboy, kLeather, Rgb(0x5A4C44), Gold, kJeans,
     Beard::Moustache, Hand::Revolver, 1.05f, false, true},
    {kFair, Rgb(0xE8B450), Hair::Braids, Hat::Cowboy, Cream, Rgb(0xC8503C), Cream, Rgb(0x7A5236), Beard::None,
     Hand::Rifle, 0.92f, true, false, true},
    {kBrown, Rgb(0x2A2020), Hair::Long, Hat::Feathers, Red, Rgb(0xB07A4A), Cream, Rgb(0xC99A68), Beard::None,
     Hand::Spear},
    {kFair, Rgb(0xF0ECE4), Hair::Short, Hat::Cavalry, kNavy, kNavy, Gold, Rgb(0x7F93AC), Beard::Goatee,
     Hand::Sabre, 1, false, false, false, false, true},
    {kTanned, Rgb(0xA8502A), Hair::None, Hat::None, Coal, Rgb(0x8F8C50), kLeather, DarkWood, Beard::Full,
     Hand::Hammer, 1.28f},
    {kFair, Rgb(0x8C8C8C), Hair::Short, Hat::Bowler, Coal, kWine, Cream, Rgb(0x54505A), Beard::None,
     Hand::Bag, 0.94f, false, false, false, true},
    {kTanned, Rgb(0x3A241E), Hair::Long, Hat::Flower, Red, Rgb(0x8E54B4), Gold, Rgb(0x7C3CA0), Beard::None,
     Hand::Fan, 0.9f, true},
    {kFair, Rgb(0xE8E8E8), Hair::Long, Hat::Cowboy, kGrey, Rgb(0x34507C), Gold, Rgb(0x5B6470), Beard::Full,
     Hand::Sabre, 1.1f, false, true, false, false, true},
};

const Look& LookOf(std::string_view name) {
  const size_t digit = name.find_first_of("0123456789");
  const int number = digit == name.npos ? 0 : std::atoi(name.data() + digit);
  constexpr int kMarshal = 16;
  if (!name.starts_with("hero") || number < 1) return kLord;
  if (number == kMarshal) return kCast[7];
  return kCast[(number - 1) % 8];
}

void AddHair(Solids& s, const Look& look) {
  const Color hair = look.hairColor;
  if (look.hair == Hair::None) return;
  s.Ball({0, 1.67f, 0.03f}, {0.155f, 0.165f, 0.15f}, hair, 10);
  for (float side : {-1.0f, 1.0f}) {
    if (look.hair == Hair::Braids) {
      for (int knot = 0; knot < 4; ++knot) {
        s.Ball({(0.15f + 0.015f * static_cast<float>(knot)) * side, 1.55f - 0.08f * static_cast<float>(knot),
                -0.07f},
               {0.045f, 0.05f, 0.045f}, hair, 7);
      }
      s.Ball({0.2f * side, 1.24f, -0.08f}, {0.035f, 0.035f, 0.035f}, Red, 6);
    } else if (look.hair == Hair::Long) {
      s.Block({0.13f * side, 1.32f, 0.03f}, {0.08f, 0.34f, 0.16f}, hair, 1.15f);
    }
  }
  if (look.hair == Hair::Long) s.Block({0, 1.26f, 0.13f}, {0.27f, 0.42f, 0.08f}, hair, 1.05f);
}

void AddBeard(Solids& s, const Look& look) {
  const Color hair = look.hairColor;
  if (look.beard == Beard::Stubble)
    s.Ball({0, 1.575f, -0.045f}, {0.118f, 0.09f, 0.115f}, Lerp(look.skin, hair, 0.35f), 9);
  if (look.beard == Beard::Full) {
    s.Ball({0, 1.55f, -0.06f}, {0.135f, 0.13f, 0.12f}, hair, 10)
        .Bend({0, 1.5f, -0.1f}, {14, 0, 0})
        .Cone({0, -0.19f, 0}, 0.02f, 0.2f, hair, 7)
        .Round({0, -0.15f, 0}, 0.05f, 0.17f, hair, 2.0f, 8)
        .Back();
  }
  if (look.beard == Beard::Goatee)
    s.Bend({0, 1.54f, -0.125f}, {10, 0, 0}).Round({0, -0.11f, 0}, 0.018f, 0.13f, hair, 2.4f, 7).Back();
  if (look.beard == Beard::None || look.beard == Beard::Stubble) return;
  for (float side : {-1.0f, 1.0f})
    s.Ball({0.042f * side, 1.592f, -0.142f}, {0.048f, 0.019f, 0.022f}, hair, 7);
}

void AddHat(Solids& s, const Look& look) {
  const Color hat = look.hatColor;
  switch (look.hat) {
    case Hat::Cowboy:
    case Hat::Cavalry:
      s.Round({0, 1.755f, 0}, 0.32f, 0.024f, hat, 1, 18)
          .Round({0, 1.775f, 0}, 0.165f, 0.18f, hat, 0.85f, 12)
          .Round({0, 1.775f, 0}, 0.17f, 0.045f, look.hat == Hat::Cavalry ? Gold : look.trim * 0.9f, 1, 12);
      if (look.hat == Hat::Cavalry)
        s.Bend({0, 1.86f, -0.16f}, {-80, 0, 0}).Round({0, 0, 0}, 0.045f, 0.02f, Gold, 1, 6).Back();
      break;
    case Hat::Bowler:
      s.Round({0, 1.765f, 0}, 0.22f, 0.022f, hat, 1, 16).Dome({0, 1.775f, 0}, 0.16f, hat, 0.95f, 12);
      break;
    case Hat::Feathers:
      s.Round({0, 1.72f, 0}, 0.162f, 0.05f, hat, 1, 12);
      for (int feather = -3; feather <= 3; ++feather) {
        const auto turn = static_cast<float>(feather);
        s.Bend({0.035f * turn, 1.74f, 0.08f}, {12, 0, -17 * turn})
            .Block({0, 0, 0}, {0.055f, 0.3f - 0.02f * std::abs(turn), 0.016f}, feather % 2 == 0 ? White : Red,
                   0.7f)
            .Block({0, 0.3f - 0.02f * std::abs(turn), 0}, {0.035f, 0.05f, 0.016f}, Coal, 0.4f)
            .Back();
      }
      break;
    case Hat::Flower:
      for (int petal = 0; petal < 5; ++petal) {
        const float turn = static_cast<float>(petal) * 1.2566f;
        s.Ball({0.15f, 1.75f + 0.04f * std::sin(turn), -0.05f + 0.04f * std::cos(turn)},
               {0.025f, 0.035f, 0.035f}, hat, 7);
      }
      s.Ball({0.17f, 1.75f, -0.05f}, {0.02f, 0.022f, 0.022f}, Gold, 6);
      break;
    case Hat::None:
      break;
  }
}

void Head(Solids& s, const Look& look) {
  AddHair(s, look);
  s.Round({0, 1.42f, 0}, 0.065f, 0.14f, look.skin * 0.94f, 1, 9)
      .Ball({0, 1.64f, -0.02f}, {0.135f, 0.165f, 0.14f}, look.skin, 12)
      .Ball({0, 1.635f, -0.165f}, {0.024f, 0.033f, 0.028f}, look.skin * 0.95f, 6);
  for (float side : {-1.0f, 1.0f}) {
    s.Ball({0.052f * side, 1.675f, -0.143f}, {0.02f, 0.025f, 0.014f}, Coal, 7);
    s.Block({0.055f * side, 1.712f, -0.14f}, {0.055f, 0.013f, 0.02f}, look.hairColor * 0.8f);
    if (look.hair == Hair::None)
      s.Ball({0.136f * side, 1.64f, 0}, {0.02f, 0.035f, 0.025f}, look.skin * 0.95f, 6);
    if (look.hasGlasses)
      s.Bend({0.053f * side, 1.675f, -0.152f}, {90, 0, 0})
          .Round({0, 0, 0}, 0.042f, 0.012f, Gold, 1, 10)
          .Round({0, -0.004f, 0}, 0.034f, 0.012f, Glass * 1.5f, 1, 10)
          .Back();
  }
  if (look.isWoman) s.Ball({0, 1.585f, -0.15f}, {0.03f, 0.012f, 0.014f}, Rgb(0xC04848), 7);
  AddBeard(s, look);
  AddHat(s, look);
}

void Body(Solids& s, const Look& look) {
  if (look.isWoman) {
    s.Round({0, 0.1f, 0.02f}, 0.36f, 0.82f, look.legs, 0.48f, 14)
        .Round({0, 0.1f, 0.02f}, 0.365f, 0.06f, look.trim, 0.97f, 14);
  } else {
    s.Round({0, 0.62f, 0.03f}, 0.255f, 0.32f, look.coat * 0.93f, 0.86f, 12);
  }
  s.Round({0, 0.92f, 0}, look.isWoman ? 0.175f : 0.215f, 0.36f, look.coat, look.isWoman ? 1.25f : 1.14f, 12)
      .Ball({0, 1.3f, 0}, {look.isWoman ? 0.225f : 0.26f, 0.14f, 0.19f}, look.coat, 12);
  s.Bend({0, 0.96f, -0.195f}, {-7, 0, 0}).Block({}, {0.075f, 0.36f, 0.03f}, Cream, 1.4f).Back();
  s.Round({0, 0.89f, 0}, look.isWoman ? 0.19f : 0.235f, 0.07f, kBoot, 1, 12)
      .Block({0, 0.885f, look.isWoman ? -0.19f : -0.235f}, {0.09f, 0.08f, 0.03f}, Gold);
  if (look.hasBadge)
    s.Bend({-0.13f, 1.22f, -0.235f}, {-90, 0, 0}).Round({0, 0, 0}, 0.06f, 0.025f, Gold, 0.8f, 5).Back();
  if (look.hasScarf)
    s.Ball({0, 1.47f, 0}, {0.15f, 0.07f, 0.14f}, Red, 10)
        .Cone({0, 1.33f, -0.14f}, 0.07f, 0.12f, Red * 0.92f, 4);
  if (!look.hasEpaulettes) return;
  for (float side : {-1.0f, 1.0f}) s.Round({0.27f * side, 1.41f, 0}, 0.11f, 0.05f, Gold, 0.8f, 10);
}

// At rest beside the right foot, or in the hand.
void Arms(Solids& s, const Look& look) {
  const float reach = look.isWoman ? 0.9f : 1;
  s.Push({}, 0, 1);
  people::Arm(s, reach, look.coat, look.trim, {-6, 0, 22}, 48, look.skin);
  const bool holdsHigh = look.hand == Hand::Rifle || look.hand == Hand::Spear || look.hand == Hand::Hammer;
  people::Arm(s, -reach, look.coat, look.trim, {14, 0, holdsHigh ? -14.0f : -9.0f}, holdsHigh ? 20 : 26,
              look.skin);
  s.Back();
  switch (look.hand) {
    case Hand::Rifle:
      s.Bend({-0.47f, 0.02f, -0.28f}, {6, 0, 4});
      people::Rifle(s, Iron);
      break;
    case Hand::Spear:
      s.Bend({-0.47f, 0, -0.28f}, {3, 0, 3})
          .Round({0, 0, 0}, 0.02f, 1.75f, Timber, 1, 7)
          .Cone({0, 1.74f, 0}, 0.045f, 0.2f, DarkStone, 4)
          .Block({0, 1.56f, 0.03f}, {0.09f, 0.16f, 0.02f}, Red, 0.5f);
      break;
    case Hand::Hammer:
      s.Bend({-0.5f, 0, -0.28f}, {4, 0, 5})
          .Round({0, 0.1f, 0}, 0.028f, 0.95f, Timber, 1, 8)
          .Block({0, 0, 0}, {0.16f, 0.19f, 0.34f}, Iron);
      break;
    case Hand::Sabre:
      s.Bend({-0.4f, 0.72f, -0.16f}, {-68, 0, 8})
          .Block({0, -0.02f, 0}, {0.03f, 0.14f, 0.04f}, DarkWood)
          .Round({0, 0.12f, 0}, 0.055f, 0.02f, Gold, 1, 8)
          .Block({0, 0.14f, 0}, {0.02f, 0.72f, 0.055f}, Iron * 1.3f, 0.35f);
      break;
    case Hand::Bag:
      s.Bend({-0.4f, 0.34f, -0.1f}, {})
          .Block({}, {0.14f, 0.22f, 0.32f}, DarkWood, 0.85f)
          .Block({0, 0.22f, 0}, {0.04f, 0.07f, 0.12f}, Gold)
          .Block({-0.075f, 0.07f, 0}, {0.012f, 0.1f, 0.035f}, White)
          .Block({-0.075f, 0.1f, 0}, {0.014f, 0.035f, 0.1f}, White);
      break;
    case Hand::Fan:
      s.Bend({-0.38f, 0.76f, -0.2f}, {-20, 0, 0});
      for (int rib = -3; rib <= 3; ++rib)
        s.Bend({}, {0, 0, 15.0f * static_cast<float>(rib)})
            .Block({}, {0.045f, 0.24f, 0.012f}, rib % 2 == 0 ? Red : Gold, 1.4f)
            .Back();
      break;
    case Hand::Revolver:
      s.Bend({-0.4f, 0.74f, -0.2f}, {12, 0, 0})
          .Block({0, -0.06f, 0.02f}, {0.04f, 0.11f, 0.06f}, Timber)
          .Block({0, 0.02f, -0.08f}, {0.04f, 0.05f, 0.2f}, Iron)
          .Round({0, 0.01f, -0.04f}, 0.035f, 0.06f, Iron * 1.2f, 1, 8);
      break;
  }
  s.Back();
}

void Hero(Solids& s, int, std::string_view name) {
  const Look& look = LookOf(name);
  s.Push({}, 0, 0.92f + 0.08f * look.width);
  people::Legs(s, kBoot, look.legs);
  Body(s, look);
  Arms(s, look);
  Head(s, look);
  s.Back();
}

constexpr Models::Family kFamilies[] = {{"hero", Models::Kind::Figure, {1, 1}, Hero},
                                        {"role", Models::Kind::Figure, {1, 1}, Hero}};
const bool kAreAdded = Models::Add(kFamilies);

}  // namespace
