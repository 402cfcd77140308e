// The land of all alliances in the player's kingdom: who owns which tile, and where the borders run.
//
// Each building claims the tiles around it. Where claims overlap, the tile belongs to the alliance whose
// building is the oldest.
#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "core/RectPoint.h"
#include "engine/values/OrderedMap.h"
#include "world/WorldMapDef.h"

// Rows of ConfAllianceBuilding.
struct AllianceBuildId {
  enum : int {
    ALLIANCE_FORT = 1220100,
    ALLIANCE_FLAG = 1220200,
    ALLIANCE_FARM = 1220300,
    ALLIANCE_WOOD = 1220400,
    ALLIANCE_STONE = 1220500,
    ALLIANCE_IRON = 1220600,
    ALLIANCE_STORE = 1220700,
    ALLIANCE_HOSPITAL = 1220800,
  };
};

class WorldMapATGrid {
 public:
  struct Building {
    int x = 0, y = 0;
    int buildId = 0;
    int time = 0;
    int aId = 0;
  };

  // A closed line along the sides of tiles, by its corners. The land lies to the right of the way, so the
  // line around a hole runs the other way round.
  using Border = std::vector<Vector2Int>;

  struct TerritoryInfo {
    int allianceId = 0;
    OrderedMap<int, Building> territories;  // by the numbers of their tiles
    std::vector<Border> borders;
  };

  // By the alliances' ids, as of the last processing.
  OrderedMap<int, TerritoryInfo> allTerritories;

  // A tile that has a building already keeps it.
  void Add(const Building& building);
  void Remove(int x, int y);
  void Clear();
  void SetChangeMark() { changed = true; }
  bool IsChanged() const { return changed; }

  // In two steps, since each takes about a millisecond: whose the tiles are, and their borders.
  void ClaimTiles();
  void TraceBorders();

  // Of the alliance that owns the tile, 0 for free land.
  int OwnerOf(int x, int y) const;
  // Whether the player's alliance may put this building there. Forts may also stand on free land.
  bool IsPosConstructValid(int x, int y, int buildId, int myAlliance) const;

 private:
  static RectPoint ClaimOf(const Building& building);
  template<class Visit>
  void ForEachClaimed(const Building& building, Visit visit);
  int& At(int x, int y) {
    std::unique_ptr<Square>& square = squares[SquareOf(x, y)];
    if (!square) square = std::make_unique<Square>();
    return (*square)[PlaceOf(x, y)];
  }
  Border Follow(int x, int y);

  static constexpr int kSide = WorldMapDef::TerritoryGridMaxLen;
  static constexpr int kSquare = 32, kSquares = (kSide + kSquare - 1) / kSquare;

  OrderedMap<int, Building> builds;    // by the numbers of their tiles
  std::vector<Building> buildsSorted;  // the oldest first, as of the last processing
  // The owners; below 0 where the line along the tile's left side has been traced. What nobody claims takes
  // up neither room nor time.
  using Square = std::array<int, static_cast<size_t>(kSquare) * kSquare>;
  static size_t SquareOf(int x, int y) { return static_cast<size_t>(x / kSquare * kSquares + y / kSquare); }
  static size_t PlaceOf(int x, int y) { return static_cast<size_t>(x % kSquare * kSquare + y % kSquare); }
  std::array<std::unique_ptr<Square>, static_cast<size_t>(kSquares) * kSquares> squares;
  bool changed = false;
};
