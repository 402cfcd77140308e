// The heroes at full height, and the lord: the people of the portraits, numbered as these.
#include <algorithm>

#include "engine/models/Models.h"
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

// Being constexpr, it lets the colours and looks below be worked out at compile time.
constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}
constexpr Color kTanned = Rgb(0xE0A878), kFair = Rgb(0xF4CBA6), kBrown = Rgb(0xB5794E),
                kLeather = Rgb(0x9A6238), kJeans = Rgb(0x4B5C78), kNavy = Rgb(0x41608C),
                kWine = Rgb(0x8A3A4C), kGrey = Rgb(0xA8AEB4);

// At rest beside the foot, or ready in the hand.
constexpr Held kStaff{.arm = {24, 16, 0}, .elbow = 34}, kReady{.arm = {6, 14, 0}, .elbow = 62},
    kOnHip{.arm = {-16, 40, 82}, .elbow = 86};

// Held comes in by value, so the shared poses stay as they are and one pose can serve several
// tools.
constexpr Held With(Held held, Tool tool, Vector3 turned = {}, Color metal = Iron) {
  held.tool = tool;
  held.turned = turned;
  held.metal = metal;
  return held;
}

// Stands in for names that LookOf can't match to a numbered hero, including those that begin with
// "role".
constexpr Look kLord{.skin = kTanned,
                     .hairColor = Rgb(0x6A4024),
                     .beard = Beard::Stubble,
                     .hat = Hat::Cowboy,
                     .hatColor = kLeather,
                     .cut = Coat::Frock,
                     .coat = Rgb(0x4E7FB0),
                     .legs = kJeans,
                     .right = With(kStaff, Tool::Rifle),
                     .left = kOnHip,
                     .hasScarf = true};
// The order counts: LookOf picks by position, so hero 1 is the first entry, and moving one changes
// who appears under a number. It also relies on there being eight entries. Fields left out keep
// the defaults of Look, and those given must follow the order in which Look declares them.
constexpr Look kCast[] = {
    {.skin = kTanned,
     .hairColor = Rgb(0x4A2C1A),
     .beard = Beard::Moustache,
     .hat = Hat::Cowboy,
     .hatColor = kLeather,
     .band = Gold,
     .cut = Coat::Frock,
     .coat = Rgb(0x5A4C54),
     .trim = Rgb(0x7A6668),
     .legs = kJeans,
     .right = With(kReady, Tool::Revolver),
     .left = kOnHip,
     .width = 1.05f,
     .hasBadge = true},
    {.skin = kFair,
     .hairColor = Rgb(0xE8B450),
     .hair = Hair::Braids,
     .hat = Hat::Cowboy,
     .hatColor = Cream,
     .band = Red,
     .cut = Coat::Habit,
     .coat = Rgb(0xC8503C),
     .legs = Rgb(0x7A5236),
     .right = With(kStaff, Tool::Rifle),
     .left = kOnHip,
     .isWoman = true,
     .eyes = Rgb(0x4E7FA0)},
    {.skin = kBrown,
     .hairColor = Rgb(0x2A2020),
     .hair = Hair::Long,
     .hat = Hat::Bandana,
     .hatColor = Rgb(0x3E7A94),
     .cut = Coat::Jacket,
     .coat = Rgb(0xB07A4A),
     .shirt = Rgb(0xD9B080),
     .legs = Rgb(0xC99A68),
     .right = With(kStaff, Tool::Spear),
     .left = {.arm = {0, 14, 0}}},
    {.skin = kFair,
     .hairColor = Rgb(0xF0ECE4),
     .beard = Beard::Goatee,
     .hat = Hat::Slouch,
     .hatColor = kNavy,
     .band = Gold,
     .cut = Coat::Jacket,
     .coat = kNavy,
     .trim = Gold,
     .legs = Rgb(0x7F93AC),
     .right = With(kReady, Tool::Sabre, {-20, 0, 0}),
     .left = kOnHip,
     .hasEpaulettes = true},
    {.skin = kTanned,
     .hairColor = Rgb(0xA8502A),
     .hair = Hair::None,
     .beard = Beard::Full,
     .cut = Coat::Vest,
     .coat = kLeather,
     .shirt = Rgb(0x8F8C50),
     .trim = DarkWood,
     .legs = DarkWood,
     .right = With(kReady, Tool::Hammer, {-24, 0, 0}),
     .left = kOnHip,
     .width = 2.4f},
    {.skin = kFair,
     .hairColor = Rgb(0xB4B8BC),
     .beard = Beard::Moustache,
     .hat = Hat::Bowler,
     .hatColor = Coal,
     .band = kWine,
     .cut = Coat::Frock,
     .coat = kWine,
     .legs = Rgb(0x54505A),
     .right = With({.arm = {2, 14, 0}, .elbow = 10}, Tool::Bag),
     .left = {.arm = {14, 10, 0}, .elbow = 60},
     .hasGlasses = true},
    {.skin = kTanned,
     .hairColor = Rgb(0x3A241E),
     .hair = Hair::Waves,
     .hat = Hat::Flower,
     .hatColor = Red,
     .band = Gold,
     .cut = Coat::Gown,
     .coat = Rgb(0x8E54B4),
     .trim = Gold,
     .right = With(kReady, Tool::Fan, {0, 0, 0}, Red),
     .left = kOnHip,
     .isWoman = true},
    {.skin = kFair,
     .hairColor = Rgb(0xE8E8E8),
     .hair = Hair::Long,
     .beard = Beard::Full,
     .hat = Hat::Cowboy,
     .hatColor = kGrey,
     .band = Gold,
     .cut = Coat::Frock,
     .coat = Rgb(0x34507C),
     .trim = Gold,
     .legs = Rgb(0x5B6470),
     .right = With(kReady, Tool::Sabre, {-20, 0, 0}),
     .left = kOnHip,
     .width = 1.1f,
     .hasBadge = true,
     .hasEpaulettes = true},
};

const Look& LookOf(std::string_view name) {
  // The number is read from the first digit on, wherever it stands in the name.
  const int number = Models::NumberAt(name, name.find_first_of("0123456789"));
  constexpr int kMarshal = 16;
  // The prefix is checked as well as the number, so a "role" name gets the lord's look even if it
  // carries a number.
  if (!name.starts_with("hero") || number < 1) return kLord;
  // Tied to the last entry by number, so this hero keeps his look should the rule below change.
  if (number == kMarshal) return kCast[7];
  // Numbers start at 1 and go round the cast: 1 gives entry 0, 8 gives 7, 9 gives 0 again and 12
  // gives 3. Higher numbers therefore share a look with earlier ones.
  return kCast[(number - 1) % 8];
}

// The drawing depends on the name alone, so the number passed along is left unnamed.
void Hero(Solids& s, int, std::string_view name) {
  Person(s, LookOf(name));
}

// Both name families go through the same function, and LookOf tells them apart.
constexpr Models::Family kFamilies[] = {{"hero", Models::Kind::Figure, {1, 1}, Hero},
                                        {"role", Models::Kind::Figure, {1, 1}, Hero}};
// The constant is there for the call: its initialiser adds the families while the program starts,
// before anything in this file is called. The table is constexpr and so is ready by then.
const bool kAreAdded = Models::Add(kFamilies);

}  // namespace
