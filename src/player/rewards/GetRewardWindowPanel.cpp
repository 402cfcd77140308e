#include "player/rewards/GetRewardWindowPanel.h"

#include "player/Rewards.h"

REGISTER_COMPONENT(GetRewardWindowPanel)

void GetRewardWindowPanel::OnShow(const Args& args) {
  mRewardMsg = args[0].Or(pb::RewardMsg());
  GetRewardPanelItem::Fill(*ItemGrid, Rewards::GetRewardMsgToDictionary(mRewardMsg));
  GetRewardPanelItem::Celebrate(*ItemGrid);
}

void GetRewardWindowPanel::OnDestroy() {
  Rewards::ShowRewardMsg(mRewardMsg);
}
