/*
 * Computes the blocks of land that the world map is tiled with: painted ground in layers, the type
 * of each tile, and the pieces that stand on it. Noise from fixed seeds decides where woods, dry
 * land and mountains lie, and one sequence of pseudo-random numbers per layout scatters things
 * over them, so a layout comes out the same whenever it is built. The constructor paints soil,
 * then either shores or rivers, lakes, pieces and tufts, and last measures each paint. Water has
 * to be marked before pieces and tufts, which avoid it. Layouts are built once, shared through the
 * static functions and never freed.
 */
#include "world/terrain/LandLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/files/FileWorker.h"
#include "engine/models/Solids.h"
#include "world/WorldMapDef.h"

namespace {

constexpr int kSize = LandLayout::kSize;
constexpr auto kLength = static_cast<float>(kSize);

constexpr Color Rgb(uint32_t rgb) {
  return Color::Rgb(rgb);
}
constexpr Color kLawn = Rgb(0xB0CF70), kLawnShade = Rgb(0x9FC462), kWood = Rgb(0x7FA855),
                kSand = Rgb(0xE3D29A), kScree = Rgb(0xB9B48E), kAsh = Rgb(0x8E8478),
                kAshShade = Rgb(0x7C7269), kDeep = Rgb(0x5DB0D0), kDeepShade = Rgb(0x54A6C8);

int Wrap(int value, int size) {
  // The remainder of a negative number is negative in C++, so the size is added and the remainder
  // taken again: Wrap(-1, 240) is 239 and Wrap(240, 240) is 0.
  return (value % size + size) % size;
}

float Hash(int x, int y, int seed) {
  // Unsigned arithmetic may overflow here, since it wraps in a defined way. The last shift leaves
  // 24 bits, which a float holds exactly, so the result is at least 0 and always below 1.
  uint32_t h = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u +
               static_cast<uint32_t>(seed) * 2246822519u;
  h = (h ^ (h >> 13)) * 1274126177u;
  return static_cast<float>((h ^ (h >> 16)) >> 8) / static_cast<float>(1 << 24);
}

float Smooth(float t) {
  // Flat at 0 and at 1, so that neighbouring squares of noise meet without a crease.
  return t * t * (3 - 2 * t);
}

// Soft hills of 0 to 1, so many of them along a block, which join on every side.
float Noise(Vector2 at, int count, int seed) {
  const float x = at.x / kLength * static_cast<float>(count), y = at.y / kLength * static_cast<float>(count);
  const int left = static_cast<int>(std::floor(x)), low = static_cast<int>(std::floor(y));
  const float right = Smooth(x - std::floor(x)), up = Smooth(y - std::floor(y));
  // Wrapping the corners by count makes opposite edges equal. With 5 hills, x = 239 lies at 4.98,
  // between corners 4 and 5, and corner 5 is corner 0 again, where the next block starts. This
  // needs a whole number of hills.
  auto corner = [&](int dx, int dy) { return Hash(Wrap(left + dx, count), Wrap(low + dy, count), seed); };
  return Lerp(Lerp(corner(0, 0), corner(1, 0), right), Lerp(corner(0, 1), corner(1, 1), right), up);
}

// 0 below the first value, 1 above the second.
float Between(float low, float high, float value) {
  // Low and high must differ, or this divides by zero. Halfway between them the result is 0.5.
  return Smooth(Clamp01((value - low) / (high - low)));
}

// What grows or lies where, on every second tile. The same for the dark land, so that woods and mountains go
// on across its edge.
struct Fields {
  static constexpr int kStep = 2, kCount = kSize / kStep;
  struct Here {
    float woods, dryness, ridges;
  };
  std::array<Here, kCount * kCount> here;

