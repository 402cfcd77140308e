#include "player/rewards/GetRewardOnlyOnePanel.h"

#include "core/Logger.h"
#include "data/RewardIds.h"
#include "player/rewards/ResFly.h"
#include "proto/CommonMsg.pb.h"

REGISTER_COMPONENT(GetRewardOnlyOnePanel)

void GetRewardOnlyOnePanel::OnShow(const Args& args) {
  auto* rewards = args[0].As<pb::RewardMsg>();
  if (!rewards) return;
  if (rewards->itemlist().empty() || rewards->itemlist(0).itemid() == 0 ||
      rewards->itemlist(0).itemcount() == 0) {
    Logger::LogError("???");
    return;
  }
  int id = rewards->itemlist(0).itemid();
  ItemCommon->InitItem(id, rewards->itemlist(0).itemcount());
  LabName->SetText(RewardIds::GetCommonItemName(id));
  LabDes->SetText(RewardIds::GetCommonItemDes(id));
}

void GetRewardOnlyOnePanel::OnDestroy() {
  if (ItemCommon->itemKey == 0) return;
  ResFly::AddFlyItems(
      {{.from = ItemCommon->object, .targetID = ItemCommon->itemKey, .num = ItemCommon->itemValue}});
}
