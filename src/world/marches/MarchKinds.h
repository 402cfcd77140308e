// Kinds of marches that belong together, by pb::WorldMarchResp::MarchType.
#pragma once

#include <algorithm>

#include "proto/WorldMsg.pb.h"

struct MarchKinds {
  using March = pb::WorldMarchResp;

  // Others join it before it sets out.
  static constexpr bool LeadsRally(int type) {
    return IsOneOf(type, {March::ALLIANCE_RALLY_BATTLE, March::RALLY_BOSS, March::RALLY_KING_WAR,
                          March::BOSS_CALL_PERSONAL_WAR, March::BOSS_CALL_ALLIANCE_WAR,
                          March::ROOKIE_BOSS_PERSONAL_WAR, March::KING_CITY_LEADER_MARCH});
  }
  // Goes with its leader once both have met.
  static constexpr bool FollowsLeader(int type) {
    return IsOneOf(type, {March::ALLIANCE_RALLY_ASSEMBLY, March::RALLY_BOSS_JOINER,
                          March::RALLY_KING_WAR_JOINER, March::KING_JOIN_MARCH});
  }
  static constexpr bool IsOfRally(int type) {
    return LeadsRally(type) || FollowsLeader(type) ||
           IsOneOf(type, {March::BOSS_CALL_PERSONAL_WAR_JOINER, March::BOSS_CALL_ALLIANCE_WAR_JOINER,
                          March::ROOKIE_BOSS_PERSONAL_WAR_JOINER});
  }
  // Carries goods, or only its lord, so that there are no troops to look at.
  static constexpr bool IsWithoutTroops(int type) {
    return IsOneOf(type,
                   {March::ALLIANCE_TRADE, March::WAREHOUSE_STORE, March::WAREHOUSE_FETCH, March::NPC_VISIT});
  }
  static constexpr bool IsOneOf(int type, std::initializer_list<int> types) {
    return std::find(types.begin(), types.end(), type) != types.end();
  }
};
