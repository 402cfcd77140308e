// What grows, lies and runs on the ground: trees, rocks, roads, lakes, ruins, and the ground itself.
#include "engine/models/Models.h"

using namespace paint;

namespace {

float Of(int grade) {
  return static_cast<float>(grade);
}

// An odd grade gives a leafy tree, an even one, 0 included, a pine.
void OneTree(Solids& s, int grade, std::string_view) {
  if (grade % 2) {
    s.Tree({}, 1.5f);
  } else {
    s.Pine({}, 1.7f);
  }
}
void OnePine(Solids& s, int, std::string_view) {
  s.Pine({}, 1.8f);
}
void Bush(Solids& s, int, std::string_view) {
  s.Ball({-0.15f, 0.16f, 0}, {0.28f, 0.24f, 0.26f}, Leaf, 6)
      .Ball({0.18f, 0.12f, -0.08f}, {0.2f, 0.18f, 0.2f}, Leaf * 1.1f, 6);
}
void Forest(Solids& s, int grade, std::string_view) {
  for (int i = 0; i < 5 + grade; ++i) {
    float angle = static_cast<float>(i) * 2.4f, far = 0.42f * std::sqrt(static_cast<float>(i));
    Vector3 foot(std::cos(angle) * far, 0, std::sin(angle) * far);
    if (s.Chance() < 0.6f) {
      s.Pine(foot, s.Between(1.2f, 1.8f));
    } else {
      s.Tree(foot, s.Between(1.2f, 1.6f));
    }
  }
}
void Stump(Solids& s, int, std::string_view) {
  s.Round({}, 0.3f, 0.3f, Timber, 0.85f, 7).Round({0, 0.3f, 0}, 0.2f, 0.01f, Sand, 1, 7);
}
// Only the first rock grows with the grade, from 0.8 at grade 0 to 1.2 at grade 5.
void Rocks(Solids& s, int grade, std::string_view) {
  s.Rock({-0.1f, 0, 0.1f}, 0.8f + 0.08f * Of(grade), Stone).Rock({0.42f, 0, -0.3f}, 0.45f, DarkStone);
}
void Mountain(Solids& s, int grade, std::string_view) {
  // All the steps are shares of this size, so they stay joined at any grade. At grade 3 it is 2.5:
  // the foot ends at 1.5, the rock starts a little lower at 1.475 and ends at 2.625, and the snow
  // starts at 2.6. These small overlaps keep gaps from showing.
  float size = 1.6f + 0.3f * Of(grade);
  Color rock = Color::Rgb(0xA79A8C);
  s.Round({}, size, size * 0.6f, Lerp(Grass, rock, 0.45f), 0.62f, 8);
  s.Round({0, size * 0.59f, 0}, size * 0.63f, size * 0.46f, rock, 0.5f, 8);
  s.Cone({0, size * 1.04f, 0}, size * 0.325f, size * 0.35f, White, 8);
  s.Round({size * 0.75f, 0, -size * 0.35f}, size * 0.5f, size * 0.4f, Lerp(Grass, rock, 0.3f), 0.5f, 6);
  // The places of the pines move out with the size, their heights don't, so a higher mountain also
  // looks higher beside them.
  s.Pine({-size * 0.75f, 0, -size * 0.7f}, 1).Pine({-size * 0.4f, 0, -size * 0.95f}, 0.8f);
}
void Hill(Solids& s, int, std::string_view) {
  // The lower step narrows to 1.4 * 0.6 = 0.84, which is the radius the upper one begins with. The
  // tree's foot is at 0.6, sunk a little into a top at 0.65.
  s.Round({}, 1.4f, 0.45f, Grass * 0.97f, 0.6f, 9)
      .Round({0, 0.45f, 0}, 0.84f, 0.2f, Grass * 1.04f, 0.5f, 9)
      .Tree({0.2f, 0.6f, 0}, 0.9f);
}
void Lake(Solids& s, int grade, std::string_view) {
  // Rock and bush are placed by this size too, at about 1.03 and 1.04 times it from the middle, so
  // they stay on the shore at any grade.
  float size = 1.1f + 0.25f * Of(grade);
  s.Water({}, size, 12)
      .Rock({size * 0.9f, 0, size * 0.5f}, 0.5f, Stone)
      .Ball({-size, 0.12f, -size * 0.3f}, {0.2f, 0.2f, 0.2f}, Leaf, 5);
}
void Ruin(Solids& s, int, std::string_view) {
  // Raised by 0.012, so that it doesn't share a height with the ground beneath and flicker.
  s.Ground({0, 0.012f, 0}, 2.6f, 2.6f, Color::Rgb(0xB8A58A));
  s.Block({-0.9f, 0, 0.8f}, {0.9f, 0.95f, 0.28f}, Stone).Block({-1.2f, 0, 0.1f}, {0.28f, 0.6f, 1.1f}, Stone);
  // The Push at the end opens a frame turned by 25 degrees in which the next line lays the beams.
  // The Back there closes it, so the rocks are placed straight again.
  s.Block({0.75f, 0, 0.9f}, {0.7f, 0.4f, 0.28f}, DarkStone).Push({0.35f, 0, -0.3f}, 25);
  s.Block({}, {1.3f, 0.13f, 0.15f}, DarkWood).Block({0.2f, 0.13f, 0.3f}, {0.9f, 0.1f, 0.13f}, Timber).Back();
  s.Rock({-0.4f, 0, -0.8f}, 0.42f, DarkStone)
      .Rock({0.95f, 0, -0.7f}, 0.34f, Stone)
      .Ball({0.9f, 0.1f, 0.2f}, {0.22f, 0.18f, 0.2f}, Leaf, 5);
}
// The remainder by 3 picks the kind: grade 3 a ruin, 4 rocks, 5 a log with a bush. The grade
// itself is handed on, so the rocks of grade 4 have a size of 0.8 + 0.32 = 1.12.
void Obstacle(Solids& s, int grade, std::string_view) {
  if (grade % 3 == 0) return Ruin(s, grade, {});
  if (grade % 3 == 1) return Rocks(s, grade, {});
  s.Push({}, 20)
      .Block({}, {1.5f, 0.26f, 0.28f}, Timber)
      .Patch(Solids::Left | Solids::Right, 0, 0.03f, 0.2f, 0.2f, Sand)
      .Back();
  // Bush reads neither grade nor name, so the 1 changes nothing.
  Bush(s.At({0.5f, 0, -0.3f}), 1, {});
}

void Cactus(Solids& s, int, std::string_view) {
  Color green = Color::Rgb(0x5E9C56);
  s.Round({}, 0.13f, 0.95f, green, 0.85f, 6).Dome({0, 0.95f, 0}, 0.11f, green, 1, 6);
  // Each arm is a level piece that starts inside the trunk and an upright one that starts inside
  // the level piece: here the first reaches up to 0.52, and the second begins at 0.5.
  s.Block({0.22f, 0.4f, 0}, {0.26f, 0.12f, 0.12f}, green)
      .Block({0.3f, 0.5f, 0}, {0.13f, 0.32f, 0.13f}, green);
  s.Block({-0.2f, 0.28f, 0}, {0.22f, 0.11f, 0.11f}, green)
      .Block({-0.27f, 0.36f, 0}, {0.12f, 0.26f, 0.12f}, green);
}
void Barrels(Solids& s, int, std::string_view) {
  s.Barrel({-0.2f, 0, 0.1f}, 1.2f).Barrel({0.2f, 0, 0.15f}, 1.2f).Barrel({0, 0, -0.22f}, 1.2f);
}
void Bones(Solids& s, int, std::string_view) {
  // A patch goes onto the block built last, so both dark ones have to come before the ribs below.
  s.Block({0, 0, -0.2f}, {0.34f, 0.2f, 0.3f}, Cream, 0.8f)
      .Patch(Solids::Front, -0.08f, 0.07f, 0.07f, 0.07f, Coal);
  s.Patch(Solids::Front, 0.08f, 0.07f, 0.07f, 0.07f, Coal)
      .Cone({-0.22f, 0.12f, -0.2f}, 0.06f, 0.28f, Cream, 5)
      .Cone({0.22f, 0.12f, -0.2f}, 0.06f, 0.28f, Cream, 5);
  for (int i = 0; i < 3; ++i)
    s.Block({0, 0, 0.08f + 0.15f * static_cast<float>(i)}, {0.42f, 0.12f, 0.05f}, Cream, 0.7f);
}
void Boulder(Solids& s, int, std::string_view) {
  s.Rock({}, 1.6f, Stone).Rock({0.65f, 0, -0.6f}, 0.5f, DarkStone);
}

// A wagon, its cloth and its goods: what trade and travel look like.
void Wagon(Solids& s, int, std::string_view) {
  for (float x : {-0.45f, 0.45f}) {
    // The wheels stand just clear of the body: their inner faces are at 0.38 - 0.035 = 0.345, its
    // sides at 0.34.
    for (float z : {-0.38f, 0.38f}) s.Block({x, 0.02f, z}, {0.34f, 0.34f, 0.07f}, DarkWood);
  }
  s.Block({0, 0.22f, 0}, {1.5f, 0.26f, 0.68f}, Plank).Block({0, 0.48f, 0}, {1.3f, 0.5f, 0.66f}, Cloth, 0.8f);
}
void Chest(Solids& s, int grade, std::string_view) {
  // From grade 3 on, box and lid are both red. The lid starts at 0.42, where the box ends.
  s.Block({}, {0.9f, 0.42f, 0.6f}, grade >= 3 ? Red : Plank)
      .Beams(Gold, 0.07f)
      .Patch(Solids::Front, 0, 0.22f, 0.16f, 0.18f, Gold);
  s.Block({0, 0.42f, 0}, {0.9f, 0.24f, 0.6f}, grade >= 3 ? Red : Timber, 0.78f)
      .Patch(Solids::Front, 0, 0, 0.16f, 0.12f, Gold);
}
void Bridge(Solids& s, int, std::string_view) {
  // The deck ends at 0.12 + 0.12 = 0.24, which is where the fences stand.
  s.Block({0, 0.12f, 0}, {3, 0.12f, 1.1f}, Plank)
      .Fence({-1.5f, 0.24f, -0.5f}, {1.5f, 0.24f, -0.5f}, Timber)
      .Fence({-1.5f, 0.24f, 0.5f}, {1.5f, 0.24f, 0.5f}, Timber);
}

// Which sides a road piece runs to, by the end of its name.
struct RoadShape {
  std::string_view ending;
  bool toNearZ, toFarZ, toFarX, toNearX;
};
// "_4" has to stay last, because "_1_4", "_2_4" and "_3_4" end with it too. The first match wins,
// so with "_4" at the top all of these would become crossroads.
constexpr RoadShape kRoads[] = {
    {"_1_1", true, false, false, false}, {"_1_3", false, true, false, false},
    {"_1_4", false, false, true, false}, {"_1_2", false, false, false, true},
    {"_2_1", false, true, true, false},  {"_2_2", true, false, true, false},
    {"_2_3", true, false, false, true},  {"_2_4", false, true, false, true},
    {"_2_5", false, false, true, true},  {"_2_6", true, true, false, false},
    {"_3_1", false, true, true, true},   {"_3_2", true, true, true, false},
    {"_3_3", true, false, true, true},   {"_3_4", true, true, false, true},
    {"_4", true, true, true, true},
};
void Road(Solids& s, int, std::string_view name) {
  // Without a known ending, all four sides stay false and only the square in the middle is laid.
  RoadShape shape{};
  for (const RoadShape& known : kRoads) {
    // A filled ending means that a row has already matched, and the later ones are passed over.
    if (!shape.ending.empty() || !name.ends_with(known.ending)) continue;
    shape = known;
  }
  bool isPaved = name.find("paved") != name.npos;
  Color edge = isPaved ? DarkStone : Color::Rgb(0xB7A27D), path = isPaved ? Stone : Color::Rgb(0xDCC79C);
  auto lay = [&](float height, float width, Color color) {
    // What is left between the square and the border of the cell, and the middle of that strip.
    // For a width of 0.68 the reach is 0.16 and the middle 0.42, so an arm runs from 0.34 to 0.5
    // and meets the road of the next cell.
    float reach = (1 - width) / 2, middle = width / 2 + reach / 2;
    s.Ground({0, height, 0}, width, width, color);
    if (shape.toNearZ) s.Ground({0, height, -middle}, width, reach, color);
    if (shape.toFarZ) s.Ground({0, height, middle}, width, reach, color);
    if (shape.toFarX) s.Ground({middle, height, 0}, reach, width, color);
    if (shape.toNearX) s.Ground({-middle, height, 0}, reach, width, color);
  };
  // The wider layer lies below and shows as a border 0.09 wide on each side of the path. The
  // heights have to differ, or the two would flicker.
  lay(0.01f, 0.86f, edge);
  lay(0.02f, 0.68f, path);
  for (int i = 0; i < 3; ++i) {
    // At most 0.22 from the middle and 0.065 to its own side makes 0.285, so no mark leaves the
    // path, which ends at 0.34.
    s.Ground({s.Between(-0.22f, 0.22f), 0.03f, s.Between(-0.22f, 0.22f)}, 0.13f, 0.09f, edge);
  }
}

// Wider than the city, since the camera sees beyond its walls.
void CityGround(Solids& s, int, std::string_view) {
  s.Meadow({}, 170, 170, 48, Color::Rgb(0xA9CB6C), Color::Rgb(0x97BD60));
}
// One block of the world map.
void WorldGround(Solids& s, int, std::string_view) {
  s.Meadow({}, 240, 240, 40, Color::Rgb(0xB3CF74), Color::Rgb(0x9CC065));
}
void BlackGround(Solids& s, int, std::string_view) {
  s.Meadow({}, 240, 240, 40, Color::Rgb(0x8E8478), Color::Rgb(0x7A7068));
}
void Sea(Solids& s, int, std::string_view) {
  s.Meadow({}, 240, 240, 30, Color::Rgb(0x63BAD8), Color::Rgb(0x55AFD0));
}
void Desert(Solids& s, int, std::string_view) {
  s.Meadow({}, 240, 240, 40, Color::Rgb(0xEAD5A0), Color::Rgb(0xDDC389));
}
// Marks of placement: a frame or a plain tile of one cell, to be scaled and tinted.
void Cell(Solids& s, int, std::string_view) {
  s.Ground({}, 1, 1, White.WithAlpha(0.45f));
}
void Frame(Solids& s, int, std::string_view) {
  // The strips across are 1 - 2 * 0.04 = 0.92 long and fit between the others, so nothing overlaps
  // in the corners.
  for (float side : {-0.48f, 0.48f})
    s.Ground({side, 0, 0}, 0.04f, 1, White).Ground({0, 0, side}, 0.92f, 0.04f, White);
}

constexpr Models::Kind B = Models::Kind::Building, L = Models::Kind::Land, F = Models::Kind::Flat,
                       G = Models::Kind::Ground;
// Several names may share a builder, and the pair of numbers belongs to the name, not to the
// model: Ruin is entered with 3 by 3 and once with 4 by 4, yet builds the same size each time.
constexpr Models::Family kLand[] = {
    {"tree", L, {1, 1}, OneTree},
    {"pine", L, {1, 1}, OnePine},
    {"bush", L, {1, 1}, Bush},
    {"grass", L, {1, 1}, Bush, true},
    {"forest", L, {3, 3}, Forest},
    {"stump", L, {1, 1}, Stump},
    {"rock", L, {1, 1}, Rocks},
    {"boulder", L, {2, 2}, Boulder},
    {"cactus", L, {1, 1}, Cactus},
    {"barrels", L, {1, 1}, Barrels},
    {"bones", L, {1, 1}, Bones},
    {"mountain", L, {4, 4}, Mountain},
    {"hill", L, {3, 3}, Hill},
    {"lake", L, {3, 3}, Lake},
    {"pond", L, {3, 3}, Lake},
    {"water", L, {3, 3}, Lake, true},
    {"ruin", L, {3, 3}, Ruin},
    {"feixu", L, {3, 3}, Ruin},
    {"hospitalruin", B, {3, 3}, Ruin},
    {"sawmillruin", B, {3, 3}, Ruin},
    {"instituteruin", B, {4, 4}, Ruin},
    {"zhangai", L, {2, 2}, Obstacle},
    {"obstacle", L, {2, 2}, Obstacle},
    {"wagon", L, {2, 1}, Wagon},
    {"carriage", L, {2, 1}, Wagon},
    {"chest", L, {1, 1}, Chest},
    {"treasure", L, {1, 1}, Chest},
    {"bridge", L, {3, 1}, Bridge},
    {"road", F, {1, 1}, Road},
    {"cell", F, {1, 1}, Cell},
    {"frame", F, {1, 1}, Frame},
    {"cityground", G, {60, 60}, CityGround},
    {"ground", G, {240, 240}, WorldGround},
    {"blackground", G, {240, 240}, BlackGround},
    {"sea", G, {240, 240}, Sea, true},
    {"desert", G, {240, 240}, Desert},
};
// Registers the table when the program's globals are set up; the value itself isn't read here.
const bool kIsAdded = Models::Add(kLand);

}  // namespace
