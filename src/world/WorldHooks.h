// What the world map asks of its parts that the game doesn't have yet, with the answer of a map without them.
// Who builds a part puts the call of its manager where the hook is called, and deletes the hook.
#pragma once

#include <cstdint>
#include <functional>
#include <memory>

#include "engine/scene/SceneObject.h"
#include "world/GridClickInfo.h"

namespace pb {
class WorldMarchResp;
class WorldPointLoadResp;
class WorldPointMsg;
class WorldScoutStateListResp;
class WorldSearchResp;
}  // namespace pb

struct WorldHooks {
  // The marches.
  std::function<bool(int worldX, int worldY)> hasAttackingFootPrint = [](int, int) { return false; };
  std::function<bool(int64_t marchId)> isMyMarch = [](int64_t) { return false; };
  std::function<std::shared_ptr<const pb::WorldMarchResp>(int64_t marchId)> marchRecord = [](int64_t) {
    return nullptr;
  };
  // The march's troops on the map, at their present place; none while it has no line.
  std::function<SceneObject*(int64_t marchId)> marchTroop = [](int64_t) { return nullptr; };
  // The march whose army owns this collider; 0 for none.
  std::function<int64_t(const SceneObject* touched)> marchOfArmy = [](const SceneObject*) { return 0; };
  std::function<void()> leaveMarches = [] {};

  std::function<void(const pb::WorldSearchResp&)> searchTarget = [](const pb::WorldSearchResp&) {};
  std::function<void(const pb::WorldScoutStateListResp&)> takeScouts =
      [](const pb::WorldScoutStateListResp&) {};

  std::function<bool(int64_t uid)> isScouted = [](int64_t) { return false; };  // by the player, lately

  // The throne's war.
  std::function<bool()> isThroneAtWar = [] { return false; };  // its music plays on the map
  std::function<bool()> isThroneOpen = [] { return false; };
  std::function<void(const GridClickInfo&)> aimSkill = [](const GridClickInfo&) {};
  std::function<void()> markTowerReward = [] {};  // on the event of the little throne

  inline static WorldHooks& Instance() {
    static WorldHooks hooks;
    return hooks;
  }
};