  Fields() {
    for (int i = 0; i < kCount * kCount; ++i) {
      // The index runs along y first: i = 121 is the sample at tile (2, 2). At() has to find it
      // with the same order.
      const Vector2 at{static_cast<float>(i / kCount * kStep), static_cast<float>(i % kCount * kStep)};
      // Mountains stand in chains.
      const float chain = 1 - std::abs(Noise(at, 5, 3) * 2 - 1);
      // The weights of each field add up to 1, so the fields stay within 0 to 1 and the limits
      // used further down keep their meaning.
      here[static_cast<size_t>(i)] = {Noise(at, 11, 1) * 0.65f + Noise(at, 29, 2) * 0.35f,
                                      Noise(at, 6, 5) * 0.75f + Noise(at, 24, 6) * 0.25f,
                                      chain * 0.8f + Noise(at, 20, 4) * 0.2f};
    }
  }
  static const Here& At(Vector2 place) {
    // C++ lets only one thread build this while others wait, which matters because IsReady works
    // out the layouts in a task.
    static const auto* fields = new Fields;
    // Adding 1 before halving picks the nearest sample: 2.9 takes the one at 2, 3 the one at 4.
    // Places near 240 wrap to the first.
    const int x = Wrap(static_cast<int>(place.x + 1) / kStep, kCount),
              y = Wrap(static_cast<int>(place.y + 1) / kStep, kCount);
    return fields->here[static_cast<size_t>(x * kCount + y)];
  }
};
float Woods(Vector2 at) {
  return Fields::At(at).woods;
}
float Dryness(Vector2 at) {
  return Fields::At(at).dryness;
}
float Ridges(Vector2 at) {
  return Fields::At(at).ridges;
}

// Two rivers cross each block; they leave it where they enter the next.
float RiverAcross(float x) {
  // Each sine takes a whole multiple of the turn, so the river has the same height at 0 and at
  // 240. A fraction such as 2.5 would break it at the edge of the block.
  const float turn = x / kLength * 2 * kPi;
  return 62 + 15 * std::sin(turn) + 6 * std::sin(3 * turn + 1.3f) + 2.2f * std::sin(8 * turn);
}
float RiverAlong(float y) {
  const float turn = y / kLength * 2 * kPi;
  return 188 + 12 * std::sin(turn + 2) + 5 * std::sin(4 * turn) + 2 * std::sin(9 * turn + 1);
}

struct Lake {
  Vector2 middle;
  float radius;
};
constexpr Lake kLakes[] = {{{38, 152}, 6.5f}, {{112, 208}, 8},    {{98, 22}, 5},
                           {{228, 128}, 5},   {{146, 142}, 4.5f}, {{66, 104}, 4}};

// Each value is an index into the table in Looks(), so both must keep the same order: Copse is 9,
// which is forest_a there. Piece stores it in a uint8_t.
enum Looks : int {
  MassifA,
  MassifB,
  MassifC,
  MassifD,
  KnollA,
  KnollB,
  ForestA,
  ForestB,
  ForestC,
  Copse,
  TreeA,
  TreeB,
  BushA,
  RockA,
  RockB,
  CactusA,
  BonesA,
  StumpA,
  DeadWoodA,
  DeadWoodB,
  DeadTree,
  DarkPeakA,
  DarkPeakB,
  DarkRock,
  RuinA,
};

}  // namespace

