// What the player has just received. When the window goes, the rewards fly to their counters.
#pragma once

#include "player/rewards/GetRewardPanelItem.h"
#include "proto/CommonMsg.pb.h"
#include "ui/PanelWith.h"

struct WonRewards {
  static constexpr UIDataInfo& panel = UIConst::getRewardWindowPanel;
  pb::RewardMsg rewards;
};

class GetRewardWindowPanel : public PanelWith<WonRewards> {
  COMPONENT(GetRewardWindowPanel, PanelWith<WonRewards>, ItemGrid)
 protected:
  void Show(const WonRewards& won) override;
  void OnDestroy() override;

 private:
  UIGrid_SLG* ItemGrid = nullptr;
  pb::RewardMsg mRewardMsg;
};
