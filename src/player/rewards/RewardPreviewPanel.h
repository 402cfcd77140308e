// What a reward holds: a message of the server, or the id of a ConfReward row.
#pragma once

#include "player/rewards/GetRewardPanelItem.h"
#include "ui/BaseUI.h"

class RewardPreviewPanel : public BasePanel {
  COMPONENT(RewardPreviewPanel, BasePanel, ItemGrid)
 public:
  void OnShow(const Args& args) override;
  // Of either kind of argument, in the order of the list.
  static sintint RewardsOf(const Value& reward);

 private:
  UIGrid_SLG* ItemGrid = nullptr;
};