const std::vector<LandLayout::Look>& LandLayout::Looks() {
  constexpr uint32_t kPlain = 0xFFFFFF, kDark = 0xA8A0A6;
  static const std::vector<Look> looks = {
      {"massif_1", 1.08f, kPlain},  {"massif_2", 1.15f, kPlain},  {"massif_3", 0.95f, kPlain},
      {"massif_4", 1, kPlain},      {"knoll_1", 1.1f, kPlain},    {"knoll_2", 0.95f, kPlain},
      {"forest_1", 1, kPlain},      {"forest_2", 1, kPlain},      {"forest_5", 1, kPlain},
      {"forest_a", 0.72f, kPlain},  {"tree_1", 0.95f, kPlain},    {"pine_1", 0.95f, kPlain},
      {"bush_1", 1.3f, kPlain},     {"rock_1", 0.8f, kPlain},     {"boulder_1", 0.8f, kPlain},
      {"cactus_1", 1, kPlain},      {"bones_1", 1.2f, kPlain},    {"stump_1", 1, kPlain},
      {"deadwood_2", 1.1f, kPlain}, {"deadwood_3", 1.1f, kPlain}, {"deadwood_1", 1.1f, kPlain},
      {"darkpeak_1", 1.1f, kPlain}, {"darkpeak_2", 1, kPlain},    {"boulder_2", 1, kDark},
      {"ruin_1", 1, kDark},
  };
  return looks;
}

const LandLayout& LandLayout::Normal() {
  static const auto* layout = new LandLayout(Kind::Normal);
  return *layout;
}
const LandLayout& LandLayout::Black() {
  static const auto* layout = new LandLayout(Kind::Black);
  return *layout;
}
const LandLayout& LandLayout::Sea(int shores) {
  static std::array<const LandLayout*, 16> layouts{};
  // One layout for each of the 16 sets of shores, built when first asked for. Left and low
  // together are bits 0 and 2, thus 5. The table has no lock, so calls must not come from several
  // threads at once.
  const LandLayout*& layout = layouts[static_cast<size_t>(shores & 15)];
  if (!layout) layout = new LandLayout(Kind::Sea, shores);
  return *layout;
}
bool LandLayout::IsReady() {
  // Only the first call starts the task, later ones just look at it. Who calls Normal() or Black()
  // meanwhile waits until the one under way is built.
  static const auto task = FileWorker::Start([](const FileTask&) {
    Normal();
    Black();
    return true;
  });
  return task->IsDone();
}
const LandLayout& LandLayout::At(int mapX, int mapY) {
  // The x of the position serves for both axes, so this holds for a dark block on the diagonal of
  // the map.
  constexpr int kFirst = WorldMapDef::BlackBlockPosition.x, kEnd = kFirst + kSize;
  const bool isBlack = mapX >= kFirst && mapX < kEnd && mapY >= kFirst && mapY < kEnd;
  return isBlack ? Black() : Normal();
}

LandLayout::LandLayout(Kind kind, int shores)
    : kind(kind),
      types(kSize * kSize, kind == Kind::Black ? ToolWorld::WONDER_LAND : ToolWorld::PLAIN),
      pieceOf(kSize * kSize),
      cells(kCells * kCells) {
  PaintSoil();
  if (kind == Kind::Sea) {
    PaintShores(shores);
  } else {
    PaintRivers();
    PaintLakes();
    // Pieces draw from Chance() before the tufts do, so a change to the tufts moves no piece.
    PlacePieces();
    PaintTufts();
  }
  for (CellData& cell : cells) {
    for (Paint& paint : cell.paints) {
      // Layers without paint in this cell keep their default bounds. The others need measuring,
      // since a shape belongs to one cell but may reach beyond it.
      if (paint.points.empty()) continue;
      paint.low = paint.high = paint.points.front();
      for (Vector2 point : paint.points) {
        paint.low = {std::min(paint.low.x, point.x), std::min(paint.low.y, point.y)};
        paint.high = {std::max(paint.high.x, point.x), std::max(paint.high.y, point.y)};
      }
    }
  }
}

float LandLayout::Chance() {
  // Each call moves the sequence on, so one call more or less changes everything placed after it.
  // The upper 24 bits give a value from 0 to just below 1.
  random = random * 1664525u + 1013904223u;
  return static_cast<float>(random >> 8) / static_cast<float>(1 << 24);
}

// ---- the ground

