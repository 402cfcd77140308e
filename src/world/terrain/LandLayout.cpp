#include "world/terrain/LandLayout.h"

#include <algorithm>
#include <cmath>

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
  return (value % size + size) % size;
}

float Hash(int x, int y, int seed) {
  uint32_t h = static_cast<uint32_t>(x) * 374761393u + static_cast<uint32_t>(y) * 668265263u +
               static_cast<uint32_t>(seed) * 2246822519u;
  h = (h ^ (h >> 13)) * 1274126177u;
  return static_cast<float>((h ^ (h >> 16)) >> 8) / static_cast<float>(1 << 24);
}

float Smooth(float t) {
  return t * t * (3 - 2 * t);
}

// Soft hills of 0 to 1, so many of them along a block, which join on every side.
float Noise(Vector2 at, int count, int seed) {
  const float x = at.x / kLength * static_cast<float>(count), y = at.y / kLength * static_cast<float>(count);
  const int left = static_cast<int>(std::floor(x)), low = static_cast<int>(std::floor(y));
  const float right = Smooth(x - std::floor(x)), up = Smooth(y - std::floor(y));
  auto corner = [&](int dx, int dy) { return Hash(Wrap(left + dx, count), Wrap(low + dy, count), seed); };
  return Lerp(Lerp(corner(0, 0), corner(1, 0), right), Lerp(corner(0, 1), corner(1, 1), right), up);
}

// 0 below the first value, 1 above the second.
float Between(float low, float high, float value) {
  return Smooth(Clamp01((value - low) / (high - low)));
}

// What grows or lies where.
float Woods(Vector2 at) {
  return Noise(at, 11, 1) * 0.65f + Noise(at, 29, 2) * 0.35f;
}
float Heights(Vector2 at) {
  return Noise(at, 7, 3) * 0.7f + Noise(at, 23, 4) * 0.3f;
}
float Dryness(Vector2 at) {
  return Noise(at, 6, 5) * 0.75f + Noise(at, 24, 6) * 0.25f;
}

// Two rivers cross each block; they leave it where they enter the next.
float RiverAcross(float x) {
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

enum Looks : int {
  MountainA,
  MountainB,
  MountainC,
  HillA,
  HillB,
  ForestA,
  ForestB,
  ForestC,
  TreeA,
  TreeB,
  BushA,
  RockA,
  RockB,
  CactusA,
  BonesA,
  StumpA,
  DeadForestA,
  DeadForestB,
  DeadTree,
  DarkMountain,
  DarkRock,
  RuinA,
};

}  // namespace

