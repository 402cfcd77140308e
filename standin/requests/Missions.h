// What the player does for his missions. How far buildings have come is read from the city; the rest counts
// as it happens:
//
//   Missions::Count(player, Missions::TrainTroop, rule.id, count);
#pragma once

#include "standin/Player.h"

namespace Missions {

enum Goal {
  TrainTroop = 3,  // by its row
  Collect = 5,     // a resource
  Heal = 10,
  Research = 14,
  Upgrade = 44,
  TrainKind = 47,  // infantry, gunners, ...
  SpeedUp = 66,
  Train = 68,
};

void Count(Player& player, Goal goal, int what = 0, int64_t amount = 1);

}  // namespace Missions
