// What the world map asks of its parts that the game doesn't have yet, with the answer of a map without them.
// Who builds a part puts the call of its manager where the hook is called, and deletes the hook.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "engine/scene/SceneObject.h"
#include "world/GridClickInfo.h"

struct WorldHooks {
  // The throne's war.
  std::function<bool()> isThroneAtWar = [] { return false; };  // its music plays on the map
  std::function<bool()> isThroneOpen = [] { return false; };
  enum class ThroneState { Unknown = -1, LittleWar, Announced, KingBattle, KingSetting, King };
  std::function<ThroneState()> throneState = [] { return ThroneState::Unknown; };
  std::function<void(int serverId)> openKingHall = [](int) {};
  std::function<bool()> isFirstThroneWar = [] { return false; };  // of this kingdom
  std::function<void(const GridClickInfo&)> aimSkill = [](const GridClickInfo&) {};
  std::function<void()> markTowerReward = [] {};  // on the event of the little throne

  // Puts the place of a bookmark into a chat. Not offered while there is none.
  std::function<void(int kingdom, int x, int y)> shareBookmark;

  inline static WorldHooks& Instance() {
    static WorldHooks hooks;
    return hooks;
  }
};
