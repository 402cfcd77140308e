/*
 * Covers the free ground of the city with plants, wears it bare along paths and around houses, and
 * sends people walking there. Grow does the planning: it finds the paths, plants block by block,
 * rebuilds the worn ground and sends out walkers, and it runs again once the city's ground has
 * stopped changing. OnFrame moves the walkers and fetches the pictures bit by bit, so Draw has to
 * do without those that aren't there yet. Plants and people are drawn in one order from far to
 * near. Planting takes its numbers from the place itself, so the same ground grows the same garden
 * again.
 */
#include "city/view/CityGarden.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "engine/scene/Time.h"

REGISTER_COMPONENT(CityGarden)

namespace {

// What grows, by the names of its models (GardenModels.cpp and Land.cpp).
struct Kind {
  const char* model;
  float size;
  float reach;  // from its middle, in cells
  // Keeps one cell away from what Put finds taken.
  bool isHigh = false;
};
// These values index kKinds, the pictures and the counts that are left, so the table below must
// keep the same order. The assertion after it catches a wrong number of entries, but not swapped
// ones.
enum : uint8_t {
  Tree,
  Tree2,
  Pine,
  Pine2,
  Bush,
  Flowers,
  Flowers2,
  Hedge,
  Vegetables,
  Apples,
  Hay,
  Plot,
  Paddock,
  Cistern,
  Grass,
};
constexpr Kind kKinds[] = {
    {"tree_1", 1, 0.4f, true},     {"tree_3", 1.2f, 0.45f, true}, {"pine_1", 1, 0.35f, true},
    {"pine_2", 1.25f, 0.4f, true}, {"bush_1", 1, 0.4f},           {"flowerbed_1", 1, 0.5f},
    {"flowerbed_2", 1, 0.5f},      {"hedge_1", 1, 1.2f},          {"vegetables_1", 1, 1.5f},
    {"orchard_1", 1, 2, true},     {"haystack_1", 1, 0.6f, true}, {"plot_1", 1, 2},
    {"paddock_1", 1, 2, true},     {"cistern_1", 1, 0.8f, true},  {"tuft_1", 1, 0.3f}};
static_assert(std::size(kKinds) == CityGarden::KindCount);

constexpr int kLooks = 4, kStepsOfWalk = 6;  // of people, in two directions each; the others are mirrored
constexpr int kWornOrder = -97;
constexpr float kBlock = 4;
constexpr Vector3 kHeart{31, 0, 29};  // of the city

uint32_t Hash(int x, int y) {
  // Unsigned, so that the products wrap around without undefined behaviour.
  auto bits = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u + 977u;
  bits = (bits ^ (bits >> 13)) * 1274126177u;
  return bits ^ (bits >> 16);
}

// Numbers of a place, always the same ones.
class Dice {
 public:
  Dice(int x, int y) : bits(Hash(x, y)) {}
  float Next() {
    bits = bits * 1664525u + 1013904223u;
    // The upper 24 bits fit a float exactly, and the result stays below 1.
    return static_cast<float>(bits >> 8) / static_cast<float>(1 << 24);
  }
  float Between(float low, float high) { return low + (high - low) * Next(); }

 private:
  uint32_t bits;
};

// As long as no test for fog has been set, nothing counts as covered.
bool IsBlack(Cell cell) {
  return CityGrid::isInBlack && CityGrid::isInBlack(cell.x, cell.y);
}

Vector3 Middle(Cell cell) {
  // Cell (3, 5) gives (3.5, 0, 5.5): the y of a cell runs along z.
  return {static_cast<float>(cell.x) + 0.5f, 0, static_cast<float>(cell.y) + 0.5f};
}

constexpr size_t kSteps = kLooks * 2 * kStepsOfWalk;

// The plants by their kinds, then the people's steps.
struct Wanted {
  std::string model;
  float size = 1, degrees = 0;
};
Wanted PictureAt(size_t i) {
  if (i < std::size(kKinds)) return {kKinds[i].model, kKinds[i].size};
  // PictureOf counts the same way and must change along with this. Place 20 is step 2 of look 1,
  // since 20 / 12 = 1, and 20 / 6 = 3 is odd, so it faces away: "stroller_2_3" at 90 degrees.
  const int place = static_cast<int>(i - std::size(kKinds));
  const int step = place % kStepsOfWalk, look = place / (2 * kStepsOfWalk);
  const bool isTowards = place / kStepsOfWalk % 2 == 0;
  return {Concat("stroller_", look + 1, "_", step + 1), 1, isTowards ? 0.0f : 90.0f};
}

}  // namespace

