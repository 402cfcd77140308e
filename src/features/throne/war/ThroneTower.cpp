/*
 * Tells which tower belongs to a place by testing whether a tower's known tile lies in a square
 * that starts at a given corner. The lookups differ in corner and side, and the pointers they
 * return lead into a constant table, so nobody has to free them.
 */
#include "features/throne/war/ThroneTower.h"

#include <algorithm>

#include "proto/WorldMsg.pb.h"
#include "world/WorldMapDef.h"
#include "world/WorldServerList.h"

namespace {

constexpr ThroneTower kTowers[] = {{WorldMapDef::WorldTower1, 1440004, "2440004", "kingbattle_des14"},
                                   {WorldMapDef::WorldTower2, 1440001, "2440001", "kingbattle_des15"},
                                   {WorldMapDef::WorldTower3, 1440003, "2440003", "kingbattle_des16"},
                                   {WorldMapDef::WorldTower4, 1440002, "2440002", "kingbattle_des17"}};

const ThroneTower* Find(Vector2Int low, int side) {
  for (const ThroneTower& tower : kTowers) {
    const int x = tower.tile.x - low.x, y = tower.tile.y - low.y;
    // The far edge is excluded: from (10, 10) with side 2 a tower at (11, 11) fits, one at (12,
    // 11) doesn't.
    if (x >= 0 && x < side && y >= 0 && y < side) return &tower;
  }
  return nullptr;
}

}  // namespace

const ThroneTower* ThroneTower::Of(const pb::WorldPointMsg& point) {
  // A width of 0 would make an empty square that matches nothing, so it counts as 1.
  return Find({point.point().x(), point.point().y()}, std::max(point.width(), 1));
}

Vector2Int ThroneTower::KnownTile(Vector2Int first) {
  constexpr int kSide = 2;
  const ThroneTower* tower = Find(first, kSide);
  return tower ? tower->tile : first;
}

const ThroneTower* ThroneTower::At(const GridClickInfo& tile) {
  // Without a message the size is unknown, so only the tower's known tile itself matches.
  return tile.pointMsg ? Of(*tile.pointMsg) : Find(WorldServerList::ResizeToMapPos(tile.x, tile.y), 1);
}
