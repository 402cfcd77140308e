// Who lives in the west, and what the tables set against the player: monsters, gangs and bosses.
#include "engine/models/Beasts.h"
#include "engine/models/Models.h"
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

// Builds the people, riders, beasts and finds of the map and registers them by family name. A
// maker takes the number out of the name it is given and uses it, mostly by remainders, to choose
// colours, a row of kOutlaws or a beast, so the same name gives the same figure each time. People
// on foot go through Stand, while riders first draw a horse and then sit on it with Mount. Find
// puts its scenes together partly from models of other families, which it asks for by name.
constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}
// Scales riders and horses alike, so that the two keep fitting together; a change here also
// resizes everyone whom Stand draws without a size of its own.
constexpr float kGrownUp = 0.55f;  // against the full height of people

// Gives the last number in a name, and 0 if there is none, so callers must be ready for 0. In
// "monster_12" the last digit is at 9, the loop steps back to 8, and the number is read from there
// as 12.
int NumberOf(std::string_view name) {
  const size_t end = name.find_last_of("0123456789");
  if (end == name.npos) return 0;
  // The test for begin > 0 comes first, so that a name made only of digits stops at its start
  // instead of reading before it.
  size_t begin = end;
  while (begin > 0 && name[begin - 1] >= '0' && name[begin - 1] <= '9') --begin;
  // NumberAt gets the place of the first digit; starting from the last one would turn 12 into 2.
  return Models::NumberAt(name, begin);
}

// The size scales the whole figure from the ground point it stands on; Boss passes 1.2 for an
// outlaw more than twice as large as the others.
void Stand(Solids& s, Look look, float size = kGrownUp) {
  look.legLength = 0.9f;
  s.Push({}, 0, size);
  Person(s, look);
  s.Back();
}

// None of the poses but kAim holds a tool; kReady gets one through With, so that different tools
// share one bent arm.
constexpr Held kHanging{}, kAim{.tool = Tool::Revolver, .arm = {62, 8, 0}, .elbow = 26},
    kReady{.arm = {8, 16, 0}, .elbow = 66};

// Works on its own copy, so the shared poses stay as they are. The turn is always overwritten:
// leaving it out sets it to zero even if the given pose had one.
constexpr Held With(Held held, Tool tool, Vector3 turned = {}) {
  held.tool = tool;
  held.turned = turned;
  return held;
}

// ---- settlers

void Settler(Solids& s, int, std::string_view name) {
  constexpr Color kCoats[] = {Rgb(0x4E7FB0), Rgb(0xB5623C), Rgb(0x6F8A4C), Rgb(0xC9A04C), Rgb(0x7A5A8A)};
  constexpr Color kHair[] = {Rgb(0x5A3420), Rgb(0xC98A3C), Rgb(0x2C2220), Rgb(0xA85A30)};
  const int number = NumberOf(name);
  // Coat, hair and kind use the remainders by 5, 4 and 3, so neighbours in number differ and a
  // look returns only after 60 numbers. Number 7 gets coat 2, hair 3 and, as 7 % 3 is 1, the straw
  // hat.
  const Color coat = kCoats[number % 5];
  Look look{.hairColor = kHair[number % 4],
            .hatColor = Straw,
            .band = coat,
            .cut = Coat::Shirt,
            .coat = coat,
            .width = 1.6f,
            .head = 1.22f};
  // One number in three is a woman: 2, 5, 8 and so on. Her dress replaces the shirt set above, but
  // the coat colour stays.
  if (number % 3 == 2) {
    look.cut = Coat::Dress;
    look.isWoman = look.hasApron = true;
    look.hair = Hair::Bun;
    look.width = 1;
    look.right = {.arm = {14, 12, 20}, .elbow = 50};
  } else {
    look.hat = Hat::Straw;
    // Among the men, odd numbers have a moustache, a vest and empty hands, and even ones a bare
    // chin, a shirt and a hammer.
    look.beard = number % 2 ? Beard::Moustache : Beard::None;
    look.cut = number % 2 ? Coat::Vest : Coat::Shirt;
    look.shirt = Cream;
    look.right = number % 2 ? kHanging : With(kReady, Tool::Hammer, {-20, 0, 0});
  }
  Stand(s, look);
}

