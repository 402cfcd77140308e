// Where the next piece of a road goes: on in the direction in which the player builds it.
#pragma once

#include <optional>

#include "city/CityGrid.h"

class NextRoad {
 public:
  // The cell next to a new piece; none when everything around it is taken.
  std::optional<Cell> After(const BaseBuilding& piece);

 private:
  using Side = CityGrid::NeighourType;
  void FollowNeighbours(const BaseBuilding& piece);
  Side CurWallType = Side::Up;
};
