// The player's soldiers, four kinds in ten ranks: "troop_3_7" is a dauntless rider. The kind shows in what
// they bring along, the rank in what they wear: cloth first, then uniforms with more and more on them, and
// steel and gold in the upper five.
#include "engine/models/Beasts.h"
#include "engine/models/Models.h"
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}

// What all kinds wear at a rank.
struct Rank {
  Color coat, legs, trim, hat, band;
  Coat cut;
  // Rows that stop before this field get iron and none of the extras, as those of ranks 1 and 2
  // do.
  Color metal = Iron;
  bool hasStraps = false, hasEpaulettes = false, hasCape = false;
};
constexpr Color kBuff = Rgb(0xC9A877), kNavy = Rgb(0x35588C), kSteel = Rgb(0xB4C0CC), kGreen = Rgb(0x4F8A52),
                kCrimson = Rgb(0xB8323A), kPlum = Rgb(0x6B4494), kNight = Rgb(0x3A3F58);
// The row for rank n is kRanks[n - 1]. Rows 6 and 10 wear armour, and Wears and Rider test for
// those two numbers on their own; Infantry, Gunner and Rifleman likewise test for rank 8, where
// the gold metal begins. Whoever moves a row has to move those tests with it.
constexpr Rank kRanks[] = {
    {kBuff, Rgb(0x7A6248), Cream, Straw, DarkWood, Coat::Shirt},
    {Rgb(0x8A6A48), Rgb(0x5F6B78), Cream, DarkWood, Cream, Coat::Vest},
    {Rgb(0x4E7FB0), Rgb(0x7C8CA0), Cream, Rgb(0x3C5F8C), Cream, Coat::Jacket, Iron, true},
    {kGreen, Cream, Gold, Rgb(0x356040), Gold, Coat::Jacket, Iron, true},
    {kCrimson, Cream, Gold, Coal, Gold, Coat::Jacket, Iron, true, true},
    {kSteel, Rgb(0x5A6270), Iron, kSteel, Rgb(0x7E8794), Coat::Armour, kSteel},
    {kNavy, Rgb(0xD8DEE6), kSteel, kSteel, kNavy, Coat::Frock, kSteel, true, true},
    {kPlum, Cream, Gold, Rgb(0x4C2F70), Gold, Coat::Frock, Gold, true, true},
    {kNight, Rgb(0x2C3044), Gold, Gold, kNight, Coat::Frock, Gold, true, true, true},
    {Rgb(0xE8B23C), Rgb(0x8C2430), Red, Gold, Red, Coat::Armour, Gold, false, true, true},
};

// Fills in what follows from the rank alone. The hat gets its colours here but not its shape: the
// four kinds set that on the copy they get back, along with what the hands hold.
Look Dressed(const Rank& rank) {
  Look look{.skin = Rgb(0xECB488),
            .hairColor = Rgb(0x5A3A24),
            .hatColor = rank.hat,
            .band = rank.band,
            .cut = rank.cut,
            .coat = rank.coat,
            .trim = rank.trim,
            .legs = rank.legs,
            .boot = Rgb(0x4A3024)};
  // Armour takes the colour of the legs underneath, so that no cream shirt shows between the
  // plates.
  look.shirt = rank.cut == Coat::Armour ? rank.legs : Cream;
  look.width = 1.8f;
  look.head = 1.25f;
  look.legLength = 0.88f;
  look.hasStraps = rank.hasStraps;
  look.hasEpaulettes = rank.hasEpaulettes;
  look.hasCape = rank.hasCape;
  // Ranks 9 and 10 have the cape and so the red scarf; the others get one in their coat's colour
  // times 0.8.
  look.scarf = rank.hasCape ? Red : rank.coat * 0.8f;
  return look;
}

// Cloth for recruits, steel for the ironclad.
Hat Wears(int rank, Hat young, Hat trained, Hat high) {
  // Ranks 1 and 2 take young, 3 to 5 trained, 7 to 9 high. The helmet has to be tested before the
  // last choice, or 6 and 10 would both fall through to high.
  return rank <= 2 ? young : rank == 6 || rank == 10 ? Hat::Helmet : rank < 6 ? trained : high;
}

// The shield follows the metal of the rank, the sabre has a rule of its own: at rank 6 the shield
// is steel and the sabre still iron, and from rank 8 both are gold.
void Infantry(Solids& s, const Rank& wear, int rank) {
  Look look = Dressed(wear);
  look.hat = Wears(rank, Hat::Slouch, Hat::Kepi, Hat::Shako);
  look.right = {.tool = Tool::Sabre,
                .arm = {34, 20, 0},
                .elbow = 66,
                .turned = {-8, 0, 12},
                .metal = rank >= 8 ? Gold : Iron};
  look.left = {.tool = Tool::Shield, .arm = {30, 16, 30}, .elbow = 62, .metal = wear.metal};
  Person(s, look);
}

