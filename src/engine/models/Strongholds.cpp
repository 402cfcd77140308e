// Castles, which get a part more with each grade, and the throne in the middle of the kingdom.
#include "engine/models/Models.h"

using namespace paint;

namespace {

// Builds the castles and the throne out of simple solids and registers them under three names
// during static initialisation. Castle sends a plain first grade to the timber Stockade; otherwise
// it settles the colours in one Style, lays a slab, and lets CastleWall and then Keep build on it.
// Throne has a single look and ignores grade and name. Heights are added up by hand from the
// ground, and patches cling to the block laid last, so both the numbers and the order of calls
// depend on each other.
constexpr Color kFire = Color::Rgb(0xFFB04A);

// Small blocks along the top of a wall.
void Merlons(Solids& s, Vector3 from, Vector3 to, Color stone, int count) {
  // Each block stands in the middle of its own equal cell. With 7 on a length of 3.7 the step is
  // about 0.53 and the first stands about 0.26 in, so two walls that meet never both fill the
  // corner.
  const Vector3 step = (to - from) / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    s.Block(from + step * (static_cast<float>(i) + 0.5f), {0.24f, 0.15f, 0.24f}, stone);
  }
}
void MerlonsAround(Solids& s, Vector3 middle, float half, Color stone, int perSide) {
  const Vector3 corners[] = {middle + Vector3(-half, 0, -half), middle + Vector3(half, 0, -half),
                             middle + Vector3(half, 0, half), middle + Vector3(-half, 0, half)};
  // The corners go round in a ring, and % 4 leads the last one back to the first.
  for (int side = 0; side < 4; ++side) Merlons(s, corners[side], corners[(side + 1) % 4], stone, perSide);
}

// A long cloth with a golden hem, on the last block.
void Banner(Solids& s, int sides, float x, float top, float height, Color cloth, float width = 0.26f) {
  // The top is measured from the foot of the block, and the cloth hangs down from it. Lay the wall
  // or post right before calling this, or the cloth ends up on something else.
  s.Patch(sides, x, top - height, width, height, cloth)
      .Patch(sides, x, top - height + 0.05f, width, 0.07f, Gold);
}

// Where everybody begins: a hall of timber behind pointed logs.
void Stockade(Solids& s) {
  s.Block({}, {4.5f, 0.1f, 4.5f}, Color::Rgb(0xC8A871), 0.97f);
  for (int side = 0; side < 4; ++side) {
    s.Push({}, static_cast<float>(side) * 90);
    for (int i = 0; i < 13; ++i) {
      const float x = -1.8f + 0.3f * static_cast<float>(i);
      // Only the unturned side faces the front. There the logs at -0.3, 0 and 0.3 drop out, and
      // the posts at 0.56 to either side frame the gap.
      if (side == 0 && std::abs(x) < 0.5f) continue;  // the gate
      s.Block({x, 0.1f, -1.95f}, {0.27f, s.Between(0.72f, 0.86f), 0.24f}, i % 2 ? Plank : Timber, 0.6f);
    }
    s.Back();
  }
  for (float x : {-0.56f, 0.56f}) s.Block({x, 0.1f, -1.95f}, {0.2f, 1.25f, 0.26f}, DarkWood);
  s.Block({0, 1.3f, -1.95f}, {1.5f, 0.14f, 0.3f}, DarkWood)
      .Block({0, 1.0f, -2.1f}, {0.5f, 0.3f, 0.06f}, Gold);
  for (float x : {-1.95f, 1.95f}) {  // lookouts
    s.Block({x, 0.1f, -1.95f}, {0.62f, 1.15f, 0.62f}, Timber, 0.84f)
        .Block({x, 1.25f, -1.95f}, {0.7f, 0.1f, 0.7f}, Plank);
    for (float side : {-0.26f, 0.26f}) s.Block({x + side, 1.35f, -1.95f}, {0.08f, 0.36f, 0.5f}, Timber);
    s.Hip({x, 1.7f, -1.95f}, {0.66f, 0.42f, 0.66f}, Straw);
  }
  s.House({0, 0.1f, 0.45f}, {2.3f, 0.95f, 1.6f}, Plaster, Tile, 0.95f);
  s.Block({0, 0.1f, -0.42f}, {0.9f, 0.95f, 0.24f}, Plank).Door(0, 0.46f, 0.64f, DarkWood);
  // The quarter turn swaps width and depth, so the 0.9 lies across the porch, which is 0.9 wide.
  s.Push({0, 1.05f, -0.36f}, 90).Gable({}, {0.5f, 0.45f, 0.9f}, Tile, Plank, 0.1f).Back();
  s.Chimney({0.75f, 1.35f, 0.7f}, 0.75f).Smoke({0.75f, 2.15f, 0.7f});
  s.Flag({-0.95f, 1.6f, 0.45f}, 1.15f, Color::Rgb(0x3F6FB5));
  s.Crates({-1.4f, 0.1f, -0.9f}, 0.9f).Barrel({1.3f, 0.1f, -1}, 0.9f).Barrel({1.5f, 0.1f, -0.75f}, 0.9f);
}

