/*
 * Works out who owns each tile from the claims of the buildings, then walks round the land for its
 * borders. `Add` and `Remove` touch only `builds`; the tiles, `buildsSorted` and `allTerritories`
 * keep their last state until `ClaimTiles` renews them. `TraceBorders` has to follow it, as it
 * goes by the sorted list and fills the territories. A negative owner marks a traced left side, so
 * alliance ids must be above 0.
 */
#include "world/territory/WorldMapATGrid.h"

#include <algorithm>

namespace {

constexpr bool IsKnown(int buildId) {
  // Any number in the range passes, so 1220101 counts too.
  return buildId >= AllianceBuildId::ALLIANCE_FORT && buildId <= AllianceBuildId::ALLIANCE_HOSPITAL;
}

bool Contains(const RectPoint& box, int x, int y) {
  return x >= box.min.x && x <= box.max.x && y >= box.min.y && y <= box.max.y;
}

}  // namespace

// ---- buildings

void WorldMapATGrid::Add(const Building& building) {
  const int id = WorldMapUtils::PointToId(building.x, building.y);
  if (builds.contains(id)) return;
  builds[id] = building;
  changed = true;
}

void WorldMapATGrid::Remove(int x, int y) {
  if (!WorldMapUtils::IsInKingdom(x, y)) return;
  if (builds.erase(WorldMapUtils::PointToId(x, y)) > 0) changed = true;
}

void WorldMapATGrid::Clear() {
  changed |= !builds.empty();
  builds.clear();
}

// Forts are two tiles wide, and reach one farther.
RectPoint WorldMapATGrid::ClaimOf(const Building& building) {
  constexpr int kReach = WorldMapDef::WorldAllianceFlagRange;
  // With a reach of R, a flag claims x - R to x + R. A fort goes on to x + R + 1, as it stands on
  // x and x + 1.
  const int far = building.buildId == AllianceBuildId::ALLIANCE_FORT ? kReach + 1 : kReach;
  return {{std::max(building.x - kReach, 0), std::max(building.y - kReach, 0)},
          {std::min(building.x + far, kSide - 1), std::min(building.y + far, kSide - 1)}};
}

template<class Visit>
void WorldMapATGrid::ForEachClaimed(const Building& building, Visit visit) {
  const RectPoint box = ClaimOf(building);
  for (int x = box.min.x; x <= box.max.x; ++x) {
    for (int y = box.min.y; y <= box.max.y; ++y) visit(x, y);
  }
}

// ---- processing

void WorldMapATGrid::ClaimTiles() {
  for (const Building& building : buildsSorted) {
    // By the old list, since a building removed meanwhile is only there. This also wipes the marks
    // of the last tracing.
    ForEachClaimed(building, [&](int x, int y) { At(x, y) = 0; });
  }
  buildsSorted.clear();
  allTerritories.clear();
  for (const auto& [id, building] : builds) {
    buildsSorted.push_back(building);
    TerritoryInfo& info = allTerritories[building.aId];
    info.allianceId = building.aId;
    info.territories[id] = building;
  }
  // Stable, so buildings of the same time keep their order from `builds`. The first to claim a
  // tile gets it.
  std::ranges::stable_sort(buildsSorted, {}, &Building::time);
  for (const Building& building : buildsSorted) {
    ForEachClaimed(building, [&](int x, int y) {
      if (int& owner = At(x, y); owner == 0) owner = building.aId;
    });
  }
  changed = false;
}

void WorldMapATGrid::TraceBorders() {
  for (const Building& building : buildsSorted) {
    TerritoryInfo* info = allTerritories.TryGetValue(building.aId);
    // Every line has a left side of a tile somewhere.
    ForEachClaimed(building, [&](int x, int y) {
      // A traced tile holds the negative id, so a line with several left sides isn't followed
      // twice, nor is a tile that two buildings claim.
      if (At(x, y) == building.aId && OwnerOf(x - 1, y) != building.aId) {
        info->borders.push_back(Follow(x, y));
      }
    });
  }
}

int WorldMapATGrid::OwnerOf(int x, int y) const {
  if (!WorldMapUtils::IsInKingdom(x, y)) return 0;
  const std::unique_ptr<Square>& square = squares[SquareOf(x, y)];
  return square ? std::abs((*square)[PlaceOf(x, y)]) : 0;
}

// Walks along the land's edge, from the left side of this tile upwards until it comes there again.
WorldMapATGrid::Border WorldMapATGrid::Follow(int x, int y) {
  enum { Up, Right, Down, Left };
  constexpr Vector2Int kSteps[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}};
  constexpr Vector2Int kEnds[] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};  // corners of the tile
  const int owner = At(x, y);
  Border border;
  Vector2Int tile{x, y};
  int way = Up;
  do {
    if (way == Up) At(tile.x, tile.y) = -owner;
    const Vector2Int ahead{tile.x + kSteps[way].x, tile.y + kSteps[way].y};
    const Vector2Int toLeft = kSteps[(way + 3) % 4];
    const Vector2Int corner{tile.x + kEnds[way].x, tile.y + kEnds[way].y};
    // Asked first, so tiles that touch only at a corner are not joined. A lone tile (3, 5) turns
    // here four times: (3, 6), (4, 6), (4, 5), (3, 5).
    if (OwnerOf(ahead.x, ahead.y) != owner) {
      border.push_back(corner);
      way = (way + 1) % 4;
    } else if (OwnerOf(ahead.x + toLeft.x, ahead.y + toLeft.y) == owner) {
      border.push_back(corner);
      tile = {ahead.x + toLeft.x, ahead.y + toLeft.y};
      way = (way + 3) % 4;
    } else {
      tile = ahead;
    }
  } while (!(tile == Vector2Int{x, y} && way == Up));
  return border;
}

// ---- placing

bool WorldMapATGrid::IsPosConstructValid(int x, int y, int buildId, int myAlliance) const {
  if (!IsKnown(buildId)) return false;
  auto claims = [&](const Building& one) { return IsKnown(one.buildId) && Contains(ClaimOf(one), x, y); };
  // The oldest claim of a known kind decides, as of the last `ClaimTiles`; what was added since
  // doesn't count yet.
  auto first = std::ranges::find_if(buildsSorted, claims);
  if (first == buildsSorted.end()) return buildId == AllianceBuildId::ALLIANCE_FORT;
  return first->aId == myAlliance;
}
