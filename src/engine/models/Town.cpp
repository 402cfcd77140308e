// The buildings of the home city, and those of alliances on the world map.
#include "engine/models/Beasts.h"
#include "engine/models/Grades.h"
#include "engine/models/Models.h"

using namespace paint;

namespace {

// Builds the houses of the town and the alliance buildings, one function for each look, and
// registers them under their names during static initialisation. The builders share one signature
// because the table at the end stores them, so those that ignore the grade still take it. Most
// start from a height that grows with the grade, place the other parts relative to it, and add
// parts at set grades. Doors, windows and patches belong to the block laid just before them, so
// they come ahead of the next block. No builder reads the name, so names that share a builder look
// alike at the same grade.
void Gate(Solids& s, int grade, std::string_view) {
  const float h = 0.85f + 0.17f * Of(grade);
  const Color wall = grade == 1 ? Plank : Stone, roof = RoofOf(grade);
  // The wings reach inwards to 0.8 and the gatehouse outwards to 0.85, so they overlap a little
  // and leave no slit. The gatehouse is also deeper, 1 against 0.7, and stands out from the wall.
  s.Block({-1.55f, 0, 0}, {1.5f, h, 0.7f}, wall).Block({1.55f, 0, 0}, {1.5f, h, 0.7f}, wall);
  s.Battlements({-1.55f, h, 0}, {1.5f, 0.2f, 0.7f}, wall, 4)
      .Battlements({1.55f, h, 0}, {1.5f, 0.2f, 0.7f}, wall, 4);
  s.Block({0, 0, 0}, {1.7f, h + 0.45f, 1}, grade == 1 ? Plaster : Cream).Door(0, 0.9f, h * 0.85f, Timber);
  s.Patch(Solids::Front, 0, h * 0.95f, 0.5f, 0.3f, Gold);
  if (grade >= 4) {
    // These cloths hang on the gatehouse, to the left and right of the door, which ends at 0.45
    // from the middle.
    for (float x : {-0.66f, 0.66f}) s.Patch(Solids::Front, x, h * 0.35f, 0.22f, h * 0.8f, Red);
  }
  s.Hip({0, h + 0.45f, 0}, {1.7f, 0.7f, 1}, roof, 0.5f);
  if (grade >= 3) {
    for (float x : {-2.05f, 2.05f}) s.Tower({x, 0, 0}, 0.4f, h + 0.15f + 0.15f * Of(grade), Cream, roof);
  }
  s.Flag({-0.7f, h + 0.45f, -0.3f}, 0.9f, Red).Flag({0.7f, h + 0.45f, -0.3f}, 0.9f, Red);
}

void WatchTower(Solids& s, int grade, std::string_view) {
  const float h = 1.25f + 0.3f * Of(grade);
  s.Round({}, 0.95f, 0.06f, Sand, 1, 8);
  // The footing is put around the shaft, not under it, so the heights above stay measured from the
  // ground and need no correction.
  if (grade >= 3) s.Block({}, {1.35f, 0.5f, 1.35f}, DarkStone, 0.9f);
  s.Block({0, 0, 0}, {1.15f, h, 1.15f}, grade >= 3 ? Stone : Plank, 0.74f).Door(0, 0.34f, 0.6f, DarkWood);
  // Window and cloth go on the shaft, so they have to come before the platform, which is a block
  // of its own.
  s.Patch(Solids::AllSides, 0, h * 0.6f, 0.2f, 0.3f, grade >= 4 ? Lamp : Glass);
  if (grade >= 4) s.Patch(Solids::AllSides, 0, h * 0.2f, 0.26f, h * 0.34f, Red);
  s.Block({0, h, 0}, {1.3f, 0.14f, 1.3f}, Timber);
  for (float x : {-0.5f, 0.5f}) {
    // The posts end at h + 0.14 + 0.6, exactly the h + 0.74 where the roof begins. Change one and
    // the other has to follow.
    for (float z : {-0.5f, 0.5f}) s.Block({x, h + 0.14f, z}, {0.1f, 0.6f, 0.1f}, Timber);
  }
  // Stands on the platform between the four posts.
  s.Block({0, h + 0.14f, 0}, {0.4f, 0.3f, 0.4f}, Gold, 0.6f);  // the alarm bell
  s.Hip({0, h + 0.74f, 0}, {1.2f, 0.7f, 1.2f}, grade == 1 ? Straw : RoofOf(grade));
  if (grade >= 2) s.Flag({0, h + 1.35f, 0}, 0.7f, Red);
}

// All barracks share a yard with a hall; the arms in front tell them apart.
void Yard(Solids& s, int grade, Color roof) {
  // Lies a hair above zero, so it does not share a plane with whatever is drawn at height 0.
  s.Ground({0, 0.012f, 0}, 2.9f, 2.9f, Sand);
  float h = 0.85f;
  const float width = grade == 1 ? 1.8f : 2.3f;
  if (grade >= 3) {  // a storey of stone below
    s.Block({0, 0, 0.65f}, {width, 0.6f, 1.1f}, Stone).Windows(Solids::Front, 4, 0.18f, 0.2f, 0.26f, Lamp);
    s.Push({0, 0.6f, 0});
  } else {
    s.Push({});
  }
  s.House({0, 0, 0.65f}, {width, h, 1.1f}, grade == 1 ? Plank : Plaster, roof, 0.75f).Back().Back();
  // Raised only now, because the house above needed the height of its own storey. Flag and towers
  // need the whole: 0.85 becomes 1.45, and the flag moves from 1.45 to 2.05.
  if (grade >= 3) h += 0.6f;
  s.Fence({-1.35f, 0, -1.35f}, {-1.35f, 0, 0.9f}, Timber).Fence({1.35f, 0, -1.35f}, {1.35f, 0, 0.9f}, Timber);
  s.Flag({0.8f, h + 0.6f, 0.65f}, 0.9f, roof);
  if (grade >= 4) s.Tower({-1.15f, 0, 0.85f}, 0.32f, h + 0.55f, Cream, roof);
  // From here on only the highest grade counts. Parts for lower grades belong above this line.
  if (grade < 5) return;
  s.Tower({1.15f, 0, 0.85f}, 0.32f, h + 0.55f, Cream, roof);
  for (float x : {-1.35f, 1.35f}) s.Flag({x, 0, -1.35f}, 1.4f, Red);
}
void Infantry(Solids& s, int grade, std::string_view) {
  Yard(s, grade, Tile);
  for (int i = 0; i < 3; ++i) {  // straw men to fight
    // Gives -0.45, 0.25 and 0.95, a row shifted to the right of the middle.
    float x = -0.45f + 0.7f * static_cast<float>(i);
    s.Block({x, 0, -0.75f}, {0.1f, 0.55f, 0.1f}, Timber)
        .Block({x, 0.55f, -0.75f}, {0.6f, 0.08f, 0.08f}, Timber);
    s.Ball({x, 0.62f, -0.75f}, {0.18f, 0.3f, 0.18f}, Straw, 5)
        .Ball({x, 1, -0.75f}, {0.13f, 0.14f, 0.13f}, Straw, 5);
  }
}
void Riders(Solids& s, int grade, std::string_view) {
  Yard(s, grade, Color::Rgb(0xC88A3A));
  // Each horse is drawn in its own frame, moved, turned and shrunk to 0.55. The Back after it
  // restores the yard's frame, otherwise the second horse would be placed relative to the first.
  s.Push({-0.25f, 0, -0.5f}, 60, 0.55f);
  // Fields left out of the braces keep their defaults, so this horse differs from a standard one
  // only in having no saddle.
  beasts::Horse(s, {.isSaddled = false});
  s.Back().Push({0.7f, 0, -0.75f}, 20, 0.55f);
  beasts::Horse(s, {.coat = Color::Rgb(0xE0CDAA), .mane = Color::Rgb(0xA88C64)});
  s.Back();
}
void Riflemen(Solids& s, int grade, std::string_view) {
  Yard(s, grade, Slate);
  for (float x : {-0.5f, 0.45f}) {  // targets
    s.Block({x, 0, -0.8f}, {0.8f, 0.95f, 0.1f}, White);
    // The three squares share a centre at 0.46: 0.14 + 0.32, 0.28 + 0.18 and 0.38 + 0.08. To
    // resize one, move its lower edge by half the change. Both faces are painted, so the target
    // also reads from behind.
    s.Patch(Solids::Front | Solids::BackSide, 0, 0.14f, 0.64f, 0.64f, Red);
    s.Patch(Solids::Front | Solids::BackSide, 0, 0.28f, 0.36f, 0.36f, White);
    s.Patch(Solids::Front | Solids::BackSide, 0, 0.38f, 0.16f, 0.16f, Red);
  }
}
void Gunners(Solids& s, int grade, std::string_view) {
  Yard(s, grade, DarkStone);
  // The gun is modelled small and enlarged 1.6 times by this frame, which closes before the shot
  // beside it is placed in the yard's own measure.
  s.Push({-0.1f, 0, -0.7f}, -20, 1.6f);
  s.Round({0, 0, 0.1f}, 0.22f, 0.12f, Timber, 1, 6).Block({-0.2f, 0, 0}, {0.09f, 0.36f, 0.4f}, DarkWood);
  s.Block({0.2f, 0, 0}, {0.09f, 0.36f, 0.4f}, DarkWood)
      .Block({0, 0.22f, -0.12f}, {0.24f, 0.22f, 0.85f}, Iron)
      .Back();
  for (float x : {0.8f, 1.05f}) s.Ball({x, 0.13f, -0.95f}, {0.13f, 0.13f, 0.13f}, Coal, 5);
  // The third ball rests above the gap between the two on the ground, at about the middle of 0.8
  // and 1.05.
  s.Ball({0.92f, 0.33f, -0.95f}, {0.13f, 0.13f, 0.13f}, Coal, 5);
}

void Warehouse(Solids& s, int grade, std::string_view) {
  const float h = 0.72f + 0.1f * Of(grade), wide = grade == 1 ? 1.9f : 2.1f;
  const Color roof = grade == 1 ? Straw : RoofOf(grade);
  s.Ground({0, 0.012f, 0}, 2.9f, 2.9f, Sand);
  // Stays 0 without a footing. Walls, roof, loft and the main roof's flag add it, so they rise
  // together by 0.22 from grade 2 on.
  float foot = 0;
  if (grade >= 2) {
    foot = 0.22f;
    s.Block({-0.3f, 0, 0.35f}, {wide + 0.1f, foot, 1.8f}, DarkStone);
  }
  s.Block({-0.3f, foot, 0.35f}, {wide, h, 1.7f}, grade >= 4 ? Brick : Plank)
      .Beams(grade >= 4 ? Cream : Timber, 0.1f);
  s.Door(0, 0.9f, h * 0.8f, DarkWood);
  s.Gable({-0.3f, foot + h, 0.35f}, {wide, 0.8f, 1.7f}, roof, Plank);
  if (grade >= 3) {  // a lower store beside it
    // This store stands on the ground, not on the footing, so its roof starts at a plain 0.75. Its
    // left side at 0.7 reaches just inside the main wall, which ends at 0.75 once the grade is
    // above 1.
    s.Block({1.05f, 0, 0.5f}, {0.7f, 0.75f, 1.4f}, Stone).Door(0, 0.42f, 0.55f, DarkWood);
    s.Hip({1.05f, 0.75f, 0.5f}, {0.7f, 0.45f, 1.4f}, roof, 0, 0.1f);
  }
  if (grade >= 4) {  // a loft, with a beam to lift sacks
    // The loft is turned a quarter, so its 1.1 runs from front to back and its 0.8 across the
    // building.
    s.Push({-0.3f, foot + h, -0.05f}, 90).House({}, {1.1f, 0.55f, 0.8f}, Cream, roof, 0.4f).Back();
    s.Block({-0.3f, foot + h + 0.5f, -0.85f}, {0.08f, 0.08f, 0.6f}, DarkWood);
    // The sack hangs under the outer end of the beam, which reaches from -0.55 to -1.15.
    s.Ball({-0.3f, foot + h + 0.15f, -1.05f}, {0.14f, 0.18f, 0.14f}, Straw, 5);
  }
  if (grade >= 5) s.Flag({-1.2f, foot + h + 0.7f, 0.35f}, 1, Red).Flag({1.05f, 1.1f, 0.5f}, 0.7f, Red);
  // Ever more goods that found no room.
  s.Crates({-1.15f, 0, -1.05f}, 0.9f);
  // Each of these steps adds to the earlier ones. The barrel of grade 3 lies at 0.36 between the
  // two of grade 2, and the crates of grade 5 stand on those that are there from the start.
  if (grade >= 2) s.Barrel({0.75f, 0, -1.05f}).Barrel({1.05f, 0, -1.15f});
  if (grade >= 3) s.Barrel({0.9f, 0.36f, -1.1f}).Ball({0.35f, 0.14f, -1.15f}, {0.2f, 0.17f, 0.16f}, Straw, 6);
  if (grade >= 5)
    s.Crates({-1.1f, 0.33f, -1.05f}, 0.7f).Ball({0.4f, 0.38f, -1.15f}, {0.17f, 0.14f, 0.14f}, Gold, 6);
}

void Institute(Solids& s, int grade, std::string_view) {
  const float h = 0.8f + 0.1f * Of(grade), wide = grade == 1 ? 1.5f : 2;
  s.Block({0, 0, 0.1f}, {2.9f, 0.1f, 2.8f}, Stone);
  // The base is 0.1 high and this platform 0.18, which gives the 0.28 where hall and columns
  // start. The steps climb the same 0.18.
  s.Block({0, 0.1f, 0.3f}, {wide + 0.3f, 0.18f, 1.8f}, Stone)
      .Steps({0, 0.1f, -0.9f}, {1.1f, 0.18f, 0.5f}, Stone);
  s.Block({0, 0.28f, 0.4f}, {wide, h, 1.4f}, Cream).Door(0, 0.4f, 0.6f, Timber);
  // The mask leaves out the front, where the door is.
  s.Windows(Solids::AllSides & ~Solids::Front, 3, h * 0.35f, 0.22f, 0.4f, grade >= 4 ? Lamp : Glass);
  if (grade >= 2) {  // a portico
    for (float x : {-0.85f, -0.4f, 0.4f, 0.85f}) s.Round({x, 0.28f, -0.52f}, 0.09f, h, White, 0.9f, 6);
  }
  // With a portico the slab moves forward and gets deeper: it then reaches to -0.75 and covers the
  // columns at -0.52. Without one it ends at -0.4, just past the front wall at -0.3.
  s.Block({0, 0.28f + h, grade >= 2 ? 0.2f : 0.4f}, {wide + 0.2f, 0.14f, grade >= 2 ? 1.9f : 1.6f}, White);
  // The height reached so far: 0.28 for the platform, h for the hall and 0.14 for the slab. Each
  // part stacked on it below has to add its own height, or the dome sinks into it.
  float top = 0.42f + h;
  if (grade >= 3) {  // wings with small domes
    for (float x : {-1.15f, 1.15f}) {
      s.Block({x, 0.1f, 0.5f}, {0.58f, 0.85f, 0.95f}, Cream)
          .Windows(Solids::Front | Solids::Left | Solids::Right, 1, 0.3f, 0.2f, 0.34f, Lamp);
      s.Dome({x, 0.95f, 0.5f}, 0.34f, Teal, 0.9f);
    }
  }
  if (grade >= 4) {  // another floor, round
    s.Round({0, top, 0.35f}, 0.82f, 0.6f, Cream, 1, 10);
    for (int i = 0; i < 10; ++i) {
      // Ten columns, 36 degrees apart, around the drum's middle at z 0.35 and not around the
      // origin. At 0.86 they stand half sunk into the wall of radius 0.82.
      const float angle = static_cast<float>(i) / 10 * 2 * kPi;
      s.Round({std::sin(angle) * 0.86f, top, 0.35f + std::cos(angle) * 0.86f}, 0.07f, 0.6f, White, 1, 5);
    }
    top += 0.6f;
    s.Round({0, top, 0.35f}, 0.95f, 0.1f, White, 1, 10);
    top += 0.1f;
  }
  const float dome = 0.5f + 0.07f * Of(grade);
  s.Round({0, top, 0.35f}, dome, 0.2f, Cream)
      .Dome({0, top + 0.2f, 0.35f}, dome, grade >= 5 ? Gold : Teal, 0.95f, 10);
  // Adds the ring of 0.2 and a little less than the 0.95 given to the dome, so that the telescope
  // or the knob touches the crown instead of floating over it.
  top += 0.2f + dome * 0.93f;
  if (grade >= 4) {  // the telescope looks out of the dome
    s.Push({0.2f, top - 0.25f, 0.1f}, -35).Bar({}, {0, 0.35f, -0.75f}, 0.11f, Gold, 1.3f).Back();
  } else {
    s.Ball({0, top + 0.04f, 0.35f}, {0.09f, 0.13f, 0.09f}, Gold, 5);
  }
  if (grade >= 5) s.Flag({-1.3f, 0.1f, -1.15f}, 1.4f, Teal).Flag({1.2f, 0.1f, -1.15f}, 1.4f, Teal);
}

void Blacksmith(Solids& s, int grade, std::string_view) {
  constexpr Color kFire = Color::Rgb(0xFF9A3D);
  const float h = 0.75f + 0.09f * Of(grade);
  // Timber at grade 1, coal at 2 and 3, darkened slate from 4 on.
  const Color wall = grade == 1 ? Plank : DarkStone, roof = grade >= 4   ? Slate * 0.8f
                                                            : grade == 1 ? Timber
                                                                         : Coal;
  s.Ground({0, 0.012f, 0}, 2.9f, 2.9f, Color::Rgb(0xB59B78));
  s.Block({0.3f, 0, 0.4f}, {1.6f, h, 1.4f}, wall).Door(-0.25f, 0.6f, h * 0.8f, kFire);
  s.Windows(Solids::Left | Solids::Right, 1, h * 0.35f, 0.4f, 0.3f, Lamp);
  s.Gable({0.3f, h, 0.4f}, {1.6f, 0.7f, 1.4f}, roof, wall);
  // Built on h, so the chimney gains what the walls gain and 0.17 more for each step. Cap and
  // smoke are measured from it, as is the second hearth, which is kept at 0.95 of it to stay a bit
  // lower.
  const float chimney = h + 0.55f + 0.17f * Of(grade);
  s.Block({-0.9f, 0, 0.6f}, {0.6f, chimney, 0.6f}, Brick, 0.72f)
      .Block({-0.9f, chimney, 0.6f}, {0.52f, 0.1f, 0.52f}, Coal)
      .Smoke({-0.9f, chimney + 0.1f, 0.6f});
  if (grade >= 3) {  // the furnace
    // The fire is painted on this block, so it follows it directly.
    s.Block({-0.95f, 0, -0.15f}, {0.75f, 0.62f, 0.75f}, Brick, 0.85f)
        .Patch(Solids::Front, 0, 0.1f, 0.34f, 0.3f, kFire);
  }
  if (grade >= 4) {  // a second hearth
    s.Block({0.85f, 0, 0.95f}, {0.46f, chimney * 0.95f, 0.46f}, Brick, 0.75f)
        .Block({0.85f, chimney * 0.95f, 0.95f}, {0.42f, 0.1f, 0.42f}, Coal)
        .Smoke({0.85f, chimney * 0.95f + 0.1f, 0.95f});
  }
  if (grade >= 5) {  // a shield over the door
    s.Block({0.05f, h * 0.95f, -0.36f}, {0.5f, 0.5f, 0.1f}, Gold)
        .Patch(Solids::Front, 0, 0.08f, 0.34f, 0.34f, Red);
    s.Flag({1.2f, 0, -0.9f}, 1.5f, Red);
  }
  s.Round({-0.35f, 0, -0.95f}, 0.16f, 0.26f, Timber, 1, 6)
      .Block({-0.35f, 0.26f, -0.95f}, {0.5f, 0.16f, 0.2f}, Iron);
  // What every grade has must stand above this line; the stand with goods starts at grade 2.
  if (grade < 2) return;
  // What is for sale hangs beside the door.
  s.Block({0.95f, 0, -0.75f}, {0.08f, 0.75f, 0.08f}, Timber)
      .Block({0.45f, 0, -0.75f}, {0.08f, 0.75f, 0.08f}, Timber);
  s.Block({0.7f, 0.68f, -0.75f}, {0.7f, 0.08f, 0.08f}, Timber);
  // The pieces begin at 0.2 and are 0.48 long, so they end at 0.68, the underside of the rail.
  for (float x : {0.55f, 0.7f, 0.85f}) s.Block({x, 0.2f, -0.78f}, {0.07f, 0.48f, 0.04f}, White * 0.85f);
}

void AllianceHall(Solids& s, int grade, std::string_view) {
  float h = 0.9f + 0.1f * Of(grade);
  const float wide = grade == 1 ? 0.95f : 1.12f;
  s.Round({0, 0, 0}, 1.45f, 0.18f, Stone, 0.96f, 10);
  s.Round({0, 0.18f, 0}, wide, h, grade == 1 ? Plank : Cream, 1, 8);
  s.Round({0, 0.18f + h, 0}, wide + 0.14f, 0.14f, Timber, 1, 8);
  if (grade >= 3) {  // a gallery
    s.Round({0, 0.32f + h, 0}, 0.85f, 0.7f, Lamp, 1, 8);
    for (int i = 0; i < 8; ++i) {
      // One pillar every 45 degrees, close to the rim of the glowing room, so that light shows
      // between them.
      const float angle = static_cast<float>(i) / 8 * 2 * kPi;
      s.Block({std::sin(angle) * 0.84f, 0.32f + h, std::cos(angle) * 0.84f}, {0.18f, 0.7f, 0.18f}, Cream);
    }
    // The gallery becomes part of h, so roof and flag below need no case of their own for height.
    // This must follow the pillars, which still stand on the old top.
    h += 0.7f;
    s.Round({0, 0.32f + h, 0}, 1, 0.1f, Timber, 1, 8);
  }
  const float roof = 0.8f + 0.1f * Of(grade);
  s.Cone({0, 0.32f + h, 0}, grade >= 3 ? 1.12f : wide + 0.18f, roof, Plum);
  if (grade >= 4) {
    for (float x : {-1.05f, 1.05f})
      s.Tower({x, 0.1f, 0.55f}, 0.28f, 1.5f + 0.2f * Of(grade - 4), Cream, Plum);
  }
  s.Block({0, 0.18f, -1.05f}, {0.8f, 0.8f, 0.4f}, Plaster).Door(0, 0.45f, 0.6f, DarkWood);
  s.Gable({0, 0.98f, -1.05f}, {0.8f, 0.4f, 0.4f}, grade >= 5 ? Gold : Plum, Plaster, 0.1f);
  // The pole starts 0.12 below the tip of the roof, which is at 0.32 + h + roof, so it does not
  // hover.
  s.Flag({0, 0.2f + h + roof, 0}, 0.9f, Gold)
      .Flag({-1.1f, 0, -1.1f}, 1.4f, Plum)
      .Flag({0.95f, 0, -1.1f}, 1.4f, Plum);
}

void HornTower(Solids& s, int grade, std::string_view) {
  const float h = 1.2f + 0.25f * Of(grade);
  s.Round({}, 1.35f, 0.08f, Stone, 0.96f, 10);
  if (grade >= 3) s.Round({}, 0.95f, 0.55f, DarkStone, 0.85f, 8);
  s.Tower({0, 0, 0}, 0.55f, h, grade == 1 ? Plank : Cream, Teal);
  // One horn points along 45 degrees; from grade 4 four of them point along 45, 135, 225 and 315,
  // the diagonals between the front, back and sides.
  for (int i = 0; i < (grade >= 4 ? 4 : 1); ++i) {
    s.Push({0, h - 0.3f, 0}, 45 + 90 * static_cast<float>(i))
        .Bar({0, 0, -0.5f}, {0, 0.15f, -1.05f}, 0.09f, Gold, 2.4f)
        .Back();
  }
  if (grade >= 2) s.Flag({0, h + 1.2f, 0}, 0.7f, Red);
}

void WishingWell(Solids& s, int, std::string_view) {
  s.Round({0, 0, 0}, 1.15f, 0.14f, Stone, 0.96f, 10).Round({0, 0.14f, 0}, 0.62f, 0.42f, DarkStone, 1, 8);
  // The stone ring ends at 0.14 + 0.42 = 0.56, where this thin disc of water lies. It is 0.14
  // narrower than the ring, which leaves a rim to see.
  s.Round({0, 0.56f, 0}, 0.48f, 0.01f, Lake, 1, 8);
  // The posts reach up to 1.29 and the roof starts at 1.25, so they end inside it.
  s.Block({-0.58f, 0.14f, 0}, {0.12f, 1.15f, 0.12f}, Timber)
      .Block({0.58f, 0.14f, 0}, {0.12f, 1.15f, 0.12f}, Timber);
  s.Gable({0, 1.25f, 0}, {1.4f, 0.5f, 0.95f}, Teal, Plank);
  for (float x : {-0.8f, 0.15f, 0.85f}) s.Round({x, 0.14f, -0.72f}, 0.1f, 0.04f, Gold, 1, 6);
}

// x and z are the middle of the table; everything else is an offset from them, so a stall can be
// put anywhere.
void Stall(Solids& s, float x, float z, Color cloth) {
  s.Block({x, 0, z}, {0.9f, 0.4f, 0.5f}, Plank);
  s.Block({x - 0.4f, 0.4f, z}, {0.06f, 0.5f, 0.06f}, Timber)
      .Block({x + 0.4f, 0.4f, z}, {0.06f, 0.5f, 0.06f}, Timber);
  for (int i = 0; i < 4; ++i) {
    // Four strips of 0.26 side by side, at -0.39, -0.13, 0.13 and 0.39, make an awning 1.04 wide,
    // slightly wider than the table of 0.9.
    float at = x - 0.39f + 0.26f * static_cast<float>(i);
    s.Block({at, 0.88f, z}, {0.26f, 0.13f, 0.82f}, i % 2 ? White : cloth, 0.96f);
  }
  for (float goods : {-0.22f, 0.02f, 0.24f})
    s.Ball({x + goods, 0.46f, z - 0.1f}, {0.09f, 0.09f, 0.09f}, goods > 0 ? Gold : Red, 4);
}
void Market(Solids& s, int grade, std::string_view) {
  s.Ground({0, 0.012f, 0}, 2.9f, 2.9f, Sand);
  Stall(s, -0.75f, 0.85f, Red);
  if (grade >= 2) Stall(s, 0.75f, 0.85f, Teal);
  if (grade >= 3) Stall(s, 0.7f, -0.55f, Gold);
  s.Crates({-0.9f, 0, -0.7f}, 1.2f).Barrel({-0.2f, 0, -0.9f});
  if (grade >= 4) {  // the hall behind the stalls, with a clock
    s.House({0, 0, 1.1f}, {2.6f, 1.25f, 0.6f}, Brick, RoofOf(grade), 0.5f);
    // A little deeper than the hall, 0.66 against 0.6, so that the tower's front and back do not
    // fall into the same plane as the walls.
    s.Block({0, 0, 1.1f}, {0.6f, 2.2f, 0.66f}, Cream).Patch(Solids::AllSides, 0, 1.7f, 0.36f, 0.36f, White);
    s.Patch(Solids::AllSides, 0, 1.8f, 0.05f, 0.2f, Coal)
        .Hip({0, 2.2f, 1.1f}, {0.6f, 0.5f, 0.66f}, RoofOf(grade));
  }
  if (grade >= 5) s.Flag({-1.3f, 0, -1.25f}, 1.4f, Red).Flag({1.25f, 0, -1.25f}, 1.4f, Red);
}

void Hospital(Solids& s, int grade, std::string_view) {
  constexpr Color kRoof = Color::Rgb(0x6FBFA5);
  float h = 0.95f + 0.04f * Of(grade);
  const float wide = grade == 1 ? 1.7f : 2.1f;
  s.Ground({0, 0.012f, 0}, 2.9f, 2.9f, Sand);
  // Raised before anything is placed, so walls, roof and entrance all get the taller building. The
  // second row of windows then fits at 1.
  if (grade >= 3) h += 0.55f;  // another floor
  s.Block({0, 0, 0.35f}, {wide, h, 1.3f}, White);
  s.Windows(Solids::AllSides, 4, 0.38f, 0.2f, 0.32f, Glass);
  if (grade >= 3) s.Windows(Solids::AllSides, 4, 1, 0.2f, 0.32f, Lamp);
  s.Hip({0, h, 0.35f}, {wide, 0.65f, 1.3f}, kRoof, 0.55f);
  if (grade >= 4) {  // wings
    for (float x : {-1.15f, 1.15f}) {
      s.Block({x, 0, 0.1f}, {0.5f, 0.85f, 1.7f}, White).Windows(Solids::AllSides, 1, 0.3f, 0.2f, 0.3f, Lamp);
      s.Hip({x, 0.85f, 0.1f}, {0.5f, 0.4f, 1.7f}, kRoof, 0, 0.08f);
    }
  }
  s.Block({0, 0, -0.45f}, {0.9f, h + 0.3f, 0.5f}, White).Door(0, 0.5f, 0.55f, Teal);
  // The cross is two bars with width and height swapped. Both centres lie at h - 0.15: -0.22 +
  // 0.07 for the flat one and -0.36 + 0.21 for the upright one.
  s.Patch(Solids::Front, 0, h - 0.22f, 0.42f, 0.14f, Red)
      .Patch(Solids::Front, 0, h - 0.36f, 0.14f, 0.42f, Red);
  if (grade >= 5) {
    s.Block({0, h + 0.3f, -0.45f}, {0.5f, 0.45f, 0.4f}, Cream)
        .Patch(Solids::AllSides, 0, 0.1f, 0.22f, 0.24f, Lamp);
    // The turret lifts the small roof, which the line below places at h + 0.3. The cross is
    // already in place by then and stays where it was.
    h += 0.45f;
  }
  s.Hip({0, h + 0.3f, -0.45f}, {grade >= 5 ? 0.6f : 0.9f, 0.4f, 0.5f}, kRoof, 0.3f, 0.08f);
  if (grade >= 2) s.Flag({0.95f, 0, -1.1f}, 1.3f, White).Tree({-1.1f, 0, -1.05f}, 0.8f);
}

void Tavern(Solids& s, int grade, std::string_view) {
  float h = 1.1f + 0.05f * Of(grade);
  // A false front taller than the roof behind it, with a porch.
  s.House({0, 0, 0.45f}, {2.1f, h, 1.5f}, Plank, Brick, 0.5f);
  s.Chimney({0.7f, h, 0.8f}, 0.7f).Smoke({0.7f, h + 0.78f, 0.8f});
  // This slab is the last block for the next three statements: door, windows and the sign with its
  // cream strip belong to it and not to the house behind.
  s.Block({0, 0, -0.36f}, {2.3f, h + 0.75f, 0.14f}, Color::Rgb(0xD9A15C)).Door(0, 0.5f, 0.62f, DarkWood);
  s.Windows(Solids::Front, 3, h * 0.72f, 0.3f, 0.3f, Lamp)
      .Patch(Solids::Front, 0, h + 0.2f, 1.5f, 0.36f, Red);
  s.Patch(Solids::Front, 0, h + 0.32f, 1.1f, 0.1f, Cream);
  s.Block({0, 0, -0.75f}, {2.3f, 0.1f, 0.66f}, Timber);
  // Posts of 0.6 stand on the porch floor at 0.1 and carry its roof at 0.7.
  for (float x : {-1.05f, 1.05f}) s.Block({x, 0.1f, -1}, {0.08f, 0.6f, 0.08f}, Timber);
  s.Block({0, 0.7f, -0.75f}, {2.4f, 0.07f, 0.74f}, Brick).Barrel({-0.75f, 0.1f, -0.7f}, 0.9f);
}

void Board(Solids& s, int, std::string_view) {
  for (float x : {-0.6f, 0.6f}) s.Block({x, 0, 0}, {0.12f, 1.2f, 0.12f}, Timber);
  s.Block({0, 0.4f, 0}, {1.2f, 0.7f, 0.08f}, Plank);
  // The notices are measured from the middle and the lower edge of the board, and all fit within
  // its height of 0.7.
  s.Patch(Solids::Front, -0.3f, 0.15f, 0.34f, 0.42f, Cream)
      .Patch(Solids::Front, 0.14f, 0.1f, 0.26f, 0.34f, White);
  s.Patch(Solids::Front, 0.42f, 0.25f, 0.22f, 0.28f, Gold);
  s.Gable({0, 1.2f, 0}, {1.35f, 0.16f, 0.16f}, Tile, Plank, 0.06f);
}

void Statue(Solids& s, int grade, std::string_view) {
  Color metal = grade >= 3 ? Gold : Color::Rgb(0xC7894A);
  s.Plinth({0, 0, 0}, {1.8f, 0.3f, 1.8f}, Stone).Block({0, 0.3f, 0}, {0.85f, 0.6f, 0.85f}, Cream, 0.9f);
  s.Patch(Solids::Front, 0, 0.15f, 0.4f, 0.25f, metal);
  // The figure is stacked from 0.9, the top of the pedestal: legs to 1.4, trunk to 1.76, then a
  // head whose middle is at 1.92.
  s.Block({0, 0.9f, 0}, {0.4f, 0.5f, 0.28f}, metal, 0.8f).Block({0, 1.4f, 0}, {0.46f, 0.36f, 0.3f}, metal);
  s.Ball({0, 1.92f, 0}, {0.15f, 0.18f, 0.15f}, metal, 6).Round({0, 2, 0}, 0.26f, 0.05f, metal, 1, 7);
  // One raised arm; it ends at 2.25, above the hat.
  s.Block({0.32f, 1.5f, 0}, {0.12f, 0.75f, 0.12f}, metal);
}

void Shop(Solids& s, int grade, std::string_view) {
  float h = 0.95f + 0.05f * Of(grade);
  s.House({0, 0, 0.3f}, {2.2f, h, 1.5f}, Cream, Teal, 0.75f);
  // A thin slab in front of the house, which carries the door and the shop window.
  s.Block({0, 0, -0.47f}, {2.2f, h * 0.98f, 0.06f}, Cream).Door(-0.6f, 0.46f, 0.62f, Timber);
  s.Patch(Solids::Front, 0.4f, 0.22f, 0.95f, 0.42f, Lamp);
  for (int i = 0; i < 7; ++i) {
    // Seven strips of 0.33 from -0.99 to 0.99. The odd number makes both outer ones red.
    float x = -0.99f + 0.33f * static_cast<float>(i);
    s.Block({x, h * 0.74f, -0.72f}, {0.33f, 0.08f, 0.46f}, i % 2 ? White : Red);
  }
  s.Crates({0.5f, 0, -1}, 0.8f);
}

void Bank(Solids& s, int grade, std::string_view) {
  float h = 1.05f + 0.06f * Of(grade);
  s.Block({0, 0, 0.1f}, {2.5f, 0.16f, 2.3f}, DarkStone).Block({0, 0.16f, 0.35f}, {2.1f, h, 1.5f}, Stone);
  s.Windows(Solids::Left | Solids::Right, 2, h * 0.35f, 0.26f, 0.4f, Glass).Door(0, 0.6f, 0.75f, Gold);
  for (float x : {-0.92f, -0.45f, 0.45f, 0.92f}) s.Block({x, 0.16f, -0.72f}, {0.16f, h, 0.16f}, White);
  // Turned a quarter, so 2.05 is the depth and 2.2 the width of the roof, wide enough to cover the
  // walls of 2.1. The shift of 0.13 becomes one along the depth.
  s.Push({0, 0.16f + h, 0}, 90).Gable({-0.13f, 0, 0}, {2.05f, 0.62f, 2.2f}, Slate, White, 0.08f).Back();
  s.Round({0, 0.32f + h, -0.93f}, 0.17f, 0.1f, Gold, 1, 8);
}

void Cellar(Solids& s, int grade, std::string_view) {
  s.Ground({0, 0.012f, 0}, 2.9f, 2.9f, Grass * 0.96f);
  const float hill = 1.05f + 0.07f * Of(grade), h = 0.66f + 0.06f * Of(grade);
  // The mound narrows to 0.62 of its radius at the top. Tree and tower start at 0.45 and 0.4,
  // inside it, so their feet stay hidden.
  s.Round({0, 0, 0.2f}, hill, 0.5f + 0.06f * Of(grade), Grass, 0.62f, 9);
  s.Block({0, 0, -0.75f}, {0.95f, h, 0.6f}, grade == 1 ? Plank : Stone).Door(0, 0.6f, h * 0.75f, DarkWood);
  s.Barrel({0.75f, 0, -0.95f}).Tree({-0.5f, 0.45f, 0.4f}, 0.7f);
  if (grade >= 2) s.Crates({-0.95f, 0, -1}, 0.8f);
  if (grade >= 3) s.Battlements({0, h, -0.75f}, {0.95f, 0.16f, 0.6f}, Cream, 3);
  if (grade >= 4) s.Tower({0.45f, 0.4f, 0.35f}, 0.3f, 0.95f, Cream, RoofOf(grade));
  if (grade >= 5) s.Flag({0.45f, 1.95f, 0.35f}, 0.8f, Gold).Flag({-0.7f, 0, -1.2f}, 1.2f, Red);
}

void Lodge(Solids& s, int, std::string_view) {
  // Logs 0.21 high at steps of 0.22 leave a fine groove between them. Four steps make the 0.88 at
  // which the roof is set.
  for (int i = 0; i < 4; ++i)
    s.Block({0, 0.22f * static_cast<float>(i), 0.3f}, {2.1f, 0.21f, 1.5f}, i % 2 ? Timber : Plank);
  s.Push({0, 0.88f, 0.3f})
      .Gable({}, {2.1f, 0.9f, 1.5f}, DarkLeaf, Timber)
      .Back()
      .Chimney({0.6f, 1.1f, 0.55f}, 0.75f);
  s.Block({0, 0, -0.48f}, {0.6f, 0.72f, 0.08f}, DarkWood)
      .Pine({-1.15f, 0, -0.5f}, 1.2f)
      .Flag({1.1f, 0, -0.7f}, 1.3f, Gold);
}

void Mint(Solids& s, int grade, std::string_view) {
  Shop(s, grade, {});
  // Coins 0.065 thick at steps of 0.07, so each stays visible as one of a pile.
  for (int i = 0; i < 4; ++i) s.Round({-0.9f, 0.07f * static_cast<float>(i), -1}, 0.2f, 0.065f, Gold, 1, 7);
}

void Tabernacle(Solids& s, int grade, std::string_view) {
  float h = 1 + 0.06f * Of(grade);
  s.Block({0, 0, 0.3f}, {1.4f, h, 1.9f}, White)
      .Windows(Solids::Left | Solids::Right, 3, h * 0.35f, 0.2f, 0.45f, Glass);
  // The nave is longer than wide, so the roof is given as 1.9 by 1.4 and turned to lie on walls of
  // 1.4 by 1.9.
  s.Push({0, h, 0.3f}, 90).Gable({}, {1.9f, 0.8f, 1.4f}, Slate, White).Back();
  s.Block({0, 0, -0.85f}, {0.7f, h + 0.9f, 0.6f}, White).Door(0, 0.38f, 0.62f, Timber);
  s.Patch(Solids::AllSides, 0, h + 0.42f, 0.26f, 0.32f, Glass)
      .Hip({0, h + 0.9f, -0.85f}, {0.7f, 1, 0.6f}, Slate, 0, 0.08f);
}

void AllianceFort(Solids& s, int grade, std::string_view) {
  float h = 1.1f + 0.1f * Of(grade);
  s.Block({0, 0, 0}, {2.6f, h, 2.6f}, Stone, 0.9f)
      .Door(0, 0.6f, 0.75f, DarkWood)
      .Windows(Solids::AllSides, 3, h * 0.62f, 0.16f, 0.22f, Coal);
  // The walls lean in to 0.9 of their width, and 2.6 * 0.9 is the 2.34 used here. Change both
  // together.
  s.Battlements({0, h, 0}, {2.34f, 0.24f, 2.34f}, Stone, 4);
  s.Tower({0, h - 0.1f, 0}, 0.5f, 0.65f, Cream, Plum).Flag({0, h + 1.7f, 0}, 0.8f, Gold);
}

void AllianceFlag(Solids& s, int, std::string_view) {
  s.Round({0, 0, 0}, 0.55f, 0.24f, Stone, 0.8f, 8).Round({0, 0.24f, 0}, 0.3f, 0.3f, Cream, 0.8f, 8);
  s.Flag({0, 0.5f, 0}, 1.7f, Plum);
}

void CannonTower(Solids& s, int, std::string_view) {
  s.Round({0, 0, 0}, 1.2f, 2.2f, Stone, 0.8f, 9).Round({0, 2.2f, 0}, 1.15f, 0.35f, Cream, 1, 9);
  // Sets the frame on top of the tower, 2.2 + 0.35, and turns mount and barrel as one.
  s.Push({0, 2.55f, 0}, -40)
      .Block({0, 0, 0}, {0.5f, 0.3f, 0.6f}, Timber)
      .Block({0, 0.2f, -0.35f}, {0.32f, 0.32f, 1.3f}, Coal)
      .Back();
}

void Camp(Solids& s, int grade, std::string_view) {
  s.Round({0, 0, 0}, 1.3f, 0.015f, Soil, 1, 10);
  s.Tent({-0.55f, 0, 0.45f}, 1, Cloth)
      .Push({0.7f, 0, 0.2f}, -35)
      .Tent({}, 0.85f, grade >= 3 ? Red : Sand)
      .Back();
  // The flame starts at 0.09, just below the top of the stones at 0.095, so no gap shows.
  s.Round({0.05f, 0.015f, -0.6f}, 0.26f, 0.08f, DarkStone, 1, 6)
      .Cone({0.05f, 0.09f, -0.6f}, 0.16f, 0.34f, Color::Rgb(0xFF9A3D), 5);
  s.Flag({-1, 0, -0.4f}, 1.3f, Red);
}

// Of soldiers who stay for a while.
void Bivouac(Solids& s, int, std::string_view) {
  s.Round({}, 0.95f, 0.015f, Soil, 1, 10);
  s.Tent({-0.2f, 0, 0.2f}, 1, Cloth);
  s.Round({0.5f, 0.015f, -0.45f}, 0.17f, 0.06f, DarkStone, 1, 6)
      .Cone({0.5f, 0.07f, -0.45f}, 0.11f, 0.26f, Color::Rgb(0xFF9A3D), 5);
  s.Flag({-0.75f, 0, -0.2f}, 1.1f, Slate);
}

constexpr Models::Kind B = Models::Kind::Building;
// Several names lead to one builder, so a change to Infantry also shows on "mob" and "barrack".
// Rows that share a builder here also share their size.
constexpr Models::Family kTown[] = {
    {"gate", B, {4, 2}, Gate},          {"wall", B, {4, 2}, Gate},
    {"watch", B, {2, 2}, WatchTower},   {"tower", B, {2, 2}, WatchTower, true},
    {"infantry", B, {4, 4}, Infantry},  {"mob", B, {4, 4}, Infantry},
    {"barrack", B, {4, 4}, Infantry},   {"rider", B, {4, 4}, Riders},
    {"cavalry", B, {4, 4}, Riders},     {"stable", B, {4, 4}, Riders},
    {"rifle", B, {4, 4}, Riflemen},     {"rifleman", B, {4, 4}, Riflemen},
    {"archer", B, {4, 4}, Riflemen},    {"gunner", B, {4, 4}, Gunners},
    {"siege", B, {4, 4}, Gunners},      {"warehouse", B, {3, 3}, Warehouse},
    {"depot", B, {3, 3}, Warehouse},    {"institute", B, {4, 4}, Institute},
    {"research", B, {4, 4}, Institute}, {"science", B, {4, 4}, Institute},
    {"academy", B, {4, 4}, Institute},  {"blacksmith", B, {3, 3}, Blacksmith},
    {"forge", B, {3, 3}, Blacksmith},   {"alliance", B, {4, 4}, AllianceHall, true},
    {"horn", B, {3, 3}, HornTower},     {"well", B, {2, 2}, WishingWell},
    {"market", B, {3, 3}, Market},      {"mint", B, {3, 3}, Mint},
    {"hospital", B, {3, 3}, Hospital},  {"tabernacle", B, {3, 3}, Tabernacle},
    {"church", B, {3, 3}, Tabernacle},  {"drunkery", B, {4, 4}, Tavern},
    {"saloon", B, {4, 4}, Tavern},      {"tavern", B, {4, 4}, Tavern},
    {"notice", B, {2, 1}, Board},       {"bulletin", B, {2, 1}, Board},
    {"board", B, {2, 1}, Board, true},  {"ranking", B, {2, 2}, Statue},
    {"statue", B, {2, 2}, Statue},      {"store", B, {3, 3}, Shop},
    {"shop", B, {3, 3}, Shop},          {"auction", B, {3, 3}, Shop},
    {"rangerlodge", B, {3, 3}, Lodge},  {"shelter", B, {3, 3}, Cellar},
    {"hide", B, {3, 3}, Cellar},        {"bank", B, {3, 3}, Bank},
    {"fort", B, {3, 3}, AllianceFort},  {"flag", B, {1, 1}, AllianceFlag, true},
    {"cannon", B, {3, 3}, CannonTower}, {"camp", B, {3, 3}, Camp, true},
    {"banditden", B, {3, 3}, Camp},     {"tent", B, {2, 2}, Bivouac},
};
// Runs during static initialisation, so a new building only needs its function and a row in the
// table.
const bool kIsAdded = Models::Add(kTown);

}  // namespace
