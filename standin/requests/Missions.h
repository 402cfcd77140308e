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
  Gather = 6,      // a resource
  Hunt = 8,        // a monster by its row
  Heal = 10,
  Research = 14,
  Wish = 20,
  HelpAllies = 32,
  Donate = 33,
  Upgrade = 44,
  GatherOnce = 48,
  TrainKind = 47,  // infantry, gunners, ...
  HuntAny = 52,
  SpeedUp = 66,
  Train = 68,
  Spin = 83,  // the slot machine
  // Only events count these.
  VisitNpc = 1000,  // by its row
  Defeat,           // soldiers of others, by their power
  Gain,             // a resource or item, as a reward
};

void Count(Player& player, Goal goal, int what = 0, int64_t amount = 1);

// Hears all of it too: events count what the player does.
class Listener {
 public:
  explicit Listener(void (*function)(Player&, Goal, int what, int64_t amount));
};

}  // namespace Missions
