/*
 * Shows the first item of a reward with its name and description, and on closing sends its icon to
 * the matching counter through ResFly.
 */
#include "player/rewards/GetRewardOnlyOnePanel.h"

#include "data/RewardIds.h"
#include "engine/values/Log.h"
#include "player/rewards/ResFly.h"
#include "proto/CommonMsg.pb.h"

REGISTER_COMPONENT(GetRewardOnlyOnePanel)

void GetRewardOnlyOnePanel::Show(const OneReward& won) {
  const pb::ItemSpecMsg item = won.reward.itemlist().empty() ? pb::ItemSpecMsg() : won.reward.itemlist(0);
  const int id = item.itemid();
  if (id == 0 || item.itemcount() == 0) return Log::Error("???");
  ItemCommon->InitItem(id, item.itemcount());
  LabName->SetText(RewardIds::GetCommonItemName(id));
  LabDes->SetText(RewardIds::GetCommonItemDes(id));
}

void GetRewardOnlyOnePanel::OnDestroy() {
  // A key of 0 means that no item was set, so nothing flies.
  if (ItemCommon->itemKey == 0) return;
  ResFly::AddFlyItems(
      {{.from = ItemCommon->object, .targetID = ItemCommon->itemKey, .num = ItemCommon->itemValue}});
}