LandLayout::Paint& LandLayout::PaintAround(int layer, Vector2 place) {
  // What lies beyond the block goes to the cell at its border: -2.5 would be cell -1 and becomes
  // 0.
  auto cell = [](float at) { return std::clamp(static_cast<int>(std::floor(at / kCell)), 0, kCells - 1); };
  return cells[Cell(cell(place.x), cell(place.y))].paints[static_cast<size_t>(layer)];
}

// The dark land begins a little way inside its edge.
float LandLayout::Darkness(Vector2 at) const {
  const float edge = std::min({at.x, at.y, kLength - at.x, kLength - at.y});
  if (kind != Kind::Black || edge <= 0) return 0;
  // At the edge this is 0, so the colours meet those of the normal land. The noise frays the
  // border, and Clamp01(edge) lets it grow from nothing over the first tile. At 6 tiles with noise
  // 0.5 the value is 8.5, which gives about 0.76; from 12 tiles on it is 1.
  return Between(1, 12, edge + 5 * Noise(at, 40, 8) * Clamp01(edge));
}

void LandLayout::PaintSoil() {
  constexpr int kStep = 2, kPoints = kCell / kStep + 1;
  auto colorAt = [this](int x, int y) {
    const Vector2 at{static_cast<float>(x), static_cast<float>(y)};
    // Wrapped, so that points at 240 get the colour of those at 0 in the next block. Of the blends
    // below, each covers the ones before it, and darkness covers them all.
    const float patch = Hash(Wrap(x, kSize), Wrap(y, kSize), 9);
    if (kind == Kind::Sea) return Lerp(kDeep, kDeepShade, patch);
    Color color = Lerp(kLawn, kLawnShade, patch);
    color = Lerp(color, kWood, Between(0.5f, 0.62f, Woods(at)) * 0.75f);
    color = Lerp(color, kSand, Between(0.6f, 0.74f, Dryness(at)) * 0.85f);
    color = Lerp(color, kScree, Between(0.8f, 0.92f, Ridges(at)) * 0.7f);
    return Lerp(color, Lerp(kAsh, kAshShade, patch), Darkness(at));
  };
  // Blocks overlap by a hair, or the dark behind them would show between two.
  auto place = [](int at) {
    constexpr float kOver = 0.04f;
    return static_cast<float>(at) + (at == 0 ? -kOver : at == kSize ? kOver : 0);
  };
  for (int cellX = 0; cellX < kCells; ++cellX) {
    for (int cellY = 0; cellY < kCells; ++cellY) {
      Paint& paint = cells[Cell(cellX, cellY)].paints[0];
      for (int i = 0; i < kPoints * kPoints; ++i) {
        // A cell has 6 x 6 points, 2 tiles apart. Those on its border are repeated in the
        // neighbouring cell, as each cell has to be complete by itself.
        const int x = cellX * kCell + i / kPoints * kStep, y = cellY * kCell + i % kPoints * kStep;
        paint.points.push_back({place(x), place(y)});
        paint.colors.push_back(colorAt(x, y));
      }
      for (int x = 0; x + 1 < kPoints; ++x) {
        for (int y = 0; y + 1 < kPoints; ++y) {
          // Next is the same point one step along x. The first square gives the triangles 0, 1, 7
          // and 0, 7, 6, which turn the same way.
          const int corner = x * kPoints + y, next = corner + kPoints;
          paint.triangles.insert(paint.triangles.end(),
                                 {corner, corner + 1, next + 1, corner, next + 1, next});
        }
      }
    }
  }
}

LandLayout::Paint& LandLayout::Fill(int layer, const std::vector<Vector2>& outline, const Color& color) {
  Vector2 middle;
  for (Vector2 point : outline) middle += point / static_cast<float>(outline.size());
  Paint& paint = PaintAround(layer, middle);
  const auto first = static_cast<int>(paint.points.size()), count = static_cast<int>(outline.size());
  paint.points.insert(paint.points.end(), outline.begin(), outline.end());
  paint.colors.insert(paint.colors.end(), outline.size(), color);
  // A fan from the first point, so the outline must be convex or at least wholly visible from
  // there. Four points give 0, 1, 2 and 0, 2, 3, counted from first. All of it goes to the cell of
  // the middle.
  for (int i = 2; i < count; ++i) {
    paint.triangles.insert(paint.triangles.end(), {first, first + i - 1, first + i});
  }
  return paint;
}