void Merchant(Solids& s, int, std::string_view) {
  Look look{.hairColor = Rgb(0x7A6A5A),
            .beard = Beard::Full,
            .hat = Hat::TopHat,
            .hatColor = Rgb(0x5A3F6E),
            .band = Gold,
            .cut = Coat::Frock,
            .coat = Rgb(0x7A5A9A),
            .trim = Gold,
            .width = 2.1f,
            .head = 1.22f};
  look.right = {.arm = {20, 20, 0}, .elbow = 74};
  look.left = With({.arm = {2, 16, 0}, .elbow = 8}, Tool::Sack);
  Stand(s, look);
}

// Ignores the name, so general, ranger and sheriff look the same whatever their number.
void Sheriff(Solids& s, int, std::string_view) {
  Look look{.hairColor = Rgb(0x5A3A28),
            .beard = Beard::Moustache,
            .hat = Hat::Cowboy,
            .hatColor = Cream,
            .band = Rgb(0x7A4A2C),
            .cut = Coat::Frock,
            .coat = Rgb(0xB57A3F),
            .width = 1.6f,
            .head = 1.22f,
            .hasBadge = true,
            .hasScarf = true};
  look.right = With(kReady, Tool::Revolver);
  look.left = {.arm = {-16, 40, 82}, .elbow = 86};
  Stand(s, look);
}

// ---- outlaws

// In the order of the monsters' table: who steals cattle first, the worst last.
constexpr Look kOutlaws[] = {
    {.skin = Rgb(0xE0A878),
     .hairColor = Rgb(0x7A4A28),
     .beard = Beard::Stubble,
     .hat = Hat::Straw,
     .hatColor = Rgb(0xB08A50),
     .band = Rgb(0x6B4A30),
     .cut = Coat::Vest,
     .coat = Rgb(0x8A5A38),
     .shirt = Rgb(0xC9B48C),
     .legs = Rgb(0x6B5A48),
     .right = With({.arm = {66, 30, 0}, .elbow = 40}, Tool::Lasso),
     .left = {.arm = {10, 18, 0}, .elbow = 40},
     .width = 1.6f,
     .head = 1.22f},
    {.skin = Rgb(0xECB488),
     .hairColor = Rgb(0x3A2820),
     .hat = Hat::Cowboy,
     .hatColor = Rgb(0x4A3A34),
     .band = Red,
     .cut = Coat::Vest,
     .coat = Rgb(0x50463F),
     .shirt = Rgb(0xA8503C),
     .legs = Rgb(0x4B5C78),
     .right = kAim,
     .left = kAim,
     .width = 1.6f,
     .head = 1.22f,
     .hasMask = true},
    {.skin = Rgb(0xD89A6C),
     .hairColor = Rgb(0x2A2020),
     .hat = Hat::Bowler,
     .hatColor = Coal,
     .band = Rgb(0x8A3A4C),
     .cut = Coat::Jacket,
     .coat = Rgb(0x4F5F4C),
     .shirt = Cream,
     .legs = Rgb(0x5A524C),
     .right = With({.arm = {92, 34, 0}, .elbow = 44}, Tool::Dynamite),
     .left = With({.arm = {4, 18, 0}, .elbow = 10}, Tool::Sack),
     .width = 1.6f,
     .head = 1.22f,
     .hasMask = true,
     .scarf = Rgb(0x3F7F9C)},
    {.skin = Rgb(0xD89A6C),
     .hairColor = Rgb(0x2A2020),
     .hair = Hair::Long,
     .beard = Beard::Full,
     .hat = Hat::Cowboy,
     .hatColor = Rgb(0x2E2A2E),
     .band = Gold,
     .cut = Coat::Frock,
     .coat = Rgb(0x7A2F3A),
     .trim = Gold,
     .legs = Rgb(0x33303A),
     .right = With(kReady, Tool::Revolver),
     .left = With({.arm = {30, 22, 0}, .elbow = 44}, Tool::Whip),
     .width = 2.2f,
     .head = 1.15f,
     .hasPatch = true},
};