// Settled once in Castle, so that wall and keep agree on colours and on which parts the grade has
// earned.
struct Style {
  int grade;
  Color stone, roof, cloth;
};

// The yard's wall with its towers and the gate.
void CastleWall(Solids& s, const Style& style, float wall) {
  // kFoot is the height of the slab that Castle lays first; Keep starts from the same 0.22, so the
  // three change together.
  constexpr float kFoot = 0.22f, kHalf = 1.85f;
  const auto grade = static_cast<float>(style.grade);
  s.Block({0, kFoot, kHalf}, {3.6f, wall, 0.34f}, style.stone);
  for (float x : {-kHalf, kHalf}) {
    s.Block({x, kFoot, 0}, {0.34f, wall, 3.6f}, style.stone);
    if (style.grade < 4) continue;
    // Hung while the side wall is still the last block. After the merlons below, the cloth would
    // cling to one of those.
    for (float z : {-0.85f, 0.85f})
      Banner(s, x < 0 ? Solids::Left : Solids::Right, x < 0 ? -z : z, wall - 0.1f, 0.6f, style.cloth);
  }
  for (float x : {-1.2f, 1.2f}) {
    s.Block({x, kFoot, -kHalf}, {1.2f, wall, 0.34f}, style.stone);
    if (style.grade >= 4) Banner(s, Solids::Front, 0, wall - 0.1f, 0.6f, style.cloth);
  }
  if (style.grade >= 3) MerlonsAround(s, {0, kFoot + wall, 0}, kHalf, style.stone, 7);
  // The gatehouse is 0.4 higher than the wall, so its top is at 0.22 + wall + 0.4, which is the
  // 0.62 + wall where its battlements start.
  s.Block({0, kFoot, -1.9f}, {1.3f, wall + 0.4f, 0.55f}, Cream).Door(0, 0.62f, wall * 0.9f, Timber);
  s.Patch(Solids::Front, 0, wall + 0.08f, 0.4f, 0.22f, Gold);
  s.Battlements({0, 0.62f + wall, -1.9f}, {1.3f, 0.18f, 0.55f}, Cream, 3);
  if (style.grade >= 3) {  // towers beside the gate
    for (float x : {-0.72f, 0.72f}) s.Tower({x, 0.1f, -1.98f}, 0.26f, wall + 0.75f, Cream, style.roof);
  }
  // Corner towers outgrow the wall: at grade 2 the wall is 0.78 and the tower 1.43, at grade 5
  // they are 1.05 and 2.15.
  const float tower = wall + 0.35f + 0.15f * grade;
  for (float x : {-kHalf, kHalf}) {
    for (float z : {-kHalf, kHalf}) {
      s.Tower({x, 0.1f, z}, 0.42f, tower, Cream, style.roof);
      if (style.grade >= 5) s.Flag({x, tower + 0.95f, z}, 0.75f, style.cloth);
    }
  }
}

