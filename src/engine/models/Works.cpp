// Where the city wins what it lives on: fields, woods and mines.
#include "engine/models/Grades.h"
#include "engine/models/Models.h"

using namespace paint;

namespace {

// The barn grows with the grade and the rest is added in steps: silo and golden crop at 3, wind
// pump at 4, a gold dome at 5.
void Farm(Solids& s, int grade, std::string_view) {
  const float size = 0.85f + 0.06f * Of(grade);
  s.Rows({-0.55f, 0, 0}, 1.6f, 2.7f, 6, Soil, grade >= 3 ? Gold : Color::Rgb(0xDCC04C),
         0.2f + 0.035f * Of(grade));
  // Beams and Door name no place of their own and belong to the Block just before them, so the
  // order of this chain matters.
  s.Push({0.85f, 0, 0.55f}, 0, size)
      .Block({}, {0.95f, 0.72f, 1.15f}, grade == 1 ? Plank : Red)
      .Beams(White, 0.07f)
      .Door(0, 0.4f, 0.5f, White);
  // The quarter turn swaps width and depth, hence 1.15 by 0.95 over a block of 0.95 by 1.15. The
  // first Back ends the turn, the second the scaled frame of the barn, so what follows is placed
  // in the farm's own measure.
  s.Push({}, 90).Gable({0, 0.72f, 0}, {1.15f, 0.55f, 0.95f}, Color::Rgb(0x8F5A45), Red, 0.1f).Back().Back();
  if (grade >= 3) {  // the silo
    s.Round({0.45f, 0, 1.15f}, 0.27f, 1 + 0.15f * Of(grade), Cream, 1, 8);
    // The dome sits on the silo by repeating its height; change both together.
    s.Dome({0.45f, 1 + 0.15f * Of(grade), 1.15f}, 0.29f, grade >= 5 ? Gold : Slate, 0.9f);
  }
  if (grade >= 4) {  // the wind pumps the water
    for (float x : {-0.12f, 0.12f}) s.Bar({1.2f + x, 0, -0.45f}, {1.2f, 1.45f, -0.45f}, 0.035f, Timber, 1, 4);
    for (int i = 0; i < 4; ++i) {
      // The half step sets the four sails at 45, 135, 225 and 315 degrees, a cross lying on its
      // side.
      const float angle = (static_cast<float>(i) + 0.5f) * kPi / 2;
      const Vector3 hub{1.2f, 1.45f, -0.55f};
      s.Bar(hub, hub + Vector3(std::sin(angle), std::cos(angle), 0) * 0.42f, 0.03f, White, 2.6f, 4);
    }
  }
  s.Ball({0.95f, 0.2f, -0.75f}, {0.3f, 0.26f, 0.26f}, Straw, 6);
  s.Fence({0.4f, 0, -1.3f}, {1.4f, 0, -1.3f}, Plank);
}

void Sawmill(Solids& s, int grade, std::string_view) {
  s.Ground({0, 0.012f, 0}, 2.8f, 2.8f, Color::Rgb(0xC9A870));
  float h = 0.8f + 0.05f * Of(grade);
  const Color roof = Color::Rgb(0x5E9150);
  s.House({-0.35f, 0, 0.6f}, {1.6f, h, 1.1f}, Plank, roof, 0.6f);
  if (grade >= 3) {  // the saw turns with the water
    // The frame's origin is the hub, so the paddles below start at {}. They reach 0.52 from a
    // height of 0.55 and clear the ground by 0.03.
    s.Push({-1.2f, 0.55f, 0.6f}, 90).Round({0, -0.5f, 0}, 0.06f, 1, DarkWood, 1, 5);
    for (int i = 0; i < 8; ++i) {
      const float angle = static_cast<float>(i) / 8 * 2 * kPi;
      s.Bar({}, Vector3(std::sin(angle), std::cos(angle), 0) * 0.52f, 0.05f, Timber, 1.8f, 4);
    }
    s.Back();
  }
  if (grade >= 4) s.House({0.75f, 0, 0.85f}, {0.8f, h * 0.8f, 0.8f}, Plank, roof, 0.45f);
  // The smoke begins 0.05 above the top of the chimney, which stands 0.75 high from h + 0.25.
  if (grade >= 5)
    s.Chimney({-0.1f, h + 0.25f, 0.8f}, 0.75f)
        .Smoke({-0.1f, h + 1.05f, 0.8f})
        .Flag({-0.95f, h + 0.5f, 0.6f}, 0.8f, Gold);
  for (int i = 0; i < 1 + grade; ++i) {  // logs, stacked
    // Three logs to a layer, by whole division: log 4 is row 1 of layer 1, at a height of 0.24,
    // the thickness of a log. Each layer is shifted by 0.1 so that the stack leans back.
    float row = static_cast<float>(i % 3), layer = static_cast<float>(i / 3);
    s.Block({0.35f + 0.1f * layer, 0.24f * layer, -0.4f - 0.28f * row - 0.1f * layer}, {1.5f, 0.24f, 0.25f},
            Timber);
    // Marks the sawn ends of the log just drawn, so it has to stay right behind its Block.
    s.Patch(Solids::Left | Solids::Right, 0, 0.03f, 0.19f, 0.18f, Sand);
  }
  s.Round({-0.95f, 0, -0.75f}, 0.2f, 0.26f, Timber, 1, 7).Pine({1.1f, 0, 0.95f}, 1.3f);
  // The iron stands on the stump, whose height is the same 0.26.
  s.Block({-0.95f, 0.26f, -0.75f}, {0.3f, 0.22f, 0.07f}, Iron);
}

void Quarry(Solids& s, int grade, std::string_view) {
  s.Ground({0, 0.012f, 0}, 2.8f, 2.8f, Color::Rgb(0xBFB49A));
  s.Rock({-0.65f, 0, 0.75f}, 1.5f, Stone).Rock({0.55f, 0, 0.95f}, 1.1f + 0.08f * Of(grade), DarkStone);
  // Three to a layer, as thick as a block is high. Grade 1 fills one layer with its three blocks,
  // grade 5 has seven and begins a third.
  for (int i = 0; i < 2 + grade; ++i) {  // cut blocks
    float x = -0.9f + 0.5f * static_cast<float>(i % 3), y = 0.28f * static_cast<float>(i / 3);
    s.Block({x, y, -0.75f}, {0.44f, 0.28f, 0.4f}, Cream);
  }
  if (grade >= 3) s.House({-0.85f, 0, 0.1f}, {0.8f, 0.55f, 0.6f}, Plank, Slate, 0.35f);
  if (grade >= 5) s.Flag({0.95f, 1.5f, -0.1f}, 0.8f, Red);
  // A crane
  s.Block({0.95f, 0, -0.1f}, {0.13f, 1.45f, 0.13f}, Timber)
      .Block({0.6f, 1.45f, -0.1f}, {1.1f, 0.1f, 0.1f}, Timber);
  // The parts hang from one another: the rope spans 0.95 to 1.45, the underside of the beam, and
  // the stone reaches from 0.7 up to the rope's end.
  s.Block({0.12f, 0.95f, -0.1f}, {0.03f, 0.5f, 0.03f}, DarkWood)
      .Block({0.12f, 0.7f, -0.1f}, {0.3f, 0.25f, 0.3f}, Cream);
}

// One picture for all three mines; they differ in the colour of the ore alone.
void Mine(Solids& s, Color ore, int grade) {
  s.Ground({0, 0.012f, 0}, 2.8f, 2.8f, Color::Rgb(0xB59B78));
  s.Round({0, 0, 0.5f}, 1.2f, 1.05f, Color::Rgb(0x9C8F82), 0.55f, 7)
      .Round({0.1f, 1.05f, 0.55f}, 0.62f, 0.35f, DarkStone, 0.5f, 6);
  s.Block({0, 0, -0.55f}, {0.95f, 0.82f, 0.5f}, Timber).Door(0, 0.62f, 0.66f, Coal);
  s.Block({0, 0.012f, -1.05f}, {0.4f, 0.04f, 0.7f}, DarkWood);
  if (grade >= 3) {  // the winding tower
    const float top = 1.5f + 0.1f * Of(grade);
    for (float x : {-0.32f, 0.32f}) {
      // The four legs start at 0.7, below the hill's first top of 1.05, and lean in to meet under
      // the platform.
      for (float z : {0.2f, 0.8f}) s.Bar({x * 1.5f, 0.7f, z}, {x * 0.6f, top, 0.5f}, 0.05f, Timber, 1, 4);
    }
    s.Block({0, top, 0.5f}, {0.7f, 0.09f, 0.5f}, DarkWood)
        .Hip({0, top + 0.09f, 0.5f}, {0.6f, 0.35f, 0.5f}, RoofOf(grade));
  }
  if (grade >= 4) s.House({-0.98f, 0, 0.3f}, {0.75f, 0.6f, 0.8f}, Brick, RoofOf(grade), 0.4f);
  if (grade >= 5) s.Chimney({-1.1f, 0.7f, 0.45f}, 0.9f).Smoke({-1.1f, 1.65f, 0.45f});
  // The cart is 0.32 high, and the ore in it is centred at 0.36 so that it heaps over the edge.
  s.Block({0.8f, 0, -0.95f}, {0.55f, 0.32f, 0.4f}, Iron, 1.15f);
  for (int i = 0; i < 1 + grade; ++i) {
    float x = 0.62f + 0.14f * static_cast<float>(i % 4);
    s.Ball({x, 0.36f, -0.98f + 0.1f * static_cast<float>(i % 2)}, {0.12f, 0.12f, 0.12f}, ore, 4);
  }
  s.Ball({-0.85f, 0.12f, -0.85f}, {0.2f, 0.16f, 0.2f}, ore, 5);
}
void IronMine(Solids& s, int grade, std::string_view) {
  Mine(s, Color::Rgb(0x8FA3C4), grade);
}
void SilverMine(Solids& s, int grade, std::string_view) {
  Mine(s, Color::Rgb(0xE4EAF2), grade);
}
void GoldMine(Solids& s, int grade, std::string_view) {
  Mine(s, Gold, grade);
}

constexpr Models::Kind B = Models::Kind::Building;
// A building and the goods it yields share a painter, so "food" looks like "farm" and "iron" and
// "ore" like "mine".
constexpr Models::Family kWorks[] = {
    {"farm", B, {3, 3}, Farm},           {"food", B, {3, 3}, Farm, true},
    {"sawmill", B, {3, 3}, Sawmill},     {"wood", B, {3, 3}, Sawmill, true},
    {"quarry", B, {3, 3}, Quarry},       {"stone", B, {3, 3}, Quarry, true},
    {"mine", B, {3, 3}, IronMine},       {"iron", B, {3, 3}, IronMine, true},
    {"ore", B, {3, 3}, IronMine, true},  {"silver", B, {3, 3}, SilverMine, true},
    {"gold", B, {3, 3}, GoldMine, true}, {"silvermine", B, {3, 3}, SilverMine},
    {"goldmine", B, {3, 3}, GoldMine},
};
const bool kIsAdded = Models::Add(kWorks);

}  // namespace
