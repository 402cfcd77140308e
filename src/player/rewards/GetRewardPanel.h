// Lets rewards fly to their counters from the middle of the screen, and closes in the same call.
#pragma once

#include "player/rewards/GetRewardPanelItem.h"
#include "ui/PanelWith.h"

struct FlyingRewards {
  static constexpr UIDataInfo& panel = UIConst::getRewardPanel;
  sintint rewards;
};

class GetRewardPanel : public PanelWith<FlyingRewards> {
  COMPONENT(GetRewardPanel, PanelWith<FlyingRewards>, ItemGrid)
 protected:
  void Show(const FlyingRewards& won) override;

 private:
  UIGrid_SLG* ItemGrid = nullptr;
};
