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

enum class Wears { Bow, Shawl, Corset, Apron };

// What sets one woman apart. LookOf joins a row of this with the number of the dress into a Look;
// whatever a row doesn't name keeps its default.
struct Lady {
  Color skin, hairColor, eyes;
  Hair hair;
  // Colours the hair band in all three dresses, and besides it the thing she holds, the scarf by
  // day and the flower of the evening.
  Color ribbon;  // and all the small things
  struct {
    // The riding dress has no trim of its own and borrows that of the day.
    Color cloth, trim;
  } day, evening;
  struct {
    Color coat, skirt;
    Hat hat;
  } ride;
  // Holds a single choice, so the four flags that LookOf derives from it exclude each other.
  Wears wears;
  int tiers;  // of her everyday skirt
  // For the everyday and the evening dress; LookOf gives her nothing to hold for a ride.
  Tool byDay = Tool::None, byNight = Tool::None;
  Features face;
};
// The order is part of the names: their first number counts these rows from 1, so a row put in
// between would give other faces to the names after it. LookOf also relies on there being six.
constexpr Lady kLadies[] = {
    {.skin = Rgb(0xF6CFAC),  // Clara sings
     .hairColor = Rgb(0xE2AE4C),
     .eyes = Rgb(0x4F86B8),
     .hair = Hair::Waves,
     .ribbon = Rgb(0x3F6FA0),
     .day = {Rgb(0x6A9CCB), Cream},
     .evening = {Rgb(0x7E55A8), Rgb(0xE9D9F2)},
     .ride = {Rgb(0x3F6FA0), Rgb(0xC9B48C), Hat::Slouch},
     .wears = Wears::Bow,
     .tiers = 2,
     .byNight = Tool::Flowers,
     .face = {.jaw = 0.98f, .eyes = 1.08f, .lips = Rgb(0xD8606C), .earring = Rgb(0x6FA8DC)}},
    {.skin = Rgb(0xDFA678),  // Rosa dances
     .hairColor = Rgb(0x2E1C18),
     .eyes = Rgb(0x5A3A22),
     .hair = Hair::Bun,
     .ribbon = Rgb(0xD2453D),
     .day = {Rgb(0x4E9460), Rgb(0xF3E3B8)},
     .evening = {Rgb(0xC8343C), Rgb(0x2E2428)},
     .ride = {Rgb(0xA8403C), Rgb(0x4A3A34), Hat::Cowboy},
     .wears = Wears::Shawl,
     .tiers = 3,
     .byNight = Tool::Fan,
     .face = {.jaw = 0.94f,
              .slant = 0.12f,
              .brow = 1.2f,
              .arch = 0.011f,
              .mouth = 1.08f,
              .lips = Rgb(0xC02C3C),
              .shadow = Rgb(0x8A4A3A),
              .earring = Gold,
              .hasMole = true}},
    {.skin = Rgb(0xF8D6BA),  // Lily deals cards
     .hairColor = Rgb(0xB8502A),
     .eyes = Rgb(0x4E8A5C),
     .hair = Hair::Curls,
     .ribbon = Rgb(0x3F8A6C),
     .day = {Rgb(0xDDBE88), Rgb(0x7A4A3A)},
     .evening = {Rgb(0x3C3A48), Gold},
     .ride = {Rgb(0x4F7F5C), Rgb(0x6B5240), Hat::Bowler},
     .wears = Wears::Corset,
     .tiers = 1,
     .face = {.eyes = 1.04f,
              .arch = 0.004f,
              .nose = 0.86f,
              .blush = 0.3f,
              .lips = Rgb(0xCC5A52),
              .hasFreckles = true}},
    {.skin = Rgb(0x9A6644),  // Evelyn writes for a newspaper
     .hairColor = Rgb(0x2A1C18),
     .eyes = Rgb(0x4A2E1E),
     .hair = Hair::Halo,
     .ribbon = Gold,
     .day = {Rgb(0x3E8C92), Cream},
     .evening = {Rgb(0xE0A63C), Rgb(0x8C4A2A)},
     .ride = {Rgb(0x7A4A6C), Rgb(0x5B5F72), Hat::Bowler},
     .wears = Wears::Bow,
     .tiers = 1,
     .byDay = Tool::Book,
     .face = {.jaw = 0.97f,
              .nose = 1.16f,
              .mouth = 1.12f,
              .blush = 0.16f,
              .lips = Rgb(0xA8404A),
              .shadow = Rgb(0x6A3A3A),
              .earring = Gold,
              .hasGlasses = true}},
    {.skin = Rgb(0xF2CBA4),  // Mei knows herbs
     .hairColor = Rgb(0x1E1A20),
     .eyes = Rgb(0x33241E),
     .hair = Hair::Buns,
     .ribbon = Rgb(0xD2453D),
     .day = {Rgb(0x77B08A), White},
     .evening = {Rgb(0xD0485C), Gold},
     .ride = {Rgb(0x3C5F6C), Rgb(0x2F3F4C), Hat::Straw},
     .wears = Wears::Apron,
     .tiers = 1,
     .byDay = Tool::Flowers,
     .face = {.jaw = 1.06f,
              .eyes = 0.94f,
              .slant = 0.16f,
              .brow = 0.85f,
              .arch = 0.003f,
              .nose = 0.84f,
              .mouth = 0.88f,
              .lips = Rgb(0xD04A56),
              .shadow = Rgb(0xC07068)}},
    {.skin = Rgb(0xC88C5C),  // Dolores owns a ranch
     .hairColor = Rgb(0x4A2A1C),
     .eyes = Rgb(0x6B4423),
     .hair = Hair::Braid,
     .ribbon = Rgb(0xE0A030),
     .day = {Rgb(0xD0754A), Rgb(0xF0DDB8)},
     .evening = {Rgb(0x2F6F8C), Rgb(0xF0C9A0)},
     .ride = {Rgb(0x8A5A38), Rgb(0xA88458), Hat::Cowboy},
     .wears = Wears::Shawl,
     .tiers = 2,
     .face = {.jaw = 1.03f,
              .brow = 1.25f,
              .arch = 0.008f,
              .nose = 1.05f,
              .mouth = 1.04f,
              .lips = Rgb(0xB84A44),
              .shadow = Rgb(0x8A5038),
              .earring = Rgb(0x4FB0A8)}},
};

