/*
 * Keeps the player's damage score for one kind of boss and the state of each reward threshold.
 * Requests and claims get the same kind of answer, from which Take rebuilds the whole list, renews
 * the red point and then tells the views.
 */
#include "features/events/boss/BossDamage.h"

#include <algorithm>

#include "features/events/ActivityManager.h"
#include "net/Ask.h"
#include "net/Plain.h"
#include "player/Rewards.h"
#include "proto/WorldMsg.pb.h"

void BossDamage::Clear() {
  currentBossHurtScore = 0;
  haveDamageReward = false;
  bossHurtList.clear();
}

void BossDamage::RequestDamageReward() {
  Ask(manager, kind.list, pb::EmptyReq(), [this](const auto& told) { Take(told); });
}

void BossDamage::GetDamageReward(int damage) {
  Ask(manager, kind.claim, Plain::Int32(damage), [this](const auto& told) {
    Rewards::ShowRewardMsg(told.reward());
    Take(told);
  });
}

// The table has the rewards, the server what has been claimed; a threshold joins them.
void BossDamage::Take(const pb::CallBossHurtUIResp& told) {
  currentBossHurtScore = told.score();
  bossHurtList = kind.tiers();
  for (BossDamageTier& tier : bossHurtList) {
    // A tier keeps its state from the table unless the server lists its threshold and the score
    // has reached it. With a score of 500, a listed 500 counts as reached and 501 doesn't.
    auto known = std::ranges::find(told.infolist(), tier.damage, &pb::CallBossHurtInfo::score);
    if (known == told.infolist().end() || currentBossHurtScore < tier.damage) continue;
    tier.state = known->state() == 0 ? BossDamageTier::Claimable : BossDamageTier::Claimed;
  }
  // Before the message, so that its receivers find haveDamageReward up to date.
  UpdateRewardRedPointState();
  Dispatcher::Send(kind.changed);
}

void BossDamage::UpdateRewardRedPointState() {
  const auto waiting = std::ranges::count(bossHurtList, BossDamageTier::Claimable, &BossDamageTier::state);
  haveDamageReward = waiting > 0;
  ActivityManager::instance().UpdateEventRedPoint(kind.eventId, static_cast<int>(waiting));
  Dispatcher::Send(kind.redPoint);
}
