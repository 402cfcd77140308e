// What the world map asks of the throne's war, with the answers of a kingdom without one. Who builds the war
// puts the call of its manager where a question is asked, and deletes the question here.
#pragma once

#include <functional>

#include "world/GridClickInfo.h"

struct ThroneHooks {
  enum class State { Unknown = -1, LittleWar, Announced, KingBattle, KingSetting, King };
  std::function<State()> state = [] { return State::Unknown; };
  std::function<bool()> isAtWar = [] { return false; };  // its music plays on the map
  std::function<bool()> isOpen = [] { return false; };
  std::function<bool()> isFirstWar = [] { return false; };  // of this kingdom
  std::function<void(int serverId)> openKingHall = [](int) {};
  std::function<void(const GridClickInfo&)> aimSkill = [](const GridClickInfo&) {};

  inline static ThroneHooks& Instance() {
    static ThroneHooks hooks;
    return hooks;
  }
};