// The first number is hers, the second one her dress's.
Look LookOf(std::string_view name) {
  // Both start at 1, so a name without digits means the first woman in her everyday dress, and
  // "girl_4" the fourth in hers. "girl_4_2" gives 4 and 2, thus row 3 and dress 1.
  int numbers[2] = {1, 1}, count = 0;
  for (size_t i = 0; i < name.size() && count < 2; ++i) {
    if (name[i] < '0' || name[i] > '9') continue;
    // A 0 is raised to 1, because (0 - 1) % 6 is -1 below and would point before the table.
    numbers[count] = std::max(Models::NumberAt(name, i), 1);
    while (i < name.size() && name[i] >= '0' && name[i] <= '9') ++i;
    ++count;
  }
  // High numbers wrap round: 8 gives (8 - 1) % 6 = 1, the second row. This has to stay a reference
  // into the table, because the look takes the address of the face and is used after this function
  // has returned.
  const Lady& lady = kLadies[(numbers[0] - 1) % 6];
  Look look{.skin = lady.skin,
            .hairColor = lady.hairColor,
            .hair = lady.hair,
            .band = lady.ribbon,
            .isWoman = true,
            .eyes = lady.eyes,
            .features = &lady.face};
  look.head = 1.06f;
  look.boot = Rgb(0x3E2A26);
  look.right = {.arm = {10, 12, 26}, .elbow = 40};
  look.left = {.arm = {6, 13, 22}, .elbow = 30};
  // 0 is the everyday dress, 1 the one for the evening, 2 the one for a ride; a 4 in the name
  // comes back to 0.
  const int dress = (numbers[1] - 1) % 3;
  const Tool tool = dress == 0 ? lady.byDay : dress == 1 ? lady.byNight : Tool::None;
  // Replaces the whole right arm set above, as a hand that holds something is bent further, 72
  // degrees at the elbow instead of 40.
  if (tool != Tool::None) look.right = {.tool = tool, .arm = {20, 16, 10}, .elbow = 72, .metal = lady.ribbon};
  if (dress == 0) {
    look.cut = Coat::Dress;
    look.coat = lady.day.cloth;
    look.trim = lady.day.trim;
    look.tiers = lady.tiers;
    look.hasBow = lady.wears == Wears::Bow;
    look.hasShawl = lady.wears == Wears::Shawl;
    look.hasCorset = lady.wears == Wears::Corset;
    look.hasApron = lady.wears == Wears::Apron;
    look.scarf = lady.ribbon;
  } else if (dress == 1) {
    look.cut = Coat::Gown;
    look.coat = lady.evening.cloth;
    look.trim = lady.evening.trim;
    look.hasBow = true;
    look.hat = Hat::Flower;
    look.hatColor = lady.ribbon;
  } else {
    // Coat and skirt have different colours here, so this is the one dress that also sets the
    // legs.
    look.cut = Coat::Habit;
    look.coat = lady.ride.coat;
    look.legs = lady.ride.skirt;
    look.trim = lady.day.trim;
    look.hat = lady.ride.hat;
    // Straw keeps its own colour; other hats take a darker shade of the skirt.
    look.hatColor = lady.ride.hat == Hat::Straw ? Straw : lady.ride.skirt * 0.8f;
  }
  return look;
}

