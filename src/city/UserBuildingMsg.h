// What the server tells of one building. Times are the server's.
#pragma once

#include <cstdint>

namespace pb {
class UserBuildingMsg;
}

enum class BuildingState {
  NORMAL = 0,
  BUILDING = 1,
  UPGRADING = 2,
  DESTROY = 3,
  OnBuilding = 10,  // the player looks for its place; the server doesn't know of it yet
};

// What led to the record.
enum class OP {
  NONE,
  UPGRADE,
  UPGRADE_CANCEL,
  UPGRADE_COMPLETE,
  BUILD,
  BUILD_CANCEL,
  BUILD_COMPLETE,
  DESTROY,
  DESTROY_CANCEL,
  DESTROY_COMPLETE,
};

struct UserBuildingMsg {
  int64_t id = 0;
  int itemId = 0;  // row of ConfBuilding, which tells type and level
  BuildingState state = BuildingState::NORMAL;
  int finishTime = 0;
  int x = 0, y = 0;  // the cell where it starts
  OP op = OP::NONE;
  int collectTime = 0;
  int64_t collectNum = 0;
  int effectTime = 0;   // end of the production boost
  int effectValue = 0;  // its rate in ten-thousandths

  UserBuildingMsg() = default;
  UserBuildingMsg(const pb::UserBuildingMsg& message);
};
