/*
 * Copies the server's message about one troop type into a plain struct, and answers from that
 * copy.
 */
#include "player/UserArmyMsg.h"

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "proto/CommonMsg.pb.h"

void UserArmyMsg::CloneFrom(const pb::UserArmyMsg& other) {
  armyId = other.armyid();
  freeCount = other.freecount();
  march = other.march();
  wounded = other.wounded();
  healing = other.healing();
  training = other.training();
  trainFinishTime = other.trainfinishtime();
  healFinishTime = other.healfinishtime();
  hiding = other.hiding();
  hidingFinishTime = other.hidingfinishtime();
}

const ConfArmy::Item* UserArmyMsg::ArmyConfig() const {
  return ConfigLoader::Row<ConfArmy>(armyId);
}

bool UserArmyMsg::CanTrainGet() const {
  // The finishing second itself doesn't count yet: with a finish at 1000 this turns true at 1001.
  // With nothing in training the finish time is ignored.
  return training >= 1 && trainFinishTime < TimeUtils::GetCurrentTimeSec();
}
