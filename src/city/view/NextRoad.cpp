/*
 * Picks the cell for the next piece of road by stepping from the last one. After first lets
 * FollowNeighbours turn the remembered direction away from the road already there, then takes the
 * first free side and remembers it for the next call.
 */
#include "city/view/NextRoad.h"

#include <algorithm>

#include "city/CityManager.h"

namespace {

using Side = CityGrid::NeighourType;

Side Opposite(Side side) {
  switch (side) {
    case Side::Left:
      return Side::Right;
    case Side::Right:
      return Side::Left;
    case Side::Up:
      return Side::Down;
    default:
      return Side::Up;
  }
}

Cell Step(Side side) {
  switch (side) {
    case Side::Left:
      return {0, -1};
    case Side::Right:
      return {0, 1};
    case Side::Up:
      return {1, 0};
    default:
      return {-1, 0};
  }
}

}  // namespace

void NextRoad::FollowNeighbours(const BaseBuilding& piece) {
  const std::vector<Side> sides = CityManager::instance().GetNeighourWalls(piece);
  auto has = [&](Side side) { return std::find(sides.begin(), sides.end(), side) != sides.end(); };
  // It ends a road that grows this way.
  if (has(Opposite(CurWallType)) && !has(CurWallType)) return;
  // With a neighbour on the Left alone, the direction becomes Right. If several sides fit, the
  // last in this list wins; if none does, the direction stays.
  for (Side side : {Side::Up, Side::Right, Side::Down, Side::Left}) {
    if (has(Opposite(side)) && !has(side)) CurWallType = side;
  }
}

std::optional<Cell> NextRoad::After(const BaseBuilding& piece) {
  FollowNeighbours(piece);
  // The remembered direction is tried first; meeting it again later in the list does no harm, as
  // its cell was taken.
  for (Side side : {CurWallType, Side::Up, Side::Right, Side::Left, Side::Down}) {
    Cell cell = piece.StartPos() + Step(side);
    if (CityManager::instance().BuildingAt(cell) > 0) continue;
    CurWallType = side;
    return cell;
  }
  return std::nullopt;
}