// The lord's own house: a storey more with every grade, and from the fourth on a ring of wall around it.
void Keep(Solids& s, const Style& style) {
  constexpr float kMiddle = 0.3f;
  const Color panes = style.grade >= 4 ? Lamp : Glass;
  // Both are running values: foot is the height reached so far, and width shrinks with each
  // storey. Whatever is placed later relies on them being up to date.
  float foot = 0.22f, width = 2.05f;
  if (style.grade >= 4) {
    s.Block({0, foot, kMiddle}, {2.9f, 0.75f, 2.9f}, style.stone, 0.97f);
    foot += 0.75f;
    MerlonsAround(s, {0, foot, kMiddle}, 1.32f, style.stone, 5);
    s.Steps({0, 0.22f, -1.35f}, {0.8f, 0.75f, 0.5f}, Cream, 4);
  }
  const float first = 1.15f;
  s.Block({0, foot, kMiddle}, {width, first, width * 0.9f}, Plaster).Beams(Timber, 0.1f);
  s.Windows(Solids::AllSides, 3, first * 0.45f, 0.2f, 0.36f, panes);
  if (style.grade >= 4) {
    for (float x : {-0.5f, 0.5f}) {
      for (float z : {-0.45f, 0.45f}) {
        // Half the width and 0.45 of it are the corners of the first floor, whose depth is 0.9 of
        // its width. This has to happen before the storeys below narrow the width.
        const Vector3 at{x * width, foot, kMiddle + z * width};
        s.Tower(at, 0.24f, first + 0.6f + 0.25f * static_cast<float>(style.grade - 4), Cream, style.roof);
      }
    }
  }
  foot += first;
  // Grade 2 adds nothing here, grade 5 adds three storeys. The ledge takes the old width and the
  // room above it 0.74 of that: 2.05, then about 1.52, 1.12 and 0.83.
  for (int storey = 3; storey <= style.grade; ++storey) {
    s.Block({0, foot, kMiddle}, {width, 0.1f, width * 0.9f}, storey == 5 ? Gold : Timber);
    width *= 0.74f;
    const float height = storey == 3 ? 0.8f : 0.72f;
    s.Block({0, foot + 0.1f, kMiddle}, {width, height, width * 0.9f}, Cream);
    s.Windows(Solids::AllSides, storey == 3 ? 2 : 1, 0.22f, 0.2f, 0.36f, Lamp);
    foot += height + 0.1f;
  }
  const float roof = 0.85f + 0.12f * static_cast<float>(style.grade);
  s.Hip({0, foot, kMiddle}, {width, roof, width * 0.9f}, style.roof, style.grade >= 4 ? 0 : 0.35f);
  s.Flag({0, foot + roof - 0.12f, kMiddle}, 1.05f, style.cloth);
}

void Castle(Solids& s, int grade, std::string_view name) {
  // A name with "gold" anywhere in it, in lower case, gets the golden roof and red cloth at any
  // grade. It also skips the stockade at grade 1, but the pale stone still needs grade 5.
  const bool isGolden = grade >= 5 || name.find("gold") != name.npos;
  if (grade == 1 && !isGolden) return Stockade(s);
  constexpr Color kCopper = Color::Rgb(0x4FA08A);
  const Color roof = isGolden ? Color::Rgb(0xEBA92F) : grade >= 4 ? kCopper : grade >= 3 ? Slate : Tile;
  const Style style{grade, grade >= 5 ? Color::Rgb(0xDDD3BF) : Stone, roof,
                    isGolden || grade >= 4 ? Red : Color::Rgb(0x3F6FB5)};
  s.Block({}, {4.5f, 0.22f, 4.5f}, DarkStone, 0.97f);
  CastleWall(s, style, 0.6f + 0.09f * static_cast<float>(grade));
  Keep(s, style);
}

