// What a reward holds.
#pragma once

#include "player/rewards/GetRewardPanelItem.h"
#include "ui/PanelWith.h"

// Carries the rewards to a panel that only displays them: item ids with their counts, already
// summed up, which Show turns into lines.
struct RewardPreview {
  static constexpr UIDataInfo& panel = UIConst::RewardPreviewPanel;
  sintint rewards;  // see Rewards::GetRewardMsgToDictionary
};

class RewardPreviewPanel : public PanelWith<RewardPreview> {
  COMPONENT(RewardPreviewPanel, PanelWith<RewardPreview>, ItemGrid)
 protected:
  void Show(const RewardPreview& preview) override;

 private:
  UIGrid_SLG* ItemGrid = nullptr;
};
