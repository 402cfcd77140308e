// Lets rewards fly to their counters from the middle of the screen, and closes in the same call.
#pragma once

#include "player/rewards/GetRewardPanelItem.h"
#include "ui/BaseUI.h"

class GetRewardPanel : public BasePanel {
  COMPONENT(GetRewardPanel, BasePanel, ItemGrid)
 public:
  // A message of the server, or the id of a ConfReward row.
  void OnShow(const Args& args) override;

 private:
  UIGrid_SLG* ItemGrid = nullptr;
};