void CityGarden::OnStart() {
  pictures.resize(KindCount + kSteps);
  worn = SceneObject::Create("worn", object->Parent())->Add<MeshRenderer>();
  worn->SetSortingOrder(kWornOrder);
  Listen(MsgDef::MSG_TIP_VISIBLE_CHANGE, &CityGarden::OnFogMoved);
  Grow();
}

void CityGarden::OnFrame() {
  // The city is rebuilt in one go, and a building that is dragged takes and leaves its ground many times.
  constexpr float kPause = 0.25f;
  const uint32_t now = CityManager::instance().GroundEdition();
  quiet = now == edition ? quiet + Time::Frame() : 0;
  // True if the pause was already over a frame ago, so Grow runs once for each rest. With frames
  // of 0.1 seconds it runs when quiet reaches 0.3, as 0.2 was too short, and not again at 0.4.
  const bool wasQuiet = quiet - Time::Frame() >= kPause;
  edition = now;
  if (quiet >= kPause && !wasQuiet) Grow();
  for (Walker& walker : walkers) Walk(walker, Time::Frame());

  // Of those that must be drawn, one a frame.
  for (size_t i = found; i < pictures.size(); ++i) {
    // Everything before found is settled. Pictures that are already known are taken over in the
    // same frame, as many as follow each other; one that must be made ends the frame's work.
    const Wanted wanted = PictureAt(i);
    pictures[i] = MapPicture::Known(wanted.model, wanted.size, wanted.degrees);
    // Waits while packed pictures are still coming, and asks for the same one again next frame.
    if (!pictures[i] && PackedPictures::isComing) return;
    // Moved on before the picture is made, so one that can't be made isn't tried again every
    // frame.
    found = i + 1;
    if (pictures[i]) continue;
    pictures[i] = MapPicture::Of(wanted.model, wanted.size, wanted.degrees);
    return;
  }
}

void CityGarden::DrawPictures() {
  // Goes through the same pictures as OnFrame, but in one go and without keeping the results here.
  for (size_t i = 0; i < KindCount + kSteps; ++i) {
    const Wanted wanted = PictureAt(i);
    MapPicture::Of(wanted.model, wanted.size, wanted.degrees);
  }
}

// ---- what grows

void CityGarden::Grow() {
  // Must come first: planting, worn ground and walkers all ask these paths.
  paths.Find(CityManager::instance());
  plants.clear();
  std::array<int, KindCount> left;
  // As good as unlimited; only the kinds set below can run out.
  left.fill(10000);
  left[Plot] = 5;
  left[Vegetables] = left[Paddock] = left[Apples] = 3;
  left[Cistern] = left[Hay] = 2;
  // From the heart of the city outwards: what is rare stands near it.
  struct Block {
    Vector3 corner;
    float away;
  };
  std::vector<Block> blocks;
  for (float z = 1; z < 61; z += kBlock) {
    for (float x = 1; x < 61; x += kBlock) {
      const Vector3 corner(x, 0, z);
      blocks.push_back({corner, (corner + Vector3(kBlock, 0, kBlock) / 2 - kHeart).Length()});
    }
  }
  std::sort(blocks.begin(), blocks.end(), [](const Block& a, const Block& b) { return a.away < b.away; });
  for (const Block& block : blocks) PlantBlock(block.corner, block.away, left);
  auto away = [](const Plant& plant) { return plant.at.x + plant.at.z; };
  // From far to near, the order in which Draw needs them.
  std::sort(plants.begin(), plants.end(), [&](const Plant& a, const Plant& b) { return away(a) > away(b); });
  WearGround();
  SendWalkers();
}

