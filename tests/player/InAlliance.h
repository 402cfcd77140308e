// The player's alliance, without a server that takes him in.
#pragma once

#include "features/alliance/NewAllianceManager.h"
#include "player/PlayerInfo.h"

inline void BeInAlliance(int id) {
  NewAllianceManager::instance().AllianceId = id;
  PlayerInfo::SetAllianceId(id);
}