// The wheel stands in the plane of y and z, so its axle runs along x. Fourteen straight bars make
// the metal tyre and fourteen more the wooden rim, 0.045 further in.
void Wheel(Solids& s, Vector3 hub, float radius, Color wood, Color metal) {
  constexpr int kParts = 14;
  // Part 0 is the top of the wheel. Part 14 comes round to the same point, so part + 1 closes the
  // ring without a special case.
  auto rim = [&](int part, float away) {
    const float turn = 2 * kPi * static_cast<float>(part) / kParts;
    return hub + Vector3(0, away * std::cos(turn), away * std::sin(turn));
  };
  for (int part = 0; part < kParts; ++part) {
    s.Bar(rim(part, radius), rim(part + 1, radius), 0.035f, metal * 0.8f, 1, 5);
    s.Bar(rim(part, radius - 0.045f), rim(part + 1, radius - 0.045f), 0.035f, wood, 1, 5);
    // Even parts alone get a spoke, which makes seven.
    if (part % 2 == 0) s.Bar(hub, rim(part, radius), 0.02f, wood, 1, 5);
  }
  s.Bar(hub - Vector3(0.06f, 0, 0), hub + Vector3(0.06f, 0, 0), 0.065f, metal, 1, 8);
}

void Cannon(Solids& s, Color metal, Color wood) {
  // A hub at 0.38 with a radius of 0.36 brings the middle of the rim down to 0.02 above the
  // ground. Change one and the other has to follow.
  for (float x : {-0.3f, 0.3f}) Wheel(s, {x, 0.38f, 0}, 0.36f, wood, metal);
  s.Bar({-0.3f, 0.38f, 0}, {0.3f, 0.38f, 0}, 0.04f, Iron);
  // The two beams of the carriage draw together towards the tail: 0.12 from the middle at the
  // axle, 0.7 of that, 0.084, at the ground.
  for (float x : {-0.12f, 0.12f}) s.Bar({x, 0.46f, -0.12f}, {x * 0.7f, 0.06f, 0.86f}, 0.05f, wood, 0.8f);
  s.Bend({0, 0.56f, 0.02f}, {0, 0, 0});
  // Sections run from the breech at z 0.46 to the muzzle at -0.63. Two sections at one place with
  // different radii make a sharp step, as at the raised bands. The radii of 0 close the ends, and
  // the last two sections, in coal, are the dark bore.
  s.Skin({{{0, -0.06f, 0.46f}, 0, 0, metal},
          {{0, -0.058f, 0.44f}, 0.035f, 0.035f, metal},
          {{0, -0.05f, 0.38f}, 0.04f, 0.04f, metal},
          {{0, -0.05f, 0.36f}, 0.12f, 0.12f, metal},
          {{0, -0.035f, 0.28f}, 0.155f, 0.155f, metal},
          {{0, 0.01f, -0.02f}, 0.145f, 0.145f, metal},
          {{0, 0.01f, -0.02f}, 0.16f, 0.16f, metal * 1.1f},
          {{0, 0.02f, -0.08f}, 0.16f, 0.16f, metal * 1.1f},
          {{0, 0.02f, -0.08f}, 0.135f, 0.135f, metal},
          {{0, 0.085f, -0.52f}, 0.105f, 0.105f, metal},
          {{0, 0.09f, -0.56f}, 0.14f, 0.14f, metal * 1.1f},
          {{0, 0.1f, -0.63f}, 0.135f, 0.135f, metal * 1.1f},
          {{0, 0.1f, -0.63f}, 0.085f, 0.085f, Coal},
          {{0, 0.1f, -0.63f}, 0, 0, Coal * 0.6f}},
         14);
  s.Back();
}

void Gunner(Solids& s, const Rank& wear, int rank) {
  s.Push({0.16f, 0, -0.3f}, 12, 1.12f);
  // Iron for ranks 1 and 2, a brassy tone for 3 to 5, steel for 6 and 7, gold from 8 on. The wood
  // takes on the coat's colour from rank 6.
  Cannon(s,
         rank >= 8   ? Gold
         : rank >= 6 ? wear.metal
         : rank >= 3 ? Rgb(0xB08040)
                     : Iron,
         rank >= 6 ? wear.coat * 0.8f : Rgb(0x7A5236));
  // The gun's frame ends here, so the man and the cannonballs are placed and sized apart from its
  // turn and its scale of 1.12.
  s.Back();
  Look look = Dressed(wear);
  look.hat = Wears(rank, Hat::Bandana, Hat::Kepi, Hat::Bowler);
  look.beard = Beard::Full;
  look.hairColor = Rgb(0x7A3F22);
  look.right = {.tool = Tool::Rammer, .arm = {24, 22, 0}, .elbow = 40};
  look.left = {.arm = {40, 10, 0}, .elbow = 30};
  s.Push({-0.44f, 0, 0.2f}, -8);
  Person(s, look);
  s.Back();
  // Two balls lie side by side and the third rests above the gap between them.
  for (Vector3 ball :
       {Vector3(-0.42f, 0.07f, -0.52f), Vector3(-0.27f, 0.07f, -0.6f), Vector3(-0.35f, 0.19f, -0.55f)})
    s.Egg(ball, {0.075f, 0.075f, 0.075f}, Coal, 9);
}