// False where something else stands, or people walk. What is high keeps away from houses.
bool CityGarden::Put(Vector3 at, int kind, Cell size) {
  // The place is the middle of the plant, so half its size leads to its first cell: a plot of 4 x
  // 4 around (7, 7) starts at (5, 5) and covers 5 to 8 both ways.
  const Cell start =
      MapUtil::CellAt(at - Vector3(static_cast<float>(size.x) / 2, 0, static_cast<float>(size.y) / 2));
  const int apart = kKinds[kind].isHigh ? 1 : 0;
  for (int x = -apart; x < size.x + apart; ++x) {
    for (int y = -apart; y < size.y + apart; ++y) {
      const Cell cell = start + Cell{x, y};
      const bool isBeside = x < 0 || y < 0 || x >= size.x || y >= size.y;
      // Its own cells must be free and out of the fog. The ring around something high only must
      // not be taken, so a tree may stand right beside a path.
      if (isBeside ? paths.IsTaken(cell) : !paths.IsFree(cell) || IsBlack(cell)) return false;
    }
  }
  for (const Plant& other : plants) {
    const Vector3 between = other.at - at;
    // The reaches may overlap by a tenth. A tree and a bush of 0.4 each need 0.8 * 0.9 = 0.72
    // between them along at least one axis.
    const float reach = (kKinds[kind].reach + kKinds[other.kind].reach) * 0.9f;
    if (std::abs(between.x) < reach && std::abs(between.z) < reach) return false;
  }
  // Mirrored by its place, so it doesn't flip when the garden is grown anew.
  plants.push_back({at, static_cast<uint8_t>(kind), Hash(start.x, start.y) % 2 == 0});
  return true;
}

void CityGarden::PlantBlock(Vector3 corner, float away, std::array<int, KindCount>& left) {
  // Seeded by the corner: the block draws the same numbers however often it is planted.
  Dice dice(static_cast<int>(corner.x), static_cast<int>(corner.z));
  const Vector3 middle = corner + Vector3(kBlock, 0, kBlock) / 2;
  auto scatter = [&](int count, std::initializer_list<uint8_t> kinds) {
    for (int i = 0; i < count; ++i) {
      // A kind that is listed twice comes up twice as often. The remainder keeps the index in the
      // list in any case.
      const auto kind =
          kinds.begin()[static_cast<size_t>(dice.Next() * static_cast<float>(kinds.size())) % kinds.size()];
      // A place that is refused isn't replaced, so count is the most that can grow.
      Put(corner + Vector3(dice.Between(0.3f, 3.7f), 0, dice.Between(0.3f, 3.7f)), kind);
    }
  };
  // Groves run through the land in waves.
  const float wild = std::sin(middle.x * 0.23f + 1.3f) + std::sin(middle.z * 0.19f + 0.4f * middle.x * 0.1f) +
                     std::max(0.0f, away - 18) * 0.07f;
  // The waves give up to 2, and each cell beyond 18 from the heart adds 0.07, so the woods thicken
  // outwards. A value of 1.2 makes 7 + 3 = 10 tries.
  if (away > 14 && wild > 0.75f)
    return scatter(7 + static_cast<int>(3 * wild), {Pine, Pine2, Pine, Tree2, Tree, Bush});
  if (away < 19) {
    constexpr struct {
      uint8_t kind;
      float chance;
      Cell size;
    } kRare[] = {{Plot, 0.3f, {4, 4}},     {Vegetables, 0.3f, {3, 3}}, {Apples, 0.3f, {4, 4}},
                 {Paddock, 0.25f, {4, 4}}, {Hedge, 0.2f, {3, 1}},      {Cistern, 0.2f, {2, 2}},
                 {Hay, 0.2f, {1, 1}}};
    for (const auto& rare : kRare) {
      // The number is drawn before the count and the place are looked at, so a kind that has run
      // out doesn't change the numbers for those after it. A block gets one of these at most.
      if (dice.Next() > rare.chance || left[rare.kind] <= 0 || !Put(middle, rare.kind, rare.size)) continue;
      --left[rare.kind];
      return;
    }
  }
  // Reached by open land far out and by inner blocks that got nothing rare: a quarter of them try
  // trees and bushes, the others flowers and grass.
  if (dice.Next() < 0.25f) return scatter(2, {Tree, Bush, Tree2});
  scatter(2, {Flowers, Grass, Grass, Flowers2, Bush});
}