const std::vector<LandLayout::Look>& LandLayout::Looks() {
  constexpr uint32_t kPlain = 0xFFFFFF, kDead = 0xA79A9C, kDark = 0xA8A0A6;
  static const std::vector<Look> looks = {
      {"mountain_1", 1.05f, kPlain}, {"mountain_2", 1, kPlain},    {"mountain_4", 0.85f, kPlain},
      {"hill_1", 1.1f, kPlain},      {"hill_2", 0.95f, kPlain},    {"forest_1", 1, kPlain},
      {"forest_2", 1, kPlain},       {"forest_5", 1, kPlain},      {"tree_1", 0.95f, kPlain},
      {"pine_1", 0.95f, kPlain},     {"bush_1", 1.3f, kPlain},     {"rock_1", 0.8f, kPlain},
      {"boulder_1", 0.8f, kPlain},   {"cactus_1", 1, kPlain},      {"bones_1", 1.2f, kPlain},
      {"stump_1", 1, kPlain},        {"forest_3", 1, kDead},       {"forest_9", 1, kDead},
      {"pine_3", 1, kDead},          {"mountain_3", 0.95f, kDark}, {"boulder_2", 1, kDark},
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
const LandLayout& LandLayout::Sea() {
  static const auto* layout = new LandLayout(Kind::Sea);
  return *layout;
}
const LandLayout& LandLayout::At(int mapX, int mapY) {
  constexpr int kFirst = WorldMapDef::BlackBlockPosition.x, kEnd = kFirst + kSize;
  const bool isBlack = mapX >= kFirst && mapX < kEnd && mapY >= kFirst && mapY < kEnd;
  return isBlack ? Black() : Normal();
}

LandLayout::LandLayout(Kind kind)
    : kind(kind),
      types(kSize * kSize, kind == Kind::Black ? ToolWorld::WONDER_LAND : ToolWorld::PLAIN),
      pieceOf(kSize * kSize),
      cells(kCells * kCells) {
  PaintSoil();
  if (kind != Kind::Sea) {
    PaintRivers();
    PaintLakes();
    PlacePieces();
    PaintTufts();
  }
  for (CellData& cell : cells) {
    for (Paint& paint : cell.paints) {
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
  random = random * 1664525u + 1013904223u;
  return static_cast<float>(random >> 8) / static_cast<float>(1 << 24);
}

// ---- the ground

LandLayout::Paint& LandLayout::PaintAround(int layer, Vector2 place) {
  auto cell = [](float at) { return Wrap(static_cast<int>(std::floor(at / kCell)), kCells); };
  return cells[Cell(cell(place.x), cell(place.y))].paints[static_cast<size_t>(layer)];
}

void LandLayout::PaintSoil() {
  constexpr int kStep = 2, kPoints = kCell / kStep + 1;
  auto colorAt = [this](int x, int y) {
    const Vector2 at{static_cast<float>(x), static_cast<float>(y)};
    const float patch = Hash(Wrap(x, kSize), Wrap(y, kSize), 9);
    if (kind == Kind::Sea) return Lerp(kDeep, kDeepShade, patch);
    Color color = Lerp(kLawn, kLawnShade, patch);
    color = Lerp(color, kWood, Between(0.5f, 0.62f, Woods(at)) * 0.75f);
    color = Lerp(color, kSand, Between(0.6f, 0.74f, Dryness(at)) * 0.85f);
    color = Lerp(color, kScree, Between(0.56f, 0.7f, Heights(at)) * 0.7f);
    if (kind == Kind::Normal) return color;
    // The dark land takes over a little way inside its edge.
    const float edge = std::min({at.x, at.y, kLength - at.x, kLength - at.y});
    return Lerp(color, Lerp(kAsh, kAshShade, patch),
                Between(1, 12, edge + 5 * Noise(at, 40, 8) * Clamp01(edge)));
  };
  for (int cellX = 0; cellX < kCells; ++cellX) {
    for (int cellY = 0; cellY < kCells; ++cellY) {
      Paint& paint = cells[Cell(cellX, cellY)].paints[0];
      for (int i = 0; i < kPoints * kPoints; ++i) {
        const int x = cellX * kCell + i / kPoints * kStep, y = cellY * kCell + i % kPoints * kStep;
        paint.points.push_back({static_cast<float>(x), static_cast<float>(y)});
        paint.colors.push_back(colorAt(x, y));
      }
      for (int x = 0; x + 1 < kPoints; ++x) {
        for (int y = 0; y + 1 < kPoints; ++y) {
          const int corner = x * kPoints + y, next = corner + kPoints;
          paint.triangles.insert(paint.triangles.end(),
                                 {corner, corner + 1, next + 1, corner, next + 1, next});
        }
      }
    }
  }
}

void LandLayout::Fill(int layer, const std::vector<Vector2>& outline, const Color& color) {
  Vector2 middle;
  for (Vector2 point : outline) middle += point / static_cast<float>(outline.size());
  Paint& paint = PaintAround(layer, middle);
  const auto first = static_cast<int>(paint.points.size()), count = static_cast<int>(outline.size());
  paint.points.insert(paint.points.end(), outline.begin(), outline.end());
  paint.colors.insert(paint.colors.end(), outline.size(), color);
  for (int i = 2; i < count; ++i) {
    paint.triangles.insert(paint.triangles.end(), {first, first + i - 1, first + i});
  }
}

void LandLayout::Ribbon(int layer, const std::vector<Vector2>& way, float width, const Color& color) {
  auto side = [&](size_t i) {
    const Vector2 along = way[std::min(i + 1, way.size() - 1)] - way[i > 0 ? i - 1 : 0];
    return Vector2(-along.y, along.x) * (width / 2 / std::max(along.Length(), 0.01f));
  };
  for (size_t i = 1; i < way.size(); ++i) {
    const Vector2 before = side(i - 1), after = side(i);
    Fill(layer, {way[i - 1] - before, way[i - 1] + before, way[i] + after, way[i] - after}, color);
  }
}

void LandLayout::PaintRivers() {
  const bool isBlack = kind == Kind::Black;
  const Color bank = isBlack ? Rgb(0x6D6157) : Rgb(0xD8CF93), water = isBlack ? Rgb(0x4B5A6E) : paint::Lake,
              light = isBlack ? Rgb(0x5E7086) : Rgb(0x7CC6E0);
  constexpr float kStep = 2.5f, kWidth = 3.4f;
  for (bool isAcross : {true, false}) {
    std::vector<Vector2> way;
    // One step more on either side, so that the ends have the direction of the whole.
    for (float at = -kStep; at <= kLength + kStep * 1.5f; at += kStep) {
      way.push_back(isAcross ? Vector2(at, RiverAcross(at)) : Vector2(RiverAlong(at), at));
      for (float x = -kWidth / 2; x <= kWidth / 2; x += 0.8f) {
        for (float y = -kWidth / 2; y <= kWidth / 2; y += 0.8f) {
          const Vector2 wet = way.back() + Vector2(x, y);
          types[Index(Wrap(static_cast<int>(std::floor(wet.x)), kSize),
                      Wrap(static_cast<int>(std::floor(wet.y)), kSize))] = ToolWorld::LAKE;
        }
      }
    }
    const std::vector<Vector2> inside(way.begin() + 1, way.end() - 1);
    Ribbon(2, inside, kWidth + 1.3f, bank);
    Ribbon(3, inside, kWidth, water);
    Ribbon(4, inside, kWidth * 0.36f, light);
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
    Fill(1, outer, Rgb(0x6B6159));
    Fill(1, inner, Rgb(0xA59A8C));
    return;
  }
  int seed = 50;
  for (const Lake& lake : kLakes) {
    ++seed;
    auto outline = [&](float grown) {
      std::vector<Vector2> points;
      for (int i = 0; i < 28; ++i) {
        const float angle = static_cast<float>(i) / 28 * 2 * kPi;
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
    const bool isDry = Dryness(place) > 0.64f || Heights(place) > 0.6f;
    if (i % 3 || isDry || isBlack) {
      const Color shade = isBlack ? kAshShade * 0.88f : isDry ? Rgb(0xC9B988) : kLawnShade * 0.93f;
      const float size = 0.25f + 0.6f * Chance();
      std::vector<Vector2> tuft;
      for (int corner = 0; corner < 7; ++corner) {
        const float angle = static_cast<float>(corner) / 7 * 2 * kPi;
        tuft.push_back(place + Vector2(std::cos(angle), std::sin(angle)) * size);
      }
      Fill(1, tuft, shade);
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
  if (x < 0 || y < 0 || x + size > kSize || y + size > kSize) return false;
  for (int dx = 0; dx < size; ++dx) {
    for (int dy = 0; dy < size; ++dy) {
      if (TypeAt(x + dx, y + dy) == ToolWorld::LAKE || pieceOf[Index(x + dx, y + dy)]) return false;
    }
  }
  const float half = static_cast<float>(size) / 2;
  const Vector2 place{static_cast<float>(x) + half + (Chance() - 0.5f) * jitter,
                      static_cast<float>(y) + half + (Chance() - 0.5f) * jitter};
  const float toThrone = (place - Vector2(kLength / 2, kLength / 2)).Length();
  if (kind == Kind::Black && toThrone < 12 + half) return false;
  pieces.push_back({static_cast<uint8_t>(look), static_cast<uint8_t>(size), {x, y}, place});
  const auto number = static_cast<int>(pieces.size());
  for (int dx = 0; dx < size; ++dx) {
    for (int dy = 0; dy < size; ++dy) {
      pieceOf[Index(x + dx, y + dy)] = static_cast<int16_t>(number);
      types[Index(x + dx, y + dy)] = type;
    }
  }
  cells[Cell(x / kCell, y / kCell)].pieces.push_back(number - 1);
  return true;
}

void LandLayout::PlacePieces() {
  const bool isBlack = kind == Kind::Black;
  const auto wood = isBlack ? ToolWorld::WONDER_FOREST : ToolWorld::FOREST;
  const auto open = isBlack ? ToolWorld::WONDER_LAND : ToolWorld::PLAIN;
  auto any = [this](std::initializer_list<int> looks) {
    return looks.begin()[static_cast<size_t>(Chance() * static_cast<float>(looks.size()))];
  };
  auto at = [](int x, int y) { return Vector2(static_cast<float>(x), static_cast<float>(y)); };

  for (int x = 0; x < kSize; x += 4) {
    for (int y = 0; y < kSize; y += 4) {
      const float height = Heights(at(x + 2, y + 2));
      if (height > 0.655f && Chance() < 0.8f) {
        Place(isBlack ? DarkMountain : any({MountainA, MountainB, MountainC}), 4, ToolWorld::MOUNTAIN, x, y,
              0.8f);
      } else if (height > 0.6f && Chance() < 0.5f && !isBlack) {
        Place(any({HillA, HillB}), 3, ToolWorld::MOUNTAIN, x, y, 0.8f);
      }
    }
  }
  for (int x = 0; x < kSize; x += 3) {
    for (int y = 0; y < kSize; y += 3) {
      const float density = Woods(at(x + 1, y + 1));
      const bool isDry = Dryness(at(x + 1, y + 1)) > 0.66f;
      if (density > 0.58f && !isDry && Chance() < 0.88f) {
        Place(isBlack ? any({DeadForestA, DeadForestB}) : any({ForestA, ForestB, ForestC}), 3, wood, x, y, 1);
      }
    }
  }
  for (int i = 0; i < 1500; ++i) {
    const int x = static_cast<int>(Chance() * kLength), y = static_cast<int>(Chance() * kLength);
    if (isBlack) {
      const int look = any({DeadTree, DeadTree, DarkRock, BonesA, RuinA});
      Place(look, look == RuinA ? 3 : look == DarkRock ? 2 : 1, look == DeadTree ? wood : open, x, y, 0.4f);
    } else if (Dryness(at(x, y)) > 0.64f) {
      if (i % 2) Place(any({CactusA, CactusA, BonesA, RockA}), 1, open, x, y, 0.4f);
    } else if (Woods(at(x, y)) > 0.48f || i % 3 == 0) {
      const int look = any({TreeA, TreeB, TreeA, BushA, RockA, RockB, StumpA});
      Place(look, 1, look == TreeA || look == TreeB ? wood : open, x, y, 0.4f);
    }
  }
}
