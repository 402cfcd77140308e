// What the player has just received. When the window goes, the rewards fly to their counters.
#pragma once

#include "player/rewards/GetRewardPanelItem.h"
#include "proto/CommonMsg.pb.h"
#include "ui/BaseUI.h"

class GetRewardWindowPanel : public BasePanel {
  COMPONENT(GetRewardWindowPanel, BasePanel, ItemGrid)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnDestroy() override;

 private:
  UIGrid_SLG* ItemGrid = nullptr;
  pb::RewardMsg mRewardMsg;
};
