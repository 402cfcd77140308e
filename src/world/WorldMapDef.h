// The measures of the world map, and how its tiles are counted.
//
// A kingdom has 1200 x 1200 tiles. On the plane of all kingdoms the player's own one covers 0 to 1199 on both
// axes, and its neighbours lie around it, so a world tile may be negative or larger; WorldServerList tells
// the kingdom and the tile in it. In the scene, world tile (x, y) is the unit square from (x, 0, y) on.
#pragma once

#include <cmath>

#include "core/RectPoint.h"
#include "engine/values/Math.h"

struct WorldMapDef {
  static constexpr Vector2Int WorldMapSize{1200, 1200};
  // Blocks of ground.
  static constexpr Vector2Int BlockSize{240, 240}, BlockSizeHalf{120, 120}, WorldBlockIndexRange{5, 5};
  static constexpr Vector2Int BlackBlockPosition{480, 480};  // the first tile of the middle block, black land
  static constexpr Vector2Int BlockGridPieceCount{24, 24};   // point grids in a block
  // Grids of points, as they are asked for and told.
  static constexpr Vector2Int PointGridSize{10, 10}, PointGridCount{120, 120};
  static constexpr Vector2Int PointGridIdxRange{0, 119};  // lowest and highest

  static constexpr Vector2Int CameraViewRange{20, 20};       // from the focus, for blocks of ground
  static constexpr Vector2Int WorldWhiteGridOffset{10, 10};  // from the kingdom's edge
  static constexpr Vector2Int BackCitySize{5, 6};  // from the own city: the way home hides below, shows above

  static constexpr Vector2Int WorldThronePos{600, 600};
  static constexpr Vector2Int WorldThronePosByServer{598, 598};  // the throne's own tile
  static constexpr Vector2Int WorldTower1{604, 604}, WorldTower2{595, 595}, WorldTower3{604, 595},
      WorldTower4{595, 604};

  static constexpr Vector3 WorldUp{0, 0, 1};
  static constexpr int DistancePara = 35;  // of the time that a march takes

  // Sides in tiles, and how far the land of an alliance's buildings reaches.
  static constexpr int WorldCitySize = 2, WorldAllianceFortSize = 2, WorldAllianceFlagSize = 1;
  static constexpr int WorldAllianceFortRange = 7, WorldAllianceFlagRange = 6;
  static constexpr int TerritoryGridMaxLen = 1200, TerritoryGridOffset = 1, TerritoryBaseRange = 14;
};

struct WorldMapUtils {
  // The world tile under a place of the scene.
  static Vector2Int PositionToPoint(Vector3 place) {
    return {static_cast<int>(std::floor(place.x)), static_cast<int>(std::floor(place.z))};
  }
  // A tile's number, unique within its kingdom.
  static constexpr int PointToId(int x, int y) { return x * WorldMapDef::WorldMapSize.x + y; }
  static constexpr Vector2Int IdToPoint(int id) {
    return {id / WorldMapDef::WorldMapSize.x, id % WorldMapDef::WorldMapSize.x};
  }
  static constexpr bool IsInKingdom(int x, int y) {
    return x >= 0 && y >= 0 && x < WorldMapDef::WorldMapSize.x && y < WorldMapDef::WorldMapSize.y;
  }
};