// The ground is bare where people go, and around their houses.
void CityGarden::WearGround() {
  constexpr Color kEdge = Color::Rgb(0xB3B56C), kBare = Color::Rgb(0xD3BE8A);
  auto mesh = std::make_shared<Mesh>();
  auto patch = [&](Vector3 middle, Vector2 half, float turn, const Color& color, int sides) {
    const auto first = static_cast<int>(mesh->vertices.size());
    for (int i = 0; i < sides; ++i) {
      const float angle = turn + 2 * kPi * static_cast<float>(i) / static_cast<float>(sides);
      // Between a circle and a square.
      const float x = std::cos(angle), z = std::sin(angle);
      // The distance to the curve x^4 + z^4 = 1 at this angle: 1 along the axes and about 1.19 on
      // the diagonal, where a circle has 1 and a square 1.41.
      const float reach = 1 / std::pow(std::pow(std::abs(x), 4.0f) + std::pow(std::abs(z), 4.0f), 0.25f);
      // From 0.94 to just under 1.06, taken from the place, so the ragged outline stays the same
      // when the mesh is rebuilt.
      const float rough =
          0.94f + 0.12f *
                      static_cast<float>(
                          Hash(static_cast<int>(middle.x * 7) + i, static_cast<int>(middle.z * 7)) % 100) /
                      100;
      mesh->vertices.push_back(middle + Vector3(x * half.x, 0, z * half.y) * (reach * rough));
      mesh->normals.push_back({0, 1, 0});
      mesh->colors.push_back(color);
    }
    // A fan around the first corner; 9 sides make 7 triangles.
    for (int i = 2; i < sides; ++i)
      mesh->triangles.insert(mesh->triangles.end(), {first, first + i, first + i - 1});
  };
  // All edges go into the mesh before the first bare patch, so no edge is laid over the bare
  // ground of a neighbour.
  for (const bool isEdge : {true, false}) {
    const Color& color = isEdge ? kEdge : kBare;
    for (const CityPaths::Yard& yard : paths.Yards()) {
      const Vector2 half{static_cast<float>(yard.size.x) / 2, static_cast<float>(yard.size.y) / 2};
      const float wider = isEdge ? 0.42f : 0.12f;
      patch({static_cast<float>(yard.start.x) + half.x, 0, static_cast<float>(yard.start.y) + half.y},
            {half.x + wider, half.y + wider}, 0, color, 20);
    }
    const float width = isEdge ? 0.52f : 0.34f;
    for (int y = 1; y < 61; ++y) {
      for (int x = 1; x < 61; ++x) {
        const Cell cell{x, y};
        if (!paths.IsWorn(cell)) continue;
        patch(Middle(cell), {width, width}, 0.3f, color, 9);
        for (Cell step : CityPaths::kSteps) {
          if (!paths.IsWay(cell + step)) continue;
          const Vector3 along(static_cast<float>(step.x), 0, static_cast<float>(step.y));
          // Joins the round patches of neighbouring cells: from its centre at 0.45 it reaches 0.55
          // both ways, so from -0.1 to about the middle of the next cell at 1.
          patch(
              Middle(cell) + along * 0.45f,
              {std::abs(along.x) > 0 ? 0.55f : width * 0.93f, std::abs(along.z) > 0 ? 0.55f : width * 0.93f},
              0.2f, color, 8);
        }
      }
    }
  }
  mesh->ShapeChanged();
  worn->SetMesh(std::move(mesh));
}

// ---- who walks there

void CityGarden::SendWalkers() {
  constexpr size_t kMost = 9;
  // Paths may have moved since the last time; whoever would now stand or step off them is taken
  // out and replaced below.
  std::erase_if(walkers,
                [&](const Walker& walker) { return !paths.IsWay(walker.from) || !paths.IsWay(walker.to); });
  const auto& yards = paths.Yards();
  // A door may not lie on a way, so there are twice as many tries as people, but no endless
  // search.
  for (size_t i = 0; walkers.size() < kMost && i < 2 * kMost && !yards.empty(); ++i) {
    const Cell door = yards[static_cast<size_t>(chance.Int(0, static_cast<int>(yards.size())))].door;
    if (!paths.IsWay(door)) continue;
    // Starts with its way done and both cells at the door: when the time inside is over, Walk at
    // once picks a first step from there.
    walkers.push_back({door, door, 1, chance.Float(0, 6), static_cast<int>(walkers.size()) % kLooks});
  }
}

void CityGarden::Walk(Walker& walker, float seconds) {
  constexpr float kSpeed = 0.75f;
  walker.inside -= seconds;
  if (walker.inside > 0) return;
  walker.way += kSpeed * seconds;
  if (walker.way < 1) return;
  // Remembered so that people don't turn round in the middle of a path.
  const Cell back = walker.from;
  walker.from = walker.to;
  walker.way = 0;
  Cell ways[4];
  int count = 0;
  for (Cell step : CityPaths::kSteps) {
    const Cell next = walker.from + step;
    if (next != back && paths.IsWay(next)) ways[count++] = next;
  }
  if (count > 0) {
    walker.to = ways[chance.Int(0, count)];
  } else {  // home, for a while
    // The way back is chosen already, but the walker isn't drawn until the time inside is over.
    walker.to = back;
    walker.inside = chance.Float(2, 9);
  }
}