// Rises above all that players can build, and glows in the grey land around it.
void Throne(Solids& s, int, std::string_view) {
  constexpr Color kMarble = Color::Rgb(0xF3E8D2);
  s.Plinth({}, {5.8f, 0.75f, 5.8f}, Stone, 3).Steps({0, 0.35f, -2.5f}, {1.7f, 0.4f, 0.7f}, White);
  for (float x : {-2.15f, 2.15f}) {
    for (float z : {-2.15f, 2.15f}) {
      s.Block({x, 0.7f, z}, {0.75f, 1.5f, 0.75f}, kMarble, 0.86f);
      Banner(s, Solids::AllSides, 0, 1.3f, 1, Red, 0.32f);
      s.Round({x, 2.2f, z}, 0.44f, 0.16f, Gold).Cone({x, 2.36f, z}, 0.3f, 0.75f, kFire, 6);  // beacons
    }
  }
  // The hall, with a row of columns on every side.
  s.Block({0, 0.75f, 0}, {3.1f, 1.7f, 3.1f}, kMarble).Windows(Solids::AllSides, 4, 0.45f, 0.24f, 0.8f, Lamp);
  s.Door(0, 0.9f, 1.25f, kFire);
  // The same front is built four times, a quarter turn apart. The columns leave the middle free up
  // to 0.72 on either side, wide enough for the door of 0.9.
  for (int side = 0; side < 4; ++side) {
    s.Push({}, static_cast<float>(side) * 90);
    for (float x : {-1.65f, -0.85f, 0.85f, 1.65f}) s.Round({x, 0.75f, -1.75f}, 0.13f, 1.7f, White, 0.9f, 6);
    s.Block({0, 2.2f, -1.66f}, {0.9f, 0.26f, 0.12f}, Gold);
    s.Back();
  }
  s.Block({0, 2.45f, 0}, {3.85f, 0.22f, 3.85f}, White).Block({0, 2.67f, 0}, {3.5f, 0.14f, 3.5f}, Gold, 0.96f);
  for (float x : {-1.45f, 1.45f}) {
    for (float z : {-1.45f, 1.45f}) s.Flag({x, 2.75f, z}, 1.3f, Red);
  }
  // The drum below the dome glows between its columns.
  s.Round({0, 2.8f, 0}, 1.35f, 0.35f, kMarble, 1, 12).Round({0, 3.15f, 0}, 1, 1.35f, Lamp, 1, 12);
  for (int i = 0; i < 12; ++i) {
    // Twelve columns, 30 degrees apart, at 1.14 from the middle. They are 0.1 thick to each side,
    // so they just clear the glowing drum of radius 1, and they end at 4.5, where the white ring
    // lies on them.
    const float angle = static_cast<float>(i) / 12 * 2 * kPi;
    s.Round({std::sin(angle) * 1.14f, 3.15f, std::cos(angle) * 1.14f}, 0.1f, 1.35f, White, 1, 5);
  }
  s.Round({0, 4.5f, 0}, 1.36f, 0.2f, White, 1, 12).Dome({0, 4.7f, 0}, 1.24f, Gold, 1.25f, 12);
  s.Round({0, 6.15f, 0}, 0.32f, 0.55f, White, 1, 8).Cone({0, 6.7f, 0}, 0.4f, 0.6f, Gold);
  s.Flag({0, 7.2f, 0}, 1.5f, Red);
}

constexpr Models::Kind B = Models::Kind::Building;
constexpr Models::Family kStrongholds[] = {
    {"castle", B, {6, 6}, Castle},
    {"city", B, {6, 6}, Castle, true},
    {"throne", B, {6, 6}, Throne},
};
// The constant exists for the call: its initialiser hands over the table without anyone having to
// ask. The table is constexpr, so it is complete before this runs.
const bool kIsAdded = Models::Add(kStrongholds);

}  // namespace
