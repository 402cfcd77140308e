#include "player/rewards/RewardPreviewPanel.h"

#include "player/Rewards.h"
#include "proto/CommonMsg.pb.h"

REGISTER_COMPONENT(RewardPreviewPanel)

sintint RewardPreviewPanel::RewardsOf(const Value& reward) {
  if (reward.IsNone()) return {};
  if (auto* message = reward.As<pb::RewardMsg>()) return Rewards::GetRewardMsgToDictionary(*message);
  return Rewards::GetRewardMsgToDictionary(static_cast<int>(reward.ToInt()));
}

void RewardPreviewPanel::OnShow(const Args& args) {
  GetRewardPanelItem::Fill(*ItemGrid, RewardsOf(args[0]));
}