const MapPicture* CityGarden::PictureOf(const Walker& walker, bool& isMirrored) {
  // Towards the viewer along -z and -x, away from him along x and z.
  const Cell step = walker.to - walker.from;
  const bool isTowards = step.x + step.y < 0;
  // Two pictures serve four directions: -y and x use them as they are, -x and y mirrored.
  isMirrored = isTowards ? step.x < 0 : step.y > 0;
  // Two rounds of the six steps for each cell: at 0.6 of the way, 0.6 * 12 = 7.2 gives step 7 % 6
  // = 1.
  const int pose = static_cast<int>(walker.way * 2 * kStepsOfWalk) % kStepsOfWalk;
  const int place = (walker.look * 2 + (isTowards ? 0 : 1)) * kStepsOfWalk + pose;
  // Null until OnFrame has got this picture; Draw then leaves the walker out.
  return pictures[static_cast<size_t>(KindCount + place)].get();
}

// ---- on the screen

void CityGarden::DrawPicture(Painter& painter, const MapPicture& picture, Vector3 at, bool isMirrored) const {
  const Vector2 foot = painter.ToPixels(at), screen = painter.camera.PixelSize();
  const float scale = painter.PixelsPerUnit();
  Vector2 from = foot + picture.low * scale, to = foot + picture.high * scale;
  if (isMirrored) {
    // Mirrored about the foot, not about the picture's middle: sides at -1 and 2 become -2 and 1.
    from.x = foot.x - picture.high.x * scale;
    to.x = foot.x - picture.low.x * scale;
  }
  if (to.x < 0 || to.y < 0 || from.x > screen.x || from.y > screen.y) return;
  // It stands upright at its foot, and lies on the ground before it. The camera looks down by 36 degrees.
  constexpr float kUpright = 0.7265f, kLying = 1.3764f, kNearer = 0.25f;
  // The factors are the tangent of 36 degrees and its inverse. Both ends come out nearer than the
  // foot: a top 2 units up the screen by 1.45, and a lower edge 0.5 below it by 0.69.
  const float depth = painter.Distance(at) - kNearer, low = depth + picture.low.y * kLying,
              high = depth - picture.high.y * kUpright;
  // Mirroring also swaps the left and right of the texture; moving the corners alone would only
  // shift the picture.
  const float left = isMirrored ? 1 : 0;
  const Vertex vertices[4] = {{from, {left, 1}, {}, low},
                              {{from.x, to.y}, {left, 0}, {}, high},
                              {to, {1 - left, 0}, {}, high},
                              {{to.x, from.y}, {1 - left, 1}, {}, low}};
  constexpr int kTriangles[] = {0, 1, 2, 0, 2, 3};
  painter.canvas.Solids(picture.texture, vertices, kTriangles, Depth::Test);
}

void CityGarden::Draw(Painter& painter) {
  struct Seen {
    Vector3 at;
    const MapPicture* picture;
    bool isMirrored;
  };
  std::vector<Seen> people;
  for (const Walker& walker : walkers) {
    if (walker.inside > 0) continue;
    bool isMirrored = false;
    const MapPicture* picture = PictureOf(walker, isMirrored);
    if (picture)
      people.push_back({Lerp(Middle(walker.from), Middle(walker.to), walker.way), picture, isMirrored});
  }
  auto away = [](Vector3 at) { return at.x + at.z; };
  std::sort(people.begin(), people.end(),
            [&](const Seen& a, const Seen& b) { return away(a.at) > away(b.at); });
  size_t next = 0;
  // Draws the people who are farther away than the given value. The position in the list only
  // moves on, so both sorted lists merge in one pass and no one is drawn twice.
  auto passPeople = [&](float until) {
    for (; next < people.size() && away(people[next].at) > until; ++next)
      DrawPicture(painter, *people[next].picture, people[next].at, people[next].isMirrored);
  };
  for (const Plant& plant : plants) {
    passPeople(away(plant.at));
    if (const auto& picture = pictures[plant.kind])
      DrawPicture(painter, *picture, plant.at, plant.isMirrored);
  }
  // Lower than any place in the city, so whoever stands before the last plant is drawn too.
  passPeople(-1e9f);
}