void LandLayout::Ribbon(int layer, const std::vector<Vector2>& way, float width, const Color& color,
                        const Color& dark) {
  auto side = [&](size_t i) {
    // The direction at a point is taken from its two neighbours, so consecutive parts share an
    // edge and leave no gap. The lower limit on the length avoids dividing by zero when points
    // coincide.
    const Vector2 along = way[std::min(i + 1, way.size() - 1)] - way[i > 0 ? i - 1 : 0];
    return Vector2(-along.y, along.x) * (width / 2 / std::max(along.Length(), 0.01f));
  };
  // The first and last points only give direction and are not drawn to: four points make a single
  // part. Each part is filled separately and so lands in its own cell.
  for (size_t i = 2; i + 1 < way.size(); ++i) {
    const Vector2 before = side(i - 1), after = side(i);
    const std::vector<Vector2> part = {way[i - 1] - before, way[i - 1] + before, way[i] + after,
                                       way[i] - after};
    std::vector<Color>& colors = Fill(layer, part, color).colors;
    for (size_t corner = 0; corner < part.size(); ++corner) {
      // Fill appends, so the corners just added are the last colours of the paint. Outside the
      // dark land Darkness is 0, and the second colour has no effect.
      colors[colors.size() - part.size() + corner] = Lerp(color, dark, Darkness(part[corner]));
    }
  }
}

void LandLayout::PaintRivers() {
  constexpr float kStep = 2.5f, kWidth = 3.4f;
  for (bool isAcross : {true, false}) {
    std::vector<Vector2> way;
    // One step beyond each edge, into the next block or the sea, and one more for the direction of the ends.
    for (float at = -2 * kStep; at <= kLength + 2.5f * kStep; at += kStep) {
      way.push_back(isAcross ? Vector2(at, RiverAcross(at)) : Vector2(RiverAlong(at), at));
      // Probes 0.8 apart, less than a tile, so that none within the square is missed. Points
      // beyond the edge wrap to the other end, where the river runs as well.
      for (float x = -kWidth / 2; x <= kWidth / 2; x += 0.8f) {
        for (float y = -kWidth / 2; y <= kWidth / 2; y += 0.8f) {
          const Vector2 wet = way.back() + Vector2(x, y);
          types[Index(Wrap(static_cast<int>(std::floor(wet.x)), kSize),
                      Wrap(static_cast<int>(std::floor(wet.y)), kSize))] = ToolWorld::LAKE;
        }
      }
    }
    // The banks end at the edge: beyond it the river may run into the sea.
    Ribbon(2, {way.begin() + 1, way.end() - 1}, kWidth + 1.3f, Rgb(0xD8CF93), Rgb(0x6D6157));
    // The way goes from -5 to 245, so water is drawn from -2.5 to 242.5, but the banks, with a
    // point less at each end, only from 0 to 240.
    Ribbon(3, way, kWidth, paint::Lake, Rgb(0x4B5A6E));
    Ribbon(4, way, kWidth * 0.36f, Rgb(0x7CC6E0), Rgb(0x5E7086));
  }
}