void Companion(Solids& s, int, std::string_view name) {
  Person(s, LookOf(name));
}
// The same woman under the same numbers, at 0.55 of the size. Without the Back at the end, that
// scale would stay on for whatever is built next.
void Passer(Solids& s, int, std::string_view name) {
  Look look = LookOf(name);
  look.features = nullptr;  // she is small
  s.Push({}, 0, 0.55f);
  Person(s, look);
  s.Back();
}

// The lord, as he goes for a walk with one of them.
void Escort(Solids& s, int, std::string_view) {
  // Neither grade nor name changes him. He is built at 1.04 of the size, a little larger than the
  // companion at his side.
  Look look{.hairColor = Rgb(0x5A3420),
            .beard = Beard::Moustache,
            .cut = Coat::Frock,
            .coat = Rgb(0x46587A),
            .trim = Rgb(0x2E3A54),
            .legs = Rgb(0x6A6258),
            .scarf = Red};
  look.left = {.arm = {18, 8, 0}, .elbow = 64};
  look.hasScarf = true;
  s.Push({}, 0, 1.04f);
  Person(s, look);
  s.Back();
}

// A tap finds her by the names of these joints.
void Finish(SceneObject& solid) {
  // Center and size are measured from the joint that the path leads to. The box is added to that
  // joint, so it goes along when a motion turns it. The paths spell out the nesting, head in
  // breast in hip, and have to change together with it.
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
// Both names for a companion share the builder, the motions and the boxes for taps; passers and
// the escort name a builder alone.
constexpr Models::Family kLadiesOfTheWest[] = {
    {"girl", F, {1, 1}, Companion, false, 1, motions::kLady, Finish},
    {"beauty", F, {1, 1}, Companion, false, 1, motions::kLady, Finish},
    {"lady", F, {1, 1}, Passer},
    {"escort", F, {1, 1}, Escort}};
// The value isn't read here: setting it is what registers the table, while the program's globals
// are being set up.
const bool kAreAdded = Models::Add(kLadiesOfTheWest);

}  // namespace