void Rider(Solids& s, const Rank& wear, int rank) {
  constexpr Color kCoats[] = {Rgb(0xA8703C), Rgb(0x7A4A2C), Rgb(0xC9A070), Rgb(0x5E3D2B), Rgb(0xE9E2D6)};
  const Color blanket = rank >= 8 ? wear.coat : rank >= 3 ? wear.coat * 0.9f : Rgb(0xB5523C);
  // The five coats repeat after rank 5, so ranks 1 and 6 ride the same brown. Ranks 5 and 10 get
  // the palest coat, and the test for the mane picks the same two.
  beasts::Horse(s, {.coat = kCoats[(rank - 1) % 5],
                    .mane = rank % 5 == 0 ? Rgb(0xC9BBA0) : Rgb(0x33241E),
                    .blanket = blanket,
                    .metal = rank >= 6 ? wear.metal : Color(),
                    .isArmoured = rank == 6 || rank == 10});
  Look look = Dressed(wear);
  look.isRiding = true;
  look.hat = Wears(rank, Hat::Cowboy, Hat::Slouch, Hat::Shako);
  // The spear comes with rank 6; below that the rider swings a sabre.
  look.right = rank >= 6 ? Held{.tool = Tool::Spear,
                                .arm = {40, 24, 0},
                                .elbow = 50,
                                .turned = {8, 0, 0},
                                .metal = wear.metal}
                         : Held{.tool = Tool::Sabre,
                                .arm = {60, 34, 0},
                                .elbow = 70,
                                .turned = {10, 0, 10},
                                .metal = wear.metal};
  look.left = {.arm = {34, 8, 20}, .elbow = 56};
  // Mount opens the frame of the saddle and the Back below closes it, so the person has to be
  // drawn between the two.
  beasts::Mount(s);
  Person(s, look);
  s.Back();
}

void Rifleman(Solids& s, const Rank& wear, int rank) {
  Look look = Dressed(wear);
  look.hat = Wears(rank, Hat::Cowboy, Hat::Slouch, Hat::TopHat);
  look.beard = Beard::Moustache;
  // Pack and cape would share the back, so ranks 9 and 10 go without the pack.
  look.hasPack = !wear.hasCape;
  // Across the breast, ready.
  look.right = {.tool = Tool::Rifle,
                .arm = {12, 12, 36},
                .elbow = 84,
                .turned = {0, 0, -52},
                .metal = rank >= 8 ? Gold : Iron};
  look.left = {.arm = {36, 8, 44}, .elbow = 74};
  Person(s, look);
}

// Reads kind and rank from the name and ignores the grade. In "troop_3_7" the first digit from 1
// to 4 is the 3, which picks Rider, and the number after the last underscore is rank 7. In
// "troop_3" the last underscore stands before the digit, so the rank is 1. A name without such a
// digit gives infantry of rank 1. The clamp keeps the row inside kRanks.
void Troop(Solids& s, int, std::string_view name) {
  // The order is that of the digits in the names: 1 is Infantry, 4 is Rifleman.
  constexpr void (*kKinds[])(Solids&, const Rank&, int) = {Infantry, Gunner, Rider, Rifleman};
  const size_t first = name.find_first_of("1234"), last = name.rfind('_');
  const int kind = first == name.npos ? 0 : name[first] - '1';
  const int rank =
      last != name.npos && last > first ? std::clamp(Models::NumberAt(name, last + 1), 1, 10) : 1;
  s.Push({}, 0, 0.55f);
  kKinds[kind](s, kRanks[rank - 1], rank);
  s.Back();
}
// Grade g is a rifleman of rank g + 2, whose row is g + 1: grade 1 wears the blue jacket of rank
// 3. Row and rank are passed separately and must keep that distance of one. No clamp here, so the
// grade may not go above 8.
void Soldier(Solids& s, int grade, std::string_view) {
  s.Push({}, 0, 0.55f);
  Rifleman(s, kRanks[grade + 1], grade + 2);
  s.Back();
}
// Starts one rank lower than Soldier: grade 1 is a rider of rank 2.
void Horseman(Solids& s, int grade, std::string_view) {
  s.Push({}, 0, 0.55f);
  Rider(s, kRanks[grade], grade + 1);
  s.Back();
}

constexpr Models::Kind F = Models::Kind::Figure;
constexpr Models::Family kTroops[] = {{"troop", F, {1, 1}, Troop},
                                      {"soldier", F, {1, 1}, Soldier},
                                      {"army", F, {1, 1}, Soldier, true},
                                      {"horseman", F, {1, 1}, Horseman},
                                      {"march", F, {1, 1}, Horseman, true}};
// The value matters less than the call: initialising it adds the table while the program starts
// up.
const bool kAreAdded = Models::Add(kTroops);

}  // namespace