// The beach lies half on the land beyond the block's edge.
void LandLayout::PaintShores(int shores) {
  constexpr float kStep = 3;
  for (int side = 0; side < 4; ++side) {
    if (!(shores & 1 << side)) continue;
    std::vector<Vector2> beach, shallows;
    for (float at = -2 * kStep; at <= kLength + 2 * kStep; at += kStep) {
      // Beach and shallows use the same wave, so one follows the other along the shore.
      const float wave = 0.5f * std::sin(at * 0.37f) + 0.4f * std::sin(at * 0.145f + 1);
      auto place = [&](float out) {
        // Out counts inwards from the side: 2.2 is x = 2.2 on the left but 237.8 on the right.
        const float away = side == ShoreLeft || side == ShoreLow ? out : kLength - out;
        return side == ShoreLeft || side == ShoreRight ? Vector2(away, at) : Vector2(at, away);
      };
      beach.push_back(place(0.3f + wave));
      shallows.push_back(place(2.2f + wave * 1.4f));
    }
    Ribbon(1, shallows, 3.4f, Rgb(0x7FCAE0));
    Ribbon(2, beach, 3.2f, Rgb(0xE3D7A0));
  }
}

void LandLayout::PaintLakes() {
  if (kind == Kind::Black) {
    // The paved ground of the throne and its towers.
    std::vector<Vector2> inner, outer;
    for (int i = 0; i < 32; ++i) {
      const float angle = static_cast<float>(i) / 32 * 2 * kPi;
      const Vector2 way{std::cos(angle), std::sin(angle)};
      outer.push_back(Vector2(kLength / 2, kLength / 2) + way * 10.5f);
      inner.push_back(Vector2(kLength / 2, kLength / 2) + way * 9.7f);
    }
    // The paving leaves the tile types alone; Place and PaintTufts keep clear of it by their
    // distance from the middle.
    Fill(1, outer, Rgb(0x6B6159));
    Fill(1, inner, Rgb(0xA59A8C));
    // Flags of two greys, in rings.
    for (int ring = 1; ring <= 4; ++ring) {
      const float from = 2.1f * static_cast<float>(ring), to = from + 0.9f;
      // Eight more flags in each ring keep them equally wide, about 1.65 at the inner edge of
      // each. The turns from 0.06 to 0.94 leave joints between them.
      const int count = 8 * ring;
      for (int i = 0; i < count; ++i) {
        auto corner = [&](float turn, float far) {
          const float angle = (static_cast<float>(i) + turn) / static_cast<float>(count) * 2 * kPi;
          return Vector2(kLength / 2, kLength / 2) + Vector2(std::cos(angle), std::sin(angle)) * far;
        };
        Fill(2, {corner(0.06f, from), corner(0.94f, from), corner(0.94f, to), corner(0.06f, to)},
             i % 2 ? Rgb(0xB4A999) : Rgb(0x978C7F));
      }
    }
    return;
  }
  int seed = 50;
  for (const Lake& lake : kLakes) {
    ++seed;
    auto outline = [&](float grown) {
      std::vector<Vector2> points;
      for (int i = 0; i < 28; ++i) {
        const float angle = static_cast<float>(i) / 28 * 2 * kPi;
        // The seed gives each lake its own shape. The factor stays between 0.65 and 1.07, so the
        // light below, drawn in by 0.42 of the radius, never shrinks past the middle.
        const float wave = 0.86f + 0.14f * std::sin(2 * angle + static_cast<float>(seed)) +
                           0.07f * std::sin(5 * angle + static_cast<float>(seed * 2));
        points.push_back(lake.middle +
                         Vector2(std::cos(angle), std::sin(angle)) * (lake.radius * wave + grown));
      }
      return points;
    };
    Fill(2, outline(0.7f), Rgb(0xD8CF93));
    Fill(3, outline(0), paint::Lake);
    Fill(4, outline(-lake.radius * 0.42f), Rgb(0x6FBEDB));
    const int reach = static_cast<int>(lake.radius) + 1;
    const Vector2Int middle{static_cast<int>(lake.middle.x), static_cast<int>(lake.middle.y)};
    for (int x = -reach; x <= reach; ++x) {
      for (int y = -reach; y <= reach; ++y) {
        // Tiles count as water within the plain radius, without the waves of the painted outline.
        if (std::hypot(static_cast<float>(x), static_cast<float>(y)) > lake.radius) continue;
        types[Index(Wrap(middle.x + x, kSize), Wrap(middle.y + y, kSize))] = ToolWorld::LAKE;
      }
    }
  }
}