// The row comes from the remainder by 4 and the scarf from that by 5, which makes 20 different
// outlaws before they repeat. The rows count from 0 here: outlaw 1 is the second row, and outlaw 4
// the first with the last scarf.
void Outlaw(Solids& s, int, std::string_view name) {
  constexpr Color kScarves[] = {Red, Rgb(0x3F7F9C), Rgb(0x6F8A4C), Rgb(0xD9A03C), Rgb(0x7A4A8A)};
  const int number = NumberOf(name);
  Look look = kOutlaws[number % 4];
  // Replaces the scarf of the row too, so the colour given in kOutlaws shows only where the row is
  // used directly, as in Monster and Boss.
  look.scarf = kScarves[number % 5];
  Stand(s, look);
}

// Horse, Mount and Person must follow in this order, since Mount finds the seat of the horse made
// just before. The look needs isRiding, or the figure would stand on the saddle instead of
// sitting.
void BlackRider(Solids& s) {
  const Color black = Rgb(0x2B2A33);
  s.Push({}, 0, kGrownUp);
  beasts::Horse(s, {.coat = Rgb(0x34323C),
                    .mane = Rgb(0x17161C),
                    .blanket = Rgb(0x8C2430),
                    .metal = Rgb(0x9AA0A8),
                    .isArmoured = true});
  Look look{.skin = Rgb(0xD9C0A8),
            .hairColor = black,
            .hair = Hair::Long,
            .hat = Hat::Cowboy,
            .hatColor = black,
            .band = Red,
            .cut = Coat::Jacket,
            .coat = black,
            .trim = Rgb(0x9AA0A8),
            .legs = black,
            .boot = Rgb(0x1E1C22),
            .width = 1.25f,
            .head = 1.22f,
            .isRiding = true,
            .hasMask = true,
            .hasCape = true,
            .scarf = Rgb(0x8C2430),
            .eyes = Rgb(0xC8402E)};
  look.right = {.tool = Tool::Torch, .arm = {80, 40, 0}, .elbow = 50};
  look.left = {.arm = {34, 8, 20}, .elbow = 56};
  beasts::Mount(s);
  Person(s, look);
  // The first Back ends Mount and the second the Push with the scale.
  s.Back().Back();
}

void GangRider(Solids& s, int, std::string_view name) {
  constexpr Color kCoats[] = {Rgb(0xA8703C), Rgb(0x5E3D2B), Rgb(0xC9A070), Rgb(0x8A8C90), Rgb(0x34323C)};
  // A name without a number counts as 1, which keeps the index number - 1 for the horse's coat
  // from falling below 0.
  const int number = std::max(NumberOf(name), 1);
  Look look = kOutlaws[number % 4];
  look.isRiding = look.hasMask = true;
  // The changes from here on fit a row made for someone on foot to the saddle: the left arm takes
  // the pose of the black rider's and drops what the row held there, such as the second revolver
  // or the whip. The right hand keeps its tool.
  look.beard = Beard::None;
  look.left = {.arm = {34, 8, 20}, .elbow = 56};
  s.Push({}, 0, kGrownUp);
  // The blanket is a darker shade of the rider's own coat. Rider and horse run through 4 rows and
  // 5 coats, so gang 5 has the outlaw of gang 1 but another horse.
  beasts::Horse(s, {.coat = kCoats[(number - 1) % 5], .blanket = look.coat * 0.8f});
  beasts::Mount(s);
  Person(s, look);
  s.Back().Back();
}

