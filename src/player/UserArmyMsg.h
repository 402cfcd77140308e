// The player's troops of one type. Times are the server's.
#pragma once

#include <cstdint>

#include "data/tables/PlayerTables.h"

namespace pb {
class UserArmyMsg;
}

struct UserArmyMsg {
  int armyId = 0;         // row of ConfArmy
  int64_t freeCount = 0;  // at home
  int64_t march = 0;
  int64_t wounded = 0;
  int healing = 0;  // until they are collected, as the next
  int training = 0;
  int trainFinishTime = 0;
  int healFinishTime = 0;
  int hiding = 0;
  int hidingFinishTime = 0;

  void CloneFrom(const pb::UserArmyMsg& other);

  const ConfArmy::Item* ArmyConfig() const;  // null when the table has no such row
  // Whether a training is over and waits to be collected.
  bool CanTrainGet() const;
};
