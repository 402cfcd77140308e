/*
 * Tells what a wish at each well brings and costs and how many free ones are left, and sends the
 * wish. The getters keep nothing: they work from the day's counts, the player's buffs and the
 * parameters at each call. The one state is isWishing, which Request sets and which holds back
 * further wishes until the day's counts change or the request's last callback runs.
 */
#include "features/minigames/well/WishingWellManager.h"

#include <algorithm>
#include <utility>

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "data/Parameters.h"
#include "data/RewardIds.h"
#include "data/tables/Cells.h"
#include "engine/values/Log.h"
#include "net/Ask.h"
#include "net/Plain.h"
#include "net/ProtoDef.h"
#include "player/BuffDef.h"
#include "player/GoldPrices.h"
#include "player/RoleData.h"
#include "player/UserBuff.h"
#include "proto/CommonMsg.pb.h"
#include "ui/toasts/UILogPanel.h"

REGISTER_COMPONENT(WishingWellManager)

namespace {

// Ids outside 1 to 4 are taken as the ingots' well, so 0 and 9 both become 5.
int Known(int id) {
  return id >= 1 && id < WishingWellManager::WISHING_WELL_ITEM_COUNT
             ? id
             : WishingWellManager::WISHING_WELL_ITEM_COUNT;
}

// The wells' buffs follow one another in the order of the wells: well 3 has the one two after
// food.
int BuffOf(int id) {
  return BuffDef::BUILD_WISH_FOOD + Known(id) - 1;
}

}  // namespace

int WishingWellManager::GetResourceType(int id) {
  return Known(id) == WISHING_WELL_ITEM_COUNT ? RewardIds::INGOT : RewardIds::FOOD + id - 1;
}

// Each well has two neighbouring counters, free before gold: 6 and 7 for well 1, 14 and 15 for
// well 5.
int WishingWellManager::GetUsedFreeCount(int id) {
  return static_cast<int>(DayCount::GetValue(2 * Known(id) + 4));
}

int WishingWellManager::GetUsedGoldCount(int id) {
  return static_cast<int>(DayCount::GetValue(2 * Known(id) + 5));
}

int64_t WishingWellManager::GetFreeCount() {
  int64_t left = UserBuff::instance().GetBuffValue(BuffDef::Buff_PRAY_FREE_TIMES).GetValue();
  for (int id = 1; id <= WISHING_WELL_ITEM_COUNT; ++id) left -= GetUsedFreeCount(id);
  return left;
}

// The price rises by 2 with each gold wish at this well: 2, 4, 6 and so on, up to WishGoldMax.
// Free wishes don't raise it.
int WishingWellManager::GetCost(int id) {
  return std::min(Parameters::Int("WishGoldMax", 0), 2 * GetUsedGoldCount(id) + 2);
}

// An entry holds buff, step and cap. From a buff of 1000 with step 100 and cap 500, 3 wishes today
// give 1300 and 7 give 1500. Without an entry the buff's value stands alone.
int64_t WishingWellManager::GetReward(int id) {
  int64_t reward = UserBuff::instance().GetBuffValue(BuffOf(id)).GetValue();
  for (const std::vector<int>& entry : NumberLists(Parameters::Text("WishReward"))) {
    if (entry.size() < 3 || entry[0] != BuffOf(id)) continue;
    return reward + std::min(int64_t{entry[1]} * GetUsedAllCount(id), int64_t{entry[2]});
  }
  return reward;
}

bool WishingWellManager::IsItemUnLock(int id) {
  return GoldPrices::IsShowResByType(GetResourceType(id));
}

void WishingWellManager::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_DAY_COUNT_UPDATE, &WishingWellManager::OnCounted);
}

// The amount is that before the wish, which has changed the day's counts by the time of the answer. What the
// next wish costs is known only once this one is counted.
void WishingWellManager::Request(int id) {
  if (std::exchange(isWishing, true)) return;
  Ask(
      this, ProtoDef::WISHING_WELL, Plain::Int32(id),
      [resource = GetResourceType(id), reward = GetReward(id)](const auto& reply) {
        AudioManager::instance().PlayEffect(AudioManager::recieveReward);
        UILogPanel::ShowWellItemAni(resource, static_cast<int>(reward), reply.param());
      },
      [this](int) { isWishing = false; });
}
