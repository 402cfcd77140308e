// A den of monsters in the city: what those who destroy it find, and the way to attack it.
#pragma once

#include "city/BaseBuilding.h"
#include "engine/widgets/Button.h"
#include "player/rewards/GetRewardPanelItem.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class SelectDestroyMonsterBuilding : public BasePanel {
  COMPONENT(SelectDestroyMonsterBuilding, BasePanel, baseTab, grid, fightBtn, FightBtn)
 public:
  void OnShow(const Args& args) override;  // the building

 private:
  void FightBtn();

  BasePopup* baseTab = nullptr;
  UIGrid_SLG* grid = nullptr;
  Button* fightBtn = nullptr;
  Ref<BaseBuilding> building;
};
