// The models of what grows between the buildings of the city, and of the people who walk there.
#include "engine/models/Beasts.h"
#include "engine/models/Models.h"
#include "engine/models/Motions.h"
#include "engine/models/People.h"

using namespace paint;

namespace {

constexpr Color Rgb(uint32_t colour) {
  return Color::Rgb(colour);
}

// The balls stand 0.55 apart and are 0.72 wide, so they merge without gaps. The blossoms keep to z
// from -0.2 to 0, the front half.
void Hedge(Solids& s, int, std::string_view) {
  for (float x : {-1.1f, -0.55f, 0.0f, 0.55f, 1.1f})
    s.Ball({x, 0.24f, s.Between(-0.04f, 0.04f)}, {0.36f, s.Between(0.3f, 0.36f), 0.27f},
           Lerp(Leaf, DarkLeaf, s.Between(0.2f, 0.6f)), 8);
  for (int i = 0; i < 7; ++i)
    s.Ball({s.Between(-1.2f, 1.2f), s.Between(0.35f, 0.5f), s.Between(-0.2f, 0)}, {0.05f, 0.05f, 0.05f},
           i % 2 ? White : Rgb(0xF7A8A0), 5);
}

// A name that ends in 2 gets the second set of colours; every other name gets the first. White
// belongs to both.
void Flowerbed(Solids& s, int, std::string_view name) {
  const Color blooms[] = {name.ends_with("2") ? Rgb(0xF0B43C) : Rgb(0xE0607A), White,
                          name.ends_with("2") ? Rgb(0xD2553D) : Rgb(0xA874C4)};
  s.Round({}, 0.42f, 0.05f, Lerp(Soil, Leaf, 0.5f), 0.9f, 9);
  for (int i = 0; i < 13; ++i) {
    // About 2.4 radians, the golden angle, with a distance that grows by the root spreads the
    // blooms evenly without visible rows. The last one lies 0.11 * sqrt(12) = 0.38 out, still
    // inside the bed's 0.42.
    const float turn = static_cast<float>(i) * 2.4f, away = 0.11f * std::sqrt(static_cast<float>(i));
    const Vector3 at(away * std::sin(turn), s.Between(0.14f, 0.24f), away * std::cos(turn));
    s.Ball(at - Vector3(0, 0.08f, 0), {0.09f, 0.09f, 0.09f}, Leaf, 5)
        .Ball(at, {0.065f, 0.05f, 0.065f}, blooms[i % 3], 5);
  }
}

void Vegetables(Solids& s, int, std::string_view) {
  s.Ground({0, 0.01f, 0}, 2.7f, 2.7f, Soil);
  for (int row = 0; row < 5; ++row) {
    const float z = -1.05f + 0.52f * static_cast<float>(row);
    s.Block({0, 0, z}, {2.5f, 0.07f, 0.34f}, Soil * 1.12f, 0.8f);
    // Seven plants, from -1.05 to 1.05. The limit lies well between the last one and the next at
    // 1.4, so rounding in the sum can't add or lose one.
    for (float x = -1.05f; x < 1.2f; x += 0.35f)
      s.Ball({x, 0.13f, z}, {0.12f, row % 2 ? 0.1f : 0.14f, 0.12f},
             row % 2 ? Rgb(0xE0853C) : Lerp(Leaf, DarkLeaf, 0.3f), 6);
  }
  // Fenced at the sides and the back only; the front stays open to view.
  for (float x : {-1.4f, 1.4f}) s.Fence({x, 0, -1.4f}, {x, 0, 1.4f}, Plank);
  s.Fence({-1.4f, 0, 1.4f}, {1.4f, 0, 1.4f}, Plank);
}

void AppleTree(Solids& s, Vector3 foot) {
  s.Push(foot);
  s.Round({}, 0.1f, 0.5f, Timber, 0.8f, 6);
  s.Ball({0, 0.85f, 0}, {0.48f, 0.44f, 0.48f}, Leaf, 9)
      .Ball({0.15f, 1.08f, 0.1f}, {0.3f, 0.26f, 0.3f}, Leaf * 1.08f, 8);
  for (int i = 0; i < 11; ++i) {
    // Places the apples on a ball squeezed to the crown's shape, leaving out its top and bottom.
    // At up = 0 an apple's middle is 0.46 out, and with its radius of 0.06 it shows beyond the
    // leaves, which end at 0.48.
    const float turn = static_cast<float>(i) * 2.4f, up = s.Between(-0.5f, 0.5f),
                away = std::sqrt(1 - up * up) * 0.46f;
    s.Ball({away * std::sin(turn), 0.85f + 0.42f * up, away * std::cos(turn)}, {0.06f, 0.06f, 0.06f}, Red, 5);
  }
  s.Back();
}
void Orchard(Solids& s, int, std::string_view) {
  s.Ground({0, 0.008f, 0}, 3.7f, 3.7f, Rgb(0x9DB85E));
  for (float z : {1.1f, 0.0f, -1.1f})
    for (float x : {-1.1f, 0.0f, 1.1f}) AppleTree(s, {x, 0, z});
  for (float side : {-1.8f, 1.8f}) s.Fence({side, 0, -1.8f}, {side, 0, 1.8f}, White);
  s.Fence({-1.8f, 0, 1.8f}, {1.8f, 0, 1.8f}, White).Crates({1.3f, 0, -1.6f}, 0.6f);
}

void Haystack(Solids& s, int, std::string_view) {
  s.Round({}, 0.5f, 0.4f, Straw * 0.95f, 0.95f, 10).Dome({0, 0.4f, 0}, 0.47f, Straw, 0.85f, 10);
  s.Block({0, 0.75f, 0}, {0.04f, 0.2f, 0.04f}, Timber);
}

// Levelled and staked out: somebody could build here.
void Plot(Solids& s, int, std::string_view) {
  const Color bare = Rgb(0xCDB57E);
  // The bare earth lies a little higher than the worn grass, so that it isn't hidden by it.
  s.Ground({0, 0.008f, 0}, 3.5f, 3.5f, Rgb(0xB4AE6C)).Ground({0, 0.016f, 0}, 3.1f, 3.1f, bare);
  // x serves twice: as the side where two posts and a rope stand, and as the depth of the rope
  // that crosses. Two rounds thus close the square.
  for (float x : {-1.5f, 1.5f}) {
    for (float z : {-1.5f, 1.5f})
      s.Block({x, 0, z}, {0.1f, 0.42f, 0.1f}, Plank).Block({x, 0.34f, z}, {0.13f, 0.08f, 0.13f}, Red);
    s.Block({x, 0.3f, 0}, {0.025f, 0.025f, 3}, Cream);
    s.Block({0, 0.3f, x}, {3, 0.025f, 0.025f}, Cream);
  }
  for (int plank = 0; plank < 4; ++plank)
    s.Block({0.75f, 0.07f * static_cast<float>(plank), 0.8f},
            {1, 0.06f, 0.2f + 0.03f * static_cast<float>(plank % 2)}, plank % 2 ? Plank : Timber * 1.2f);
  s.Push({-0.85f, 0, 0.75f}, 20).Crates({}, 0.8f).Back();
  for (float x : {-0.25f, 0.25f}) s.Block({x, 0, -0.9f}, {0.06f, 0.6f, 0.06f}, Timber);
  s.Block({0, 0.36f, -0.93f}, {0.72f, 0.36f, 0.06f}, Plank)
      .Patch(Solids::Front, 0, 0.05f, 0.07f, 0.2f, DarkWood)
      .Patch(Solids::Front, 0, 0.2f, 0.24f, 0.09f, Iron);
}

void Paddock(Solids& s, int, std::string_view) {
  for (float side : {-1.7f, 1.7f})
    s.Fence({side, 0, -1.7f}, {side, 0, 1.7f}, Plank).Fence({-1.7f, 0, side}, {1.7f, 0, side}, Plank);
  s.Push({0.3f, 0, 0.45f}, 70, 0.6f);
  beasts::Horse(s, {.isSaddled = false});
  // Back has to come first, or the second horse would stand in the turned frame of the first.
  s.Back().Push({-0.6f, 0, -0.55f}, -20, 0.6f);
  beasts::Horse(s, {.coat = Rgb(0xE0CDAA), .mane = Rgb(0xA88C64), .isSaddled = false});
  s.Back();
  // The trough is a solid block 0.24 high, so the water reaches up to 0.25 to be seen at all.
  s.Block({1.1f, 0, -1.2f}, {0.8f, 0.24f, 0.34f}, Timber)
      .Patch(Solids::Front, 0, 0.1f, 0.5f, 0.05f, DarkWood)
      .Block({1.1f, 0.2f, -1.2f}, {0.68f, 0.05f, 0.22f}, Lake);
}

void Cistern(Solids& s, int, std::string_view) {
  for (float x : {-0.35f, 0.35f})
    for (float z : {-0.35f, 0.35f}) s.Block({x, 0, z}, {0.09f, 0.95f, 0.09f}, Timber);
  // The tank ends at 0.95 + 0.62 = 1.57, where the roof begins. The hoops are slightly wider than
  // the planks, or they would vanish in them.
  s.Round({0, 0.95f, 0}, 0.56f, 0.62f, Plank, 0.97f, 12)
      .Round({0, 1.1f, 0}, 0.575f, 0.05f, Iron, 1, 12)
      .Round({0, 1.38f, 0}, 0.57f, 0.05f, Iron, 1, 12);
  s.Cone({0, 1.57f, 0}, 0.64f, 0.38f, Rgb(0xA8603C), 12);
}

void Tuft(Solids& s, int, std::string_view) {
  for (int blade = 0; blade < 9; ++blade) {
    const float turn = static_cast<float>(blade) * 2.4f, away = 0.07f * std::sqrt(static_cast<float>(blade));
    s.Cone({away * std::sin(turn), 0, away * std::cos(turn)}, 0.05f, s.Between(0.18f, 0.34f),
           Lerp(Leaf, Rgb(0xC9C860), s.Between(0, 0.6f)), 4);
  }
}

// People of the street in the middle of their step: "stroller_2_5" is the second look's fifth one.
void Stroller(Solids& s, int, std::string_view name) {
  constexpr float kSteps = 6;
  // For "stroller_2_5" the first digit gives look 2 and what follows the last underscore gives
  // step 5.
  const size_t first = name.find_first_of("0123456789"), last = name.rfind('_');
  const int look = Models::NumberAt(name, first), step = Models::NumberAt(name, last + 1);
  // Steps count from 1, so the six of them take the phases 0 to 5/6; a full 1 would repeat the
  // first. The pose is set before the figure is made.
  s.Pose(motions::Walking(static_cast<float>(step - 1) / kSteps));
  Models::Make(s, Concat("settler_", look));
}

constexpr Models::Kind L = Models::Kind::Land, F = Models::Kind::Figure;
// The sizes are in cells, and the shapes above keep within them: the orchard's ground is 3.7 wide
// on 4 cells, the hedge 2.92 on 3. Whoever enlarges a model has to check its size here.
constexpr Models::Family kGarden[] = {
    {"hedge", L, {3, 1}, Hedge},
    {"flowerbed", L, {1, 1}, Flowerbed},
    {"vegetables", L, {3, 3}, Vegetables},
    {"orchard", L, {4, 4}, Orchard},
    {"haystack", L, {1, 1}, Haystack},
    {"plot", L, {4, 4}, Plot},
    {"paddock", L, {4, 4}, Paddock},
    {"cistern", L, {2, 2}, Cistern},
    {"tuft", L, {1, 1}, Tuft},
    {"stroller", F, {1, 1}, Stroller},
};
// Registers the families while the program's globals are set up, before anything can ask for a
// model by name in main.
const bool kIsAdded = Models::Add(kGarden);

}  // namespace
