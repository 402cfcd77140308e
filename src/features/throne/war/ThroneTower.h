// The four towers around a kingdom's throne.
#pragma once

#include "core/RectPoint.h"
#include "world/GridClickInfo.h"

struct ThroneTower {
  Vector2Int tile;    // in its kingdom
  int building;       // its row in ConfWorldBuilding
  const char* name;   // texts' keys
  const char* bonus;  // what it gives its holders

  // The one on this tile, or none. A tower may cover more tiles than the one that it is known by.
  static const ThroneTower* At(const GridClickInfo& tile);
  static const ThroneTower* Of(const pb::WorldPointMsg& point);
  // A tower's own tile when this is its first one, by which records name it; else the tile itself.
  static Vector2Int KnownTile(Vector2Int first);
};
