// What the world map asks of the king's hall and of the little throne's event. Who builds them puts the call
// where it is asked for, and deletes it here.
#pragma once

#include <functional>

#include "world/GridClickInfo.h"

struct ThroneHooks {
  std::function<void(int serverId)> openKingHall = [](int) {};
  std::function<void(const GridClickInfo&)> aimSkill = [](const GridClickInfo&) {};

  inline static ThroneHooks& Instance() {
    static ThroneHooks hooks;
    return hooks;
  }
};
