// What a report says of those who hold a building, the throne or one of its towers.
#pragma once

#include "world/panels/troops/RallyGridItem.h"

namespace pb {
class ScoutReprot;
}

struct Garrison {
  Garrison() = default;
  Garrison(const pb::ScoutReprot& report, const GridClickInfo& tile);
  // A last row for the player, unless he is there or so many have taken all places.
  void OfferPlace(int64_t taken, const GridClickInfo& tile);

  std::vector<RallyUIItem> rows;  // the leader first, the others as they have come
  int64_t members = 0;            // who have arrived
  int64_t soldiers = 0, ledByLeader = 0, load = 0;
  bool hasPlayer = false, isLedByPlayer = false;
};
