/*
 * Supplies sample parameters for the player's panels, so that each can be shown without a played
 * game behind it. Most entries hold typed parameters, which carry their panel with them; two name
 * the panel and pass untyped arguments. The entry for the speed-up panel needs a running queue
 * first, so it passes two functions, one to set the queue up and one to build the arguments from
 * it.
 */
#include "core/time/TimeUtils.h"
#include "player/UserQueue.h"
#include "player/bag/BoxOpenPanel.h"
#include "player/bag/ItemComposePanel.h"
#include "player/buffs/BuffTipsPanel.h"
#include "player/dialogs/ConfirmBuyVipShopPanel.h"
#include "player/dialogs/ConfirmPanelProp.h"
#include "player/dialogs/ConfirmUseItemToResPanel.h"
#include "player/dialogs/ResourceLackPanel.h"
#include "player/rewards/DestroyMonsterBuildingResult.h"
#include "player/rewards/GetRewardOnlyOnePanel.h"
#include "player/rewards/GetRewardPanel.h"
#include "player/rewards/GetRewardWindowPanel.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "player/speedup/QueueSpeedUpPanel.h"
#include "player/tips/ItemTipsPanel.h"
#include "proto/BuildingMsg.pb.h"
#include "tests/ui/PanelSamples.h"

namespace {

constexpr int kFood = 1000001, kBox = 1043003, kChoice = 1043004, kRecipe = 1043020, kHour = 1040005;

pb::RewardMsg Food() {
  pb::RewardMsg reward;
  pb::ItemSpecMsg& food = *reward.add_itemlist();
  food.set_itemid(kFood);
  food.set_itemcount(100);
  return reward;
}

// Puts a building queue with 5400 seconds, an hour and a half, still to go into UserQueue. The id
// 1 has to match the one Work looks up.
void BeginWork() {
  pb::UserQueueMsg work;
  work.set_qid(1);
  work.set_type(UserQueue::BUILDING);
  work.set_finishtime(TimeUtils::GetCurrentTimeSec() + 5400);
  // Reads the finish time back, so it must come after the line that sets it.
  work.set_endtime(work.finishtime());
  UserQueue::instance().QueueUpdate(work);
}
// A function and not a value: the array below is built before any queue exists, so the lookup has
// to wait until BeginWork has run.
Args Work() {
  return {QueueToSpeedUp{UserQueue::instance().GetQueueById(1)}};
}

// Built when the program starts, before any test has set a clock or loaded a table, so the values
// written out here must not depend on either.
const PanelSample samples[] = {
    PanelSample(BoxesToOpen{kBox}),
    PanelSample(BoxesOfChoice{kChoice}),
    PanelSample(ItemToCompose{kRecipe}),
    PanelSample(BuffOfEvent{.buff = 1050140, .value = 100}),
    PanelSample(GoodToBuy{.itemId = kHour, .price = {{kFood, 5}}, .max = 3}),
    PanelSample(MarchItemToSpend{{}, "Recall", "Recall it?", 1, kHour}),
    PanelSample(ItemsToUse{{}, "Use", kHour, 3}),
    PanelSample(LackForAction{{}, {{kFood, 500}}, {{kHour, 2}}, 10}),
    PanelSample(MonsterBuildingResult()),
    PanelSample(OneReward{Food()}),
    PanelSample(WonRewards{Food()}),
    PanelSample(UIConst::getRewardPanel, {FlyingRewards{{{kFood, 100}}}}, PanelSample::kAbsent),
    PanelSample(RewardPreview{{{kFood, 100}}}),
    PanelSample(UIConst::queueSpeedUpPanel, Work, BeginWork),
    PanelSample(ThingTip{kHour}),
    PanelSample(ChestTip{.reward = 2010001, .name = "boxtips_1", .description = "boxtips_1", .icon = "gift"}),
};

}  // namespace
