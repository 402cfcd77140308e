// Whom the player meets in a duel, by the numbers of their table, and the gunman who shoots for him.
//
// Their "head" has a tap box tagged for the aim, and a shot flashes at the "muzzle" in their right hand.
#include "engine/input/Physics.h"
#include "engine/models/Models.h"
#include "engine/models/Motions.h"
#include "engine/models/People.h"

using namespace paint;
using namespace people;

namespace {

// Makes the figures of a duel from tables of looks and adds them to the models by name. A maker
// takes the name asked for, picks a Look, and Stand draws it through Person at a common size.
// AddHeadBox stands beside the maker in each family entry and gives the figure's head its tag and
// collider. The table of families is handed to Models::Add while the program's globals are set up,
// so no other code has to call anything here.
constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}

// The revolver lies along the arm, so that a stretched arm points it.
constexpr Held kGun{.tool = Tool::Revolver, .arm = {4, 16, 0}, .elbow = 20, .turned = {-66, 0, 0}};
// Sets no tool, so the left hand stays empty beside the revolver in the right.
constexpr Held kNearBelt{.arm = {-6, 24, 30}, .elbow = 46};

// Stands apart from kDuellists because his look does not depend on a number in the name. The
// fields here and below must keep the order in which Look declares them, or the initializer does
// not compile.
constexpr Look kGunman{.skin = Rgb(0xE0A878),
                       .hairColor = Rgb(0x6A4024),
                       .beard = Beard::Stubble,
                       .hat = Hat::Cowboy,
                       .hatColor = Rgb(0x9A6238),
                       .cut = Coat::Frock,
                       .coat = Rgb(0x4E7FB0),
                       .right = kGun,
                       .left = kNearBelt,
                       .width = 1.4f,
                       .head = 1.15f,
                       .hasScarf = true};
// The place in this table is the number in the name: duellist 1 is the first row. Each row keeps
// kGun on the right, where the shot flashes. Rows may be added at the end up to the ninth; a tenth
// would not be reached, as Duellist reads a single digit.
constexpr Look kDuellists[] = {
    {.skin = Rgb(0xEDA684),  // the drunk cowboy
     .hairColor = Rgb(0xB0622C),
     .beard = Beard::Full,
     .hat = Hat::Slouch,
     .hatColor = Rgb(0xA8804C),
     .band = Rgb(0x6B4A30),
     .cut = Coat::Vest,
     .coat = Rgb(0x7A5A3C),
     .shirt = Rgb(0xC0503C),
     .right = kGun,
     .left = {.tool = Tool::Bottle, .arm = {16, 18, 0}, .elbow = 60, .turned = {14, 0, 0}},
     .width = 2.2f,
     .head = 1.2f},
    {.skin = Rgb(0xF0C49C),  // the pickpocket
     .hairColor = Rgb(0x2E2624),
     .hat = Hat::Bowler,
     .hatColor = Rgb(0x4C5A50),
     .band = Gold,
     .cut = Coat::Jacket,
     .coat = Rgb(0x5E7A5C),
     .trim = Rgb(0xD9C48C),
     .legs = Rgb(0x6A5E52),
     .right = kGun,
     .left = {.tool = Tool::Sack, .arm = {2, 16, 0}, .elbow = 10},
     .width = 1,
     .head = 1.2f,
     .hasPatch = true},
    {.skin = Rgb(0xD89A6C),  // the gunman of the other side
     .hairColor = Rgb(0x2A2020),
     .beard = Beard::Moustache,
     .hat = Hat::Cowboy,
     .hatColor = Rgb(0x5A4A40),
     .band = Red,
     .cut = Coat::Vest,
     .coat = Rgb(0x3E3A40),
     .shirt = Rgb(0xD9A03C),
     .legs = Rgb(0x4B5C78),
     .right = kGun,
     .left = kNearBelt,
     .width = 1.5f,
     .head = 1.15f,
     .hasMask = true},
    {.skin = Rgb(0xC88C5C),  // the bounty hunter
     .hairColor = Rgb(0x3A2820),
     .hair = Hair::Long,
     .beard = Beard::Goatee,
     .hat = Hat::Cowboy,
     .hatColor = Rgb(0x8A6A44),
     .band = Rgb(0x4A3020),
     .cut = Coat::Frock,
     .coat = Rgb(0xB08A5C),
     .trim = Rgb(0x7A5636),
     .right = kGun,
     .left = kNearBelt,
     .width = 1.6f,
     .head = 1.12f,
     .hasBadge = true,
     .hasStraps = true},
    {.skin = Rgb(0xE6C4A4),  // Black Bart
     .hairColor = Rgb(0x1E1A1E),
     .beard = Beard::Goatee,
     .hat = Hat::TopHat,
     .hatColor = Rgb(0x2B2A33),
     .band = Red,
     .cut = Coat::Frock,
     .coat = Rgb(0x2E2C38),
     .trim = Gold,
     .legs = Rgb(0x25242C),
     .boot = Rgb(0x1E1C22),
     .right = kGun,
     .left = kNearBelt,
     .width = 1.9f,
     .head = 1.12f,
     .hasCape = true,
     .scarf = Rgb(0x8C2430),
     .eyes = Rgb(0xA83020)},
};

// Takes the look by value, so that the leg length can be set without touching the constant tables.
// Back undoes the Push, so the scale of 0.55 does not reach what is drawn later.
void Stand(Solids& s, Look look) {
  look.legLength = 0.95f;
  s.Push({}, 0, 0.55f);
  Person(s, look);
  s.Back();
}

// Reads the first digit from 1 to 9 and wraps it over the table: with five rows, 3 gives row 2 and
// 7 gives (7 - 1) % 5 = 1, the pickpocket. A name without such a digit gets row 0.
void Duellist(Solids& s, int, std::string_view name) {
  const size_t digit = name.find_first_of("123456789");
  Stand(s, kDuellists[digit == name.npos ? 0 : (name[digit] - '1') % std::size(kDuellists)]);
}
void Gunman(Solids& s, int, std::string_view) {
  Stand(s, kGunman);
}

// Needs the parts hip, breast and head nested under the figure by exactly these names; the result
// is used at once, so a renamed part breaks the duel's figures.
void AddHeadBox(SceneObject& solid) {
  SceneObject* head = solid.Descendant("hip/breast/head");
  head->tag = "WildShootingHead";
  auto* collider = head->Add<SolidCollider>();
  collider->center = {0, 0.26f, 0};
  collider->size = {0.5f, 0.6f, 0.5f};
}

// Shortens the table below, in which every entry is a figure.
constexpr Models::Kind F = Models::Kind::Figure;
constexpr Models::Family kFamilies[] = {
    {"duellist", F, {1, 1}, Duellist, false, 1, motions::kDuellist, AddHeadBox},
    {"gunman", F, {1, 1}, Gunman, false, 1, motions::kDuellist, AddHeadBox},
    {"kaihuoting", F, {1, 1}, Gunman, false, 1, motions::kDuellist, AddHeadBox}};
// The value itself does not matter: initializing it is what runs Models::Add. The table is
// constexpr and so is ready before that call, whatever the order in which other files are
// initialized.
const bool kAreAdded = Models::Add(kFamilies);

}  // namespace
