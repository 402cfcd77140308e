/*
 * Tells the phase of a round and the state of its chests, and keeps the red point of the throne
 * event up to date. The score comes in through Take and the claimed chests come from role data, so
 * the red point is worked out again when either arrives. The phases are judged by server time
 * against the times in the round itself.
 */
#include "features/events/littlewar/LittleWarManager.h"

#include <algorithm>

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/tables/Cells.h"
#include "features/events/ActivityManager.h"
#include "features/throne/KingBattleManager.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/RoleData.h"
#include "proto/ActivityMsg.pb.h"

REGISTER_COMPONENT(LittleWarManager)

void LittleWarManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(Packet(ProtoDef::PUSH_ROLE_DATA), &LittleWarManager::OnRoleData);
}

const ConfEvent::Item* LittleWarManager::Row() {
  constexpr int kThroneWar = 4;
  return ConfigLoader::Row<ConfEvent>(kThroneWar);
}

std::vector<LittleWarManager::Tier> LittleWarManager::Tiers() {
  std::vector<Tier> tiers;
  // Each list is a score followed by a reward id. The order is kept, as a tier's place plus one is
  // its chest number.
  for (const std::vector<int>& tier : NumberLists(Row() ? Row()->Param1 : "")) {
    if (tier.size() > 1) tiers.push_back({tier[0], tier[1]});
  }
  return tiers;
}

bool LittleWarManager::IsFought(const pb::KingWarActivityUIResp& round) {
  const int now = TimeUtils::ServerTime();
  // Both ends are excluded: from 1000 to 2000, a round counts as fought from 1001 to 1999.
  return round.starttime() < now && now < round.rewardtime();
}

bool LittleWarManager::IsShared(const pb::KingWarActivityUIResp& round) {
  const int now = TimeUtils::ServerTime();
  return round.rewardtime() < now && now < round.endtime();
}

bool LittleWarManager::IsOver() {
  const ActivityPointer war = ActivityManager::instance().GetActivityByEventID(ActivityManager::KING_BATTLE);
  // An event that is not found does not count as over; IsLittleWar then decides alone.
  return !KingBattleManager::instance().IsLittleWar() || (war && !war->IsOpen());
}

bool LittleWarManager::IsClaimed(int chest) {
  constexpr int kChests = 24;  // type of role data: a bit for each
  // The chest number is the bit's position, so a value of 8 means that chest 3 is claimed and the
  // others are not.
  return IsOpen(RoleData::GetValue(kChests), chest);
}

bool LittleWarManager::HaveReward() const {
  int chest = 0;
  return std::ranges::any_of(Tiers(), [&](const Tier& tier) {
    // Raised before the test because chests count from 1.
    ++chest;
    return score >= tier.score && !IsClaimed(chest);
  });
}

void LittleWarManager::Take(const pb::KingWarActivityUIResp& round) {
  // Must be stored before MarkEvent, which compares it with the tiers.
  score = round.score();
  MarkEvent();
}

void LittleWarManager::MarkEvent() {
  ActivityManager::instance().UpdateEventRedPoint(ActivityManager::KING_BATTLE, HaveReward() ? 1 : 0);
}
