// The damage that the player has done to an event's bosses, and the rewards at its thresholds. Each kind of
// boss has its own, which belongs to the kind's manager.
#pragma once

#include <string_view>
#include <vector>

#include "engine/scene/Component.h"
#include "net/ProtoDef.h"

struct BossDamageTier {
  enum State { Running, Claimable, Claimed };
  int damage = 0;
  int reward = 0;  // row of ConfReward
  State state = Running;
};

class BossDamage {
 public:
  struct Kind {
    int eventId;
    Op<pb::EmptyReq, pb::CallBossHurtUIResp> list;  // the answers of all kinds are built alike
    Op<pb::Int32Req, pb::CallBossHurtUIResp> claim;
    std::string_view changed, redPoint;      // messages
    std::vector<BossDamageTier> (*tiers)();  // as the table has them
  };
  BossDamage(Component* manager, const Kind& kind) : kind(kind), manager(manager) {}

  void RequestDamageReward();
  void GetDamageReward(int damage);  // the reward of this threshold
  void Clear();

  const std::vector<BossDamageTier>& Tiers() const { return bossHurtList; }
  const Kind& kind;
  int64_t currentBossHurtScore = 0;
  bool haveDamageReward = false;  // something can be claimed

  template<class Table>
  static std::vector<BossDamageTier> TiersOf(const Table& table) {
    std::vector<BossDamageTier> tiers;
    for (const auto& row : table.dict) tiers.push_back({row.Damage, row.Reward});
    return tiers;
  }

 private:
  void Take(const pb::CallBossHurtUIResp& told);
  void UpdateRewardRedPointState();

  Component* manager;
  std::vector<BossDamageTier> bossHurtList;
};