// Darker tufts and flowers, as on the city's lawn.
void LandLayout::PaintTufts() {
  const bool isBlack = kind == Kind::Black;
  constexpr Color kBlooms[] = {Rgb(0xFBF8F0), Rgb(0xFFE27A), Rgb(0xF7A8A0)};
  for (int i = 0; i < 3600; ++i) {
    const Vector2 place{Chance() * (kLength - 2) + 1, Chance() * (kLength - 2) + 1};
    const int x = static_cast<int>(place.x), y = static_cast<int>(place.y);
    if (TypeAt(x, y) == ToolWorld::LAKE) continue;
    const bool isDry = Dryness(place) > 0.64f || Ridges(place) > 0.86f;
    if (isBlack && (place - Vector2(kLength / 2, kLength / 2)).Length() < 12) continue;
    // Flowers come only from every third try, and only on green, normal land; i / 3 counts those
    // tries, so the three colours take turns.
    if (i % 3 || isDry || isBlack) {
      const Color shade = isBlack ? kAshShade * 0.88f : isDry ? Rgb(0xBFAE7A) : kLawnShade * 0.86f;
      // Three blades, upright as the map is seen.
      const float size = 0.3f + 0.35f * Chance();
      for (float lean : {-0.45f, 0.05f, 0.5f}) {
        constexpr Vector2 kRight{0.7071f, 0.7071f}, kUp{-0.7071f, 0.7071f};
        const Vector2 foot = place + kRight * (lean * 0.3f);
        Fill(1,
             {foot - kRight * 0.05f, foot + (kUp + kRight * lean) * (size * (1.2f - std::abs(lean))),
              foot + kRight * 0.05f},
             shade);
      }
      continue;
    }
    for (int j = 0; j < 5; ++j) {
      const Vector2 at = place + Vector2(Chance() - 0.5f, Chance() - 0.5f) * 1.3f;
      constexpr float kHalf = 0.07f;
      Fill(1,
           {at + Vector2(-kHalf, -kHalf), at + Vector2(-kHalf, kHalf), at + Vector2(kHalf, kHalf),
            at + Vector2(kHalf, -kHalf)},
           kBlooms[i / 3 % 3]);
    }
  }
}

// ---- what stands on it

bool LandLayout::Place(int look, int size, ToolWorld::GridType type, int x, int y, float jitter) {
  // A piece must fit into the block whole, on tiles without water or another piece. Nothing is
  // written until every check has passed, so a refusal leaves the layout as it was.
  if (x < 0 || y < 0 || x + size > kSize || y + size > kSize) return false;
  for (int dx = 0; dx < size; ++dx) {
    for (int dy = 0; dy < size; ++dy) {
      if (TypeAt(x + dx, y + dy) == ToolWorld::LAKE || pieceOf[Index(x + dx, y + dy)]) return false;
    }
  }
  const float half = static_cast<float>(size) / 2;
  // Braces evaluate from left to right, so x draws its chance before y. A piece refused above has
  // drawn none, one refused for the throne has drawn both.
  const Vector2 place{static_cast<float>(x) + half + (Chance() - 0.5f) * jitter,
                      static_cast<float>(y) + half + (Chance() - 0.5f) * jitter};
  const float toThrone = (place - Vector2(kLength / 2, kLength / 2)).Length();
  if (kind == Kind::Black && toThrone < 12 + half) return false;
  pieces.push_back({static_cast<uint8_t>(look), static_cast<uint8_t>(size), {x, y}, place});
  // Taken after the push, so it is the index plus 1, and 0 stays free for none. It must fit into
  // an int16_t.
  const auto number = static_cast<int>(pieces.size());
  for (int dx = 0; dx < size; ++dx) {
    for (int dy = 0; dy < size; ++dy) {
      pieceOf[Index(x + dx, y + dy)] = static_cast<int16_t>(number);
      types[Index(x + dx, y + dy)] = type;
    }
  }
  // Listed only under its first tile, though it may reach further: one of size 4 at x = 9 covers
  // tiles up to 12, in the next cell.
  cells[Cell(x / kCell, y / kCell)].pieces.push_back(number - 1);
  return true;
}

