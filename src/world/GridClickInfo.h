// What the parts of the world map tell each other about a tile.
#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace pb {
class WorldPointMsg;
}
struct ShowPointInfo;

struct ToolWorld {
  enum GridType : int { PLAIN, LAKE, MOUNTAIN, FOREST, WONDER_FOREST, WONDER_LAND };
};

// One tile of the scene and what was found there.
struct GridClickInfo {
  std::shared_ptr<const pb::WorldPointMsg> pointMsg;  // none: empty ground
  ToolWorld::GridType type = ToolWorld::PLAIN;
  int k = 0;                                      // its kingdom, 0 beyond all of them
  int x = 0, y = 0;                               // the world tile
  std::shared_ptr<const ShowPointInfo> showInfo;  // the point's object and overlay, if they are shown
};

// One tile of a grid of points. The tiles that a point covers share its record.
struct PointInfo {
  std::shared_ptr<const pb::WorldPointMsg> pointMsg;
  int parent = 0;             // the number of the point's first tile; 0 on that tile itself
  std::vector<int> children;  // there: the numbers of the other tiles
};

// What the panels of an army's troops are opened with.
struct MarchArmyDetailParam {
  int64_t marchId = 0;
  int inCity = 0;
  int64_t userUid = 0;
};
