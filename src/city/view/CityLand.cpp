/*
 * Builds the scenery around the buildable cells from a fixed table of parts and two winding lines,
 * the river and the road. Each part is a function that draws into a Solids; MeshOf turns it into a
 * mesh once and shares that mesh between all cities. A worker task asks for the meshes ahead of
 * time, and OnCreate asks for the same ones, hangs each on a child object and then lays the ways
 * over the ground. Flat things rely on their sorting order and solid ones use order 0.
 */
#include "city/view/CityLand.h"

#include <array>
#include <mutex>

#include "engine/drawing/MeshRenderer.h"
#include "engine/drawing/SceneRenderers.h"
#include "engine/files/FileWorker.h"
#include "engine/models/Solids.h"
#include "engine/scene/SpareTime.h"

REGISTER_COMPONENT(CityLand)

using namespace paint;

namespace {

// The grid runs from 1 to 61; the wall stands far enough outside to hide none of it.
constexpr float kLow = -1.4f, kHigh = 63.4f, kMiddle = 31;
// The gate stands back from the wall, in cells 29 to 32 of the first rows.
constexpr float kGateLeft = 29.2f, kGateRight = 32.8f, kGateBack = 3;
// Later numbers are drawn over earlier ones. Country and lawn can share -110 only because the
// country has a hole where the lawn lies. The seven ways add 0 to 6 to their base and so take -108
// to -102, still below the ground marks that CityMarkers draws at -76.
constexpr int kGroundOrder = -110, kFlowerOrder = -109, kWayOrder = -108;

constexpr Color kLawn = Color::Rgb(0xA6BF68), kLawnShade = Color::Rgb(0x93AF5B),
                kField = Color::Rgb(0x93B05B), kFieldShade = Color::Rgb(0x7D9C4E),
                kPath = Color::Rgb(0xD9C596), kPathEdge = Color::Rgb(0xC2BF78),
                kMasonry = Color::Rgb(0xD3C7AF);

// Places as the camera sees them: to the right, and away from it.
Vector3 Seen(float right, float away) {
  // Half the root of 2 turns the axes by 45 degrees without changing lengths. Seen(0, 100) gives
  // about (70.7, 0, 70.7), and Seen(-46, 68) about (15.6, 0, 80.6). Distances count from the
  // origin of the map, not from kMiddle.
  constexpr float kHalfRoot = 0.70710678f;
  return {(away + right) * kHalfRoot, 0, (away - right) * kHalfRoot};
}

// All that is flat lies at height 0 and is drawn in the order of its sorting, which costs less than hiding it
// by depth.
constexpr float kWidth = kHigh - kLow;
// The country is 64.8 * 48 / 16 = 194.4 wide, so one of its cells measures 4.05 and 16 of them
// span the lawn exactly. Keep the difference of the two numbers even, or the lawn's edge falls
// inside cells and the hole no longer fits.
constexpr int kLawnCells = 16, kLandCells = 48;

void Lawn(Solids& s) {
  s.Meadow({kMiddle, 0, kMiddle}, kWidth, kWidth, 26, kLawn, kLawnShade);
}

void Country(Solids& s) {
  constexpr float kLand = kWidth * kLandCells / kLawnCells;
  s.Meadow({kMiddle, 0, kMiddle}, kLand, kLand, kLandCells, kField, kFieldShade);
}
// Below the lawn nothing has to be drawn.
void CutOutLawn(Mesh& mesh) {
  std::vector<int> kept;
  for (size_t i = 0; i < mesh.triangles.size(); i += 3) {
    Vector3 middle;
    // A triangle is judged by its middle, since corners on the lawn's edge belong to triangles on
    // both sides of it.
    for (size_t j = i; j < i + 3; ++j) middle += mesh.vertices[mesh.triangles[j]] / 3;
    bool isBelowLawn = std::max(std::abs(middle.x - kMiddle), std::abs(middle.z - kMiddle)) < kWidth / 2;
    if (!isBelowLawn) kept.insert(kept.end(), &mesh.triangles[i], &mesh.triangles[i] + 3);
  }
  // Only the triangle list shrinks. The vertices stay, so the indices that were kept remain valid.
  mesh.triangles = std::move(kept);
  mesh.ShapeChanged();
}

// What makes a lawn alive, flat enough to vanish below any building.
void Flowers(Solids& s) {
  constexpr Color kBlooms[] = {White, Color::Rgb(0xFFE27A), Color::Rgb(0xF7A8A0)};
  for (int i = 0; i < 260; ++i) {
    Vector3 place(s.Between(1, 61), 0, s.Between(1, 61));
    // Two places of three get a tuft of three blades, the third gets four blooms of one colour. i
    // / 3 counts the flower places, so i = 0, 3, 6 take white, yellow and pink in turn; i % 3
    // alone would be 0 for all of them.
    if (i % 3) {
      const Color blade = Lerp(Leaf, kLawn, 0.4f) * s.Between(1.25f, 1.45f);
      for (float aside : {-0.13f, 0.0f, 0.14f}) {
        s.Cone(place + Vector3(aside, 0, -aside), 0.07f, s.Between(0.22f, 0.42f), blade, 3);
      }
      continue;
    }
    Color bloom = kBlooms[i / 3 % 3];
    for (int j = 0; j < 4; ++j) {
      s.Ground(place + Vector3(s.Between(-0.4f, 0.4f), 0, s.Between(-0.4f, 0.4f)), 0.11f, 0.11f, bloom);
    }
  }
}

// What winds through the land: the river, and the road from the castle over the bridge.
const std::vector<Vector3>& River() {
  static const std::vector<Vector3> points = {{-50, 0, -32}, {-30, 0, -22}, {-12, 0, -15},   {2, 0, -11.5f},
                                              {16, 0, -10},  {31, 0, -11},  {42, 0, -10.5f}, {54, 0, -7},
                                              {66, 0, -1},   {78, 0, 3},    {100, 0, 5}};
  return points;
}
// It passes the gate at x = 31, where its 2.2 fit between 29.2 and 32.8, and ends at z = 27.
// CityPaths marks cells 30 and 31 up to row 26 as road for the same stretch, so the two have to
// change together.
const std::vector<Vector3>& Road() {
  static const std::vector<Vector3> points = {{31, 0, -60}, {31, 0, -14}, {31, 0, 5},     {30.6f, 0, 9},
                                              {30, 0, 13},  {30, 0, 17},  {30.5f, 0, 21}, {31, 0, 27}};
  return points;
}

// Short strokes of light that run with the water.
const std::shared_ptr<Texture>& Glints() {
  static const auto picture = [] {
    constexpr int kWide = 64, kLong = 192, kStrokes = 34;
    std::vector<uint32_t> pixels(kWide * kLong, 0x00FFFFFF);
    // Serves only as a source of random numbers; the fixed seed gives the same strokes each time.
    Solids chance(9);
    for (int i = 0; i < kStrokes; ++i) {
      // Three pixels of margin keep x - 1 and x + 1 inside the row; otherwise a stroke would spill
      // into the neighbouring one.
      const int x = static_cast<int>(chance.Between(3, kWide - 3)),
                from = static_cast<int>(chance.Between(0, kLong));
      const int length = static_cast<int>(chance.Between(7, 22));
      for (int step = 0; step < length; ++step) {
        // Fades in and out along the stroke: with length 10 the first step has 0.16 of the light
        // and the fifth 0.99.
        const float bright = std::sin(kPi * (static_cast<float>(step) + 0.5f) / static_cast<float>(length));
        for (int side = -1; side <= 1; ++side) {
          const auto alpha = static_cast<uint32_t>(bright * (side == 0 ? 230 : 90));
          // Strokes that run over the end go on at the start, so the picture repeats along the
          // river without a seam.
          uint32_t& pixel = pixels[static_cast<size_t>((from + step) % kLong * kWide + x + side)];
          // All pixels have the same white below the alpha, so the greater number is the more
          // opaque one and crossing strokes keep the brighter value.
          pixel = std::max(pixel, alpha << 24 | 0xFFFFFF);
        }
      }
    }
    return Texture::FromPixels(kWide, kLong, pixels.data());
  }();
  return picture;
}

// A side of the wall, from its left end as seen from outside.
void Wall(Solids& s, Vector3 from, Vector3 to) {
  Vector3 way = to - from;
  float length = way.Length();
  constexpr float kHeight = 1.15f;
  // Turns the local x axis along the wall, which leaves the outside at negative z, where the
  // battlements stand. A wall that runs towards negative z gets 90 degrees. Swapping the ends
  // would put them on the inside.
  s.Push(from, std::atan2(-way.z, way.x) / kDegree);
  s.Block({length / 2, 0, 0}, {length, kHeight, 0.8f}, kMasonry);
  // One battlement for each 1.1 of length, rounded down and then spread evenly: 64.8 gives 58 of
  // them, 1.12 apart. At least one is kept, so a short wall never divides by zero.
  int count = std::max(1, static_cast<int>(length / 1.1f));
  for (int i = 0; i < count; ++i) {
    float x = length * (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
    s.Block({x, kHeight, -0.3f}, {0.55f, 0.26f, 0.2f}, Cream);
  }
  s.Back();
}

void Towers(Solids& s, Vector3 from, Vector3 to, int count) {
  for (int i = 0; i < count; ++i) {
    // Dividing by count leaves out the far end, because another side puts its tower there. The
    // four sides together set exactly one on each corner; changing the direction of one would
    // double a corner and leave another bare.
    s.Tower(Lerp(from, to, static_cast<float>(i) / static_cast<float>(count)), 0.85f, 1.9f, Cream, Slate);
  }
}

void Forest(Solids& s, Vector3 middle, float reach, int count) {
  for (int i = 0; i < count; ++i) {
    // The root spreads the trees evenly over the disc. Without it half of them would crowd into
    // the inner half of the radius, which is only a quarter of the area.
    float angle = s.Between(0, 2 * kPi), far = reach * std::sqrt(s.Chance());
    Vector3 foot = middle + Vector3(std::cos(angle) * far, 0, std::sin(angle) * far);
    s.Cone(foot + Vector3(0.6f, 0, -0.1f), 0.95f, 0.03f, kField * 0.74f, 6);  // its shadow
    if (s.Chance() < 0.6f) {
      s.Pine(foot, s.Between(2, 3.4f));
    } else {
      s.Tree(foot, s.Between(2, 3));
    }
  }
}

// A peak with a snowy tip, its ridges running down to lower ones around it.
void Mountain(Solids& s, Vector3 foot, float size) {
  constexpr Color kRock = Color::Rgb(0xA9A095);
  constexpr int kRidges = 6;
  s.Push(foot, s.Between(0, 60));
  // The body narrows to 0.78 * 0.36 = 0.28 of the size at its top, just the radius of the snowy
  // cone that sits on it, so no step shows between them.
  s.Round({}, size * 0.78f, size * 0.72f, kRock, 0.36f, 7);
  s.Cone({0, size * 0.72f, 0}, size * 0.28f, size * 0.36f, White, 7);
  for (int i = 0; i < kRidges; ++i) {
    const float angle = (360.0f / kRidges * static_cast<float>(i) + s.Between(-14, 14)) * kDegree;
    const Vector3 way(std::cos(angle), 0, std::sin(angle));
    const float high = size * s.Between(0.42f, 0.72f), wide = size * s.Between(0.34f, 0.46f);
    s.Push(way * (size * s.Between(0.5f, 0.64f)), s.Between(0, 60));
    s.Round({}, wide, high * 0.5f, Lerp(kField, kRock, s.Between(0.5f, 0.8f)), 0.6f, 6);
    // Back ends the ridge's own frame here, so the snow and the pine below are placed in the
    // mountain's again.
    s.Cone({0, high * 0.5f, 0}, wide * 0.6f, high * 0.5f, kRock * s.Between(0.94f, 1.06f), 6).Back();
    // The snow reaches down between them.
    s.Cone(way * (size * 0.17f) + Vector3(0, size * s.Between(0.5f, 0.62f), 0), size * 0.17f, size * 0.34f,
           White, 5);
    s.Pine(way * (size * 1.05f), s.Between(2, 3.2f));
  }
  s.Back();
}

void Fields(Solids& s, Vector3 middle, float degrees) {
  s.Push(middle, degrees);
  s.Rows({-3.4f, 0, 0}, 6, 7, 9, Soil, Color::Rgb(0xE2C656), 0.3f);
  s.Rows({3.4f, 0, 0}, 6, 7, 9, Soil, Leaf, 0.24f);
  s.Fence({-6.8f, 0, -4}, {6.8f, 0, -4}, Plank).Fence({-6.8f, 0, 4}, {6.8f, 0, 4}, Plank).Back();
}

struct Part {
  const char* name;
  int order;
  void (*draw)(Solids&);
};
// The place in this table is also the seed of a part, so inserting or moving a row changes the
// random shapes of those after it.
constexpr Part kParts[] = {
    {"country", kGroundOrder, Country},
    {"lawn", kGroundOrder, Lawn},
    {"flowers", kFlowerOrder, Flowers},
    {"bridge", 0,
     [](Solids& s) {
       // Spans the river, whose shore is 7.4 wide, at its point (31, 0, -11), and is wider than
       // the road's 2.2 that leads over it.
       s.Block({31, 0.1f, -11}, {2.6f, 0.25f, 7.6f}, Plank);
       s.Fence({29.8f, 0.35f, -14.8f}, {29.8f, 0.35f, -7.2f}, Timber);
       s.Fence({32.2f, 0.35f, -14.8f}, {32.2f, 0.35f, -7.2f}, Timber);
     }},
    {"wallLeft", 0,
     [](Solids& s) {
       Wall(s, {kLow, 0, kHigh}, {kLow, 0, kLow});
       Towers(s, {kLow, 0, kHigh}, {kLow, 0, kLow}, 4);
     }},
    {"wallFront", 0,
     [](Solids& s) {
       Wall(s, {kLow, 0, kLow}, {kGateLeft, 0, kLow});
       Wall(s, {kGateLeft, 0, kLow}, {kGateLeft, 0, kGateBack});
       Wall(s, {kGateRight, 0, kGateBack}, {kGateRight, 0, kLow});
       Wall(s, {kGateRight, 0, kLow}, {kHigh, 0, kLow});
       Towers(s, {kLow, 0, kLow}, {kGateLeft, 0, kLow}, 2);
       Towers(s, {kHigh, 0, kLow}, {kGateRight, 0, kLow}, 2);
       for (float x : {kGateLeft, kGateRight}) s.Tower({x, 0, kLow}, 0.75f, 1.7f, Cream, Tile);
     }},
    {"wallRight", 0,
     [](Solids& s) {
       Wall(s, {kHigh, 0, kLow}, {kHigh, 0, kHigh});
       Towers(s, {kHigh, 0, kLow + 16}, {kHigh, 0, kHigh}, 3);
     }},
    {"wallBack", 0,
     [](Solids& s) {
       Wall(s, {kHigh, 0, kHigh}, {kLow, 0, kHigh});
       Towers(s, {kHigh, 0, kHigh}, {kLow, 0, kHigh}, 4);
     }},
    {"forestLeft", 0, [](Solids& s) { Forest(s, Seen(-46, 68), 14, 90); }},
    {"forestRight", 0, [](Solids& s) { Forest(s, Seen(44, 72), 13, 80); }},
    {"grove", 0, [](Solids& s) { Forest(s, Seen(-34, 8), 9, 34); }},
    {"mountains", 0,
     [](Solids& s) {
       for (int i = 0; i < 7; ++i) {
         // Runs from -52 to 51.8. Those at the sides stand nearer: 100 away in the middle, about
         // 94 at the far right.
         float right = -52 + 17.3f * static_cast<float>(i);
         float back = i < 2 ? 18 : 0;  // before the first two lies the meadow where monsters wander
         Mountain(s, Seen(right, 100 - std::abs(right) * 0.12f + back), s.Between(8, 12));
       }
     }},
    {"fieldsLeft", 0, [](Solids& s) { Fields(s, Seen(-47, 28), 0); }},
    {"fieldsRight", 0, [](Solids& s) { Fields(s, Seen(55.5f, 31), 90); }},
};

// It looks the same in every city, so it is made once.
const std::shared_ptr<Mesh>& MeshOf(size_t part) {
  struct Made {
    std::once_flag isBegun;
    std::shared_ptr<Mesh> mesh;
  };
  // Never freed, so a worker that is still busy while the program ends finds it intact.
  static auto* all = new std::array<Made, std::size(kParts)>;
  Made& made = (*all)[part];
  // The worker and OnCreate may ask for the same part at once: one makes it, the other waits until
  // it is done. The lawn is cut out in here too, so nobody gets the country whole.
  std::call_once(made.isBegun, [&] {
    Solids solids(static_cast<uint32_t>(part) + 2);
    kParts[part].draw(solids);
    made.mesh = solids.Finish();
    if (kParts[part].draw == Country) CutOutLawn(*made.mesh);
  });
  return made.mesh;
}

// Beside the game, before the first city comes up.
const bool isMadeAhead = SpareTime::Add([] {
  // Being static, the task is started once, however often this function is called.
  static const auto task = FileWorker::Start([](const FileTask&) {
    for (size_t part = 0; part < std::size(kParts); ++part) MeshOf(part);
    return true;
  });
  return false;
});

}  // namespace

LineRenderer* CityLand::AddWay(const std::vector<Vector3>& points, float width, const Color& color,
                               int order) {
  auto* line = SceneObject::Create("way", object)->Add<LineRenderer>();
  line->points = points;
  line->width = width;
  line->SetColor(color);
  line->isFlat = true;
  line->SetSortingOrder(kWayOrder + order);
  return line;
}

void CityLand::OnCreate() {
  for (size_t i = 0; i < std::size(kParts); ++i) {
    auto* renderer = SceneObject::Create(kParts[i].name, object)->Add<MeshRenderer>();
    renderer->SetMesh(MeshOf(i));
    renderer->SetSortingOrder(kParts[i].order);
  }
  // A dark shore, the shallows, and glints that drift with the stream.
  AddWay(River(), 7.4f, Color::Rgb(0x6F9048), 0);
  AddWay(River(), 6.2f, Color::Rgb(0xB9AE74), 1);
  AddWay(River(), 5.4f, Color::Rgb(0x3F93B4), 2);
  AddWay(River(), 4.4f, Lake, 3);
  LineRenderer* glints = AddWay(River(), 4.2f, White.WithAlpha(0.5f), 4);
  glints->texture = Glints();
  glints->textureLength = 12;
  glints->textureScroll = 0.06f;
  AddWay(Road(), 2.2f, kPathEdge, 5);
  AddWay(Road(), 1.7f, kPath, 6);
}