void LandLayout::PlacePieces() {
  const bool isBlack = kind == Kind::Black;
  const auto wood = isBlack ? ToolWorld::WONDER_FOREST : ToolWorld::FOREST;
  const auto open = isBlack ? ToolWorld::WONDER_LAND : ToolWorld::PLAIN;
  auto any = [this](std::initializer_list<int> looks) {
    // Chance() is below 1, so the index stays inside the list. A look named twice is twice as
    // likely.
    return looks.begin()[static_cast<size_t>(Chance() * static_cast<float>(looks.size()))];
  };
  // Thrown at random, so that nothing stands in rows.
  auto scatter = [&](int count, int size, auto place) {
    for (int i = 0; i < count; ++i) {
      const int x = static_cast<int>(Chance() * kLength), y = static_cast<int>(Chance() * kLength);
      const float half = static_cast<float>(size) / 2;
      place(x, y, Vector2(static_cast<float>(x) + half, static_cast<float>(y) + half));
    }
  };

  // The largest come first, while there is room; smaller ones then take what is left. Most tries
  // fail, which is why there are so many.
  scatter(6000, 4, [&](int x, int y, Vector2 at) {
    if (Ridges(at) < 0.845f) return;
    Place(isBlack ? any({DarkPeakA, DarkPeakB}) : any({MassifA, MassifB, MassifC, MassifD}), 4,
          ToolWorld::MOUNTAIN, x, y, 0.6f);
  });
  scatter(14000, 3, [&](int x, int y, Vector2 at) {
    if (Woods(at) < 0.58f || Dryness(at) > 0.66f) return;
    Place(isBlack ? any({DeadWoodA, DeadWoodB}) : any({ForestA, ForestB, ForestC}), 3, wood, x, y, 0.6f);
  });
  if (!isBlack) {
    // A slightly lower limit than for the forests lets copses fill the gaps between them and fray
    // their edges.
    scatter(14000, 2, [&](int x, int y, Vector2 at) {
      if (Woods(at) > 0.57f && Dryness(at) < 0.66f) Place(Copse, 2, wood, x, y, 0.5f);
    });
    scatter(240, 3, [&](int x, int y, Vector2 at) {
      // Knolls keep the type of open land, though their tiles are taken for other pieces.
      if (Dryness(at) < 0.6f) Place(any({KnollA, KnollB}), 3, open, x, y, 0.5f);
    });
  }
  scatter(1300, 1, [&](int x, int y, Vector2 at) {
    if (isBlack) {
      // The look is drawn before the try may be dropped, so both cases use the same number of
      // chances up to here.
      const int look = any({DeadTree, DeadTree, DeadTree, DarkRock, DarkRock, BonesA, RuinA});
      if (Chance() > 0.6f) return;
      Place(look, look == RuinA ? 3 : look == DarkRock ? 2 : 1, look == DeadTree ? wood : open, x, y, 0.4f);
    } else if (Dryness(at) > 0.64f) {
      if (Chance() < 0.6f) Place(any({CactusA, CactusA, BonesA, RockA}), 1, open, x, y, 0.4f);
    } else if (Woods(at) > 0.48f || Chance() < 0.35f) {
      const int look = any({TreeA, TreeB, TreeA, BushA, RockA, RockB, StumpA});
      Place(look, 1, look == TreeA || look == TreeB ? wood : open, x, y, 0.4f);
    }
  });
}
