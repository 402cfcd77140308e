// What the server has told of a kingdom under its king: the player's own, or one whose hall he visits.
#pragma once

#include <optional>
#include <vector>

#include "engine/values/OrderedMap.h"
#include "proto/ActivityMsg.pb.h"

struct Kingdom {
  std::optional<pb::KingdomInfoResp> KingdomInfo;  // none until it has been asked for
  // By ConfEventKingBattleOfficial. An office without a player is vacant.
  OrderedMap<int, pb::KingdomOfficial> KingdomOfficialInfo;
  // By ConfEventKingBattleBundle: the players who have got the box.
  OrderedMap<int, std::vector<int64_t>> KingdomBoxInfo;

  int GetOfficialByUser(int64_t uid) const;  // 0: he has no office
  bool IsUserGetBox(int64_t uid) const;
  // None for a skill that the server hasn't told of.
  const pb::KingdomSkill* Skill(int id) const;
};
