// The lord's companions, six women of the frontier in three dresses each: "girl_4_2" is the journalist
// dressed for the evening. Everyday dresses are buttoned up, those for the evening are wide and trimmed, and
// for a ride there are a short coat, a plain skirt and a hat.
#include "engine/input/Physics.h"
#include "engine/models/Models.h"
#include "engine/models/Motions.h"
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}

struct Lady {
  Color skin, hairColor, eyes;
  Hair hair;
  Color day, dayTrim, evening, eveningTrim, coat, skirt, ribbon;
  Hat rides;
  Held day_, evening_;
};
constexpr Held Holds(Tool tool, Color metal = Iron) {
  return {.tool = tool, .arm = {20, 16, 10}, .elbow = 72, .metal = metal};
}
constexpr Lady kLadies[] = {
    // Clara sings.
    {Rgb(0xF6CFAC),
     Rgb(0xE2AE4C),
     Rgb(0x4F86B8),
     Hair::Waves,
     Rgb(0x5B8FC4),
     Cream,
     Rgb(0x7E55A8),
     Rgb(0xE9D9F2),
     Rgb(0x3F6FA0),
     Rgb(0xC9B48C),
     Rgb(0x3F6FA0),
     Hat::Slouch,
     {},
     Holds(Tool::Flowers)},
    // Rosa dances.
    {Rgb(0xDFA678),
     Rgb(0x2E1C18),
     Rgb(0x5A3A22),
     Hair::Bun,
     Rgb(0x4E9460),
     Rgb(0xF3E3B8),
     Rgb(0xC8343C),
     Rgb(0x2E2428),
     Rgb(0xA8403C),
     Rgb(0x4A3A34),
     Red,
     Hat::Cowboy,
     {},
     Holds(Tool::Fan, Red)},
    // Lily deals cards.
    {Rgb(0xF8D6BA),
     Rgb(0xB8502A),
     Rgb(0x4E8A5C),
     Hair::Curls,
     Rgb(0xD9B67C),
     Rgb(0x7A4A3A),
     Rgb(0x34323E),
     Gold,
     Rgb(0x4F7F5C),
     Rgb(0x6B5240),
     Rgb(0x3F8A6C),
     Hat::Bowler,
     {},
     {}},
    // Evelyn writes for a newspaper.
    {Rgb(0x9A6644),
     Rgb(0x2A1C18),
     Rgb(0x4A2E1E),
     Hair::Curls,
     Rgb(0x3E8C92),
     Cream,
     Rgb(0xE0A63C),
     Rgb(0x8C4A2A),
     Rgb(0x7A4A6C),
     Rgb(0x5B5F72),
     Gold,
     Hat::Bowler,
     Holds(Tool::Book, Rgb(0x8C3A3A)),
     {}},
    // Mei knows herbs.
    {Rgb(0xF2CBA4),
     Rgb(0x1E1A20),
     Rgb(0x33241E),
     Hair::Buns,
     Rgb(0x77B08A),
     White,
     Rgb(0xD0485C),
     Gold,
     Rgb(0x3C5F6C),
     Rgb(0x2F3F4C),
     Red,
     Hat::Straw,
     Holds(Tool::Flowers),
     {}},
    // Dolores owns a ranch.
    {Rgb(0xC88C5C),
     Rgb(0x4A2A1C),
     Rgb(0x6B4423),
     Hair::Braid,
     Rgb(0xD0754A),
     Rgb(0xF0DDB8),
     Rgb(0x2F6F8C),
     Rgb(0xF0C9A0),
     Rgb(0x8A5A38),
     Rgb(0xA88458),
     Rgb(0xE0A030),
     Hat::Cowboy,
     {},
     {}},
};

// The first number is hers, the second one her dress's.
Look LookOf(std::string_view name) {
  int numbers[2] = {1, 1}, count = 0;
  for (size_t i = 0; i < name.size() && count < 2; ++i) {
    if (name[i] < '0' || name[i] > '9') continue;
    numbers[count] = std::max(std::atoi(name.data() + i), 1);
    while (i < name.size() && name[i] >= '0' && name[i] <= '9') ++i;
    ++count;
  }
  const Lady& lady = kLadies[(numbers[0] - 1) % 6];
  Look look{.skin = lady.skin,
            .hairColor = lady.hairColor,
            .hair = lady.hair,
            .band = lady.ribbon,
            .isWoman = true,
            .eyes = lady.eyes};
  look.head = 1.06f;
  look.right = {.arm = {10, 12, 26}, .elbow = 40};
  look.left = {.arm = {6, 13, 22}, .elbow = 30};
  switch ((numbers[1] - 1) % 3) {
    case 0:
      look.cut = Coat::Dress;
      look.coat = lady.day;
      look.trim = lady.dayTrim;
      if (lady.day_.tool != Tool::None) look.right = lady.day_;
      break;
    case 1:
      look.cut = Coat::Gown;
      look.coat = lady.evening;
      look.trim = lady.eveningTrim;
      look.hat = Hat::Flower;
      look.hatColor = lady.ribbon;
      if (lady.evening_.tool != Tool::None) look.right = lady.evening_;
      break;
    case 2:
      look.cut = Coat::Habit;
      look.coat = lady.coat;
      look.legs = lady.skirt;
      look.trim = lady.dayTrim;
      look.hat = lady.rides;
      look.hatColor = lady.rides == Hat::Straw ? Straw : lady.skirt * 0.8f;
  }
  return look;
}

void Companion(Solids& s, int, std::string_view name) {
  Person(s, LookOf(name));
}
void Passer(Solids& s, int, std::string_view name) {
  s.Push({}, 0, 0.55f);
  Person(s, LookOf(name));
  s.Back();
}

// A tap finds her by the names of these joints.
void Finish(SceneObject& solid) {
  struct Box {
    const char* path;
    Vector3 center, size;
  };
  constexpr Box kBoxes[] = {{"hip/breast/head", {0, 0.22f, 0}, {0.42f, 0.56f, 0.42f}},
                            {"hip/breast", {0, 0.15f, 0}, {0.6f, 0.46f, 0.4f}},
                            {"hip", {0, -0.42f, 0}, {0.66f, 0.95f, 0.6f}}};
  for (const Box& box : kBoxes) {
    auto* collider = solid.Descendant(box.path)->Add<SolidCollider>();
    collider->center = box.center;
    collider->size = box.size;
  }
}

constexpr Models::Kind F = Models::Kind::Figure;
constexpr Models::Family kLadiesOfTheWest[] = {
    {"girl", F, {1, 1}, Companion, false, 1, motions::kLady, Finish},
    {"beauty", F, {1, 1}, Companion, false, 1, motions::kLady, Finish},
    {"lady", F, {1, 1}, Passer}};
const bool kAreAdded = Models::Add(kLadiesOfTheWest);

}  // namespace
