#include "player/rewards/RewardPreviewPanel.h"

#include "data/Language.h"
#include "player/Rewards.h"
#include "proto/CommonMsg.pb.h"

REGISTER_COMPONENT(RewardPreviewPanel)

sintint RewardPreviewPanel::RewardsOf(const Value& reward) {
  if (reward.IsNone()) return {};
  if (auto* message = reward.As<pb::RewardMsg>()) return Rewards::GetRewardMsgToDictionary(*message);
  return Rewards::GetRewardMsgToDictionary(static_cast<int>(reward.ToInt()));
}

void RewardPreviewPanel::OnShow(const Args& args) {
  Popup->InitPopup(Language::GetLang("rewardpreview"), [this] { CloseSelf(); });
  GetRewardPanelItem::Fill(*ItemGrid, RewardsOf(args[0]));
}