// What scouts can look through: a camp that somebody has left, and an old gold mine.
void Find(Solids& s, int, std::string_view name) {
  // Only number 2 is the mine with its chest; every other number, and a name without one, gives
  // the camp.
  if (NumberOf(name) == 2) {
    s.Push({}, 0, 0.62f);
    Models::Make(s, "mine_1");
    s.Back().Push({0.75f, 0, -0.75f}, 30, 0.5f);
    return Models::Make(s, "chest_1");
  }
  s.Push({-0.3f, 0, 0.35f}, 52).Tent({}, 1.25f, Cloth * 0.92f).Back();  // open to the viewer
  // Moves the origin to the middle of the fireplace, so that the stones and the burnt wood can be
  // laid around zero.
  s.Push({0.45f, 0, -0.35f});
  // Seven stones on a ring of radius 0.24, a seventh of a turn or about 51 degrees apart. The
  // first lies at x 0, z 0.24.
  for (int i = 0; i < 7; ++i) {
    const float turn = static_cast<float>(i) * 2 * kPi / 7;
    s.Ball({0.24f * std::sin(turn), 0.03f, 0.24f * std::cos(turn)}, {0.08f, 0.07f, 0.08f}, DarkStone, 6);
  }
  // Three bars turned by 60 degrees each cross into a star; each turn is undone before the next,
  // or the angles would add up.
  for (float turn : {0.0f, 60.0f, 120.0f}) s.Push({}, turn).Block({}, {0.07f, 0.07f, 0.36f}, Coal).Back();
  // Leaves the fireplace first, so the crates and the barrel are placed from the middle of the
  // camp.
  s.Back().Crates({0.75f, 0, 0.45f}, 0.85f).Barrel({-1.1f, 0, 0.25f}, 0.9f);
  s.Push({-0.4f, 0, -0.65f}, 35, 0.7f);
  Models::Make(s, "bones_1");
  s.Back();
}

// ---- by the numbers of their tables

void Monster(Solids& s, int, std::string_view name) {
  using Kind = beasts::Kind;
  constexpr Kind kBeasts[] = {Kind::Coyote, Kind::Snake, Kind::Wolf, Kind::Puma, Kind::Bear};
  // Counts from 0 and repeats after ten: 1 to 5 are beasts, 6 to 9 the four outlaws from the
  // mildest to the worst, and 10 the black rider. Monster 11 is the coyote again, and no number
  // counts as 1.
  const int number = (std::max(NumberOf(name), 1) - 1) % 10;
  // Must be asked before the outlaws, because 9 - 5 = 4 would lie behind the end of kOutlaws.
  if (number == 9) return BlackRider(s);
  if (number >= 5) return Stand(s, kOutlaws[number - 5]);
  // Goes with kBeasts place by place, so a new beast needs a size here as well, and the limits of
  // the tests above must move with it.
  constexpr float kSizes[] = {1, 1, 0.95f, 0.95f, 0.8f};
  s.Push({}, 0, kSizes[number]);
  beasts::Make(s, kBeasts[number]);
  s.Back();
}

void Boss(Solids& s, int, std::string_view name) {
  using Kind = beasts::Kind;
  constexpr Kind kBeasts[] = {Kind::Bear,  Kind::WhiteBear, Kind::IronBull,
                              Kind::Eagle, Kind::Worm,      Kind::Chimera};
  const int number = NumberOf(name);
  // Numbers outside the table are not wrapped as in Monster: 0, 7 and names without a number all
  // give the last outlaw, enlarged. The test also guards the index number - 1 below.
  if (number < 1 || number > 6) return Stand(s, kOutlaws[3], 1.2f);
  // The eagle and the worm, 4 and 5, are drawn larger than the other four.
  s.Push({}, 0, number == 4 || number == 5 ? 1.5f : 1.25f);
  beasts::Make(s, kBeasts[number - 1]);
  s.Back();
}

constexpr Models::Kind F = Models::Kind::Figure;
// Several names may share one maker, which sees the full name but here uses only its number:
// settler_3 and villager_3 are the same person. A new kind of figure needs an entry in this table
// to be found by name.
constexpr Models::Family kFigures[] = {
    {"settler", F, {1, 1}, Settler},
    {"villager", F, {1, 1}, Settler},
    {"visitor", F, {1, 1}, Settler},
    {"npc", Models::Kind::Land, {2, 2}, Find, true, 10},
    {"general", F, {1, 1}, Sheriff},
    {"ranger", F, {1, 1}, Sheriff},
    {"sheriff", F, {1, 1}, Sheriff},
    {"merchant", F, {1, 1}, Merchant},
    {"gang", F, {1, 1}, GangRider},
    {"bandit", F, {1, 1}, Outlaw},
    {"outlaw", F, {1, 1}, Outlaw},
    {"boss", F, {2, 2}, Boss, false, 100},
    {"monster", F, {1, 1}, Monster, true, 130},
};
// Runs Models::Add during start-up, as a side effect of setting a constant that nothing else
// reads; removing it as unused would take all these figures away.
const bool kAreAdded = Models::Add(kFigures);

}  // namespace
