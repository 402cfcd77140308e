/*
 * Shows the rewards and keeps its own copy of the message, which OnDestroy passes on when the
 * window goes.
 */
#include "player/rewards/GetRewardWindowPanel.h"

#include "player/Rewards.h"

REGISTER_COMPONENT(GetRewardWindowPanel)

void GetRewardWindowPanel::Show(const WonRewards& won) {
  mRewardMsg = won.rewards;
  GetRewardPanelItem::Fill(*ItemGrid, Rewards::GetRewardMsgToDictionary(mRewardMsg));
  GetRewardPanelItem::Celebrate(*ItemGrid);
}

void GetRewardWindowPanel::OnDestroy() {
  Rewards::ShowRewardMsg(mRewardMsg);
}
