// A den of monsters in the city: how strong they are, what those who destroy it find, and the way to attack
// it.
#pragma once

#include "city/BaseBuilding.h"
#include "engine/widgets/Button.h"
#include "player/rewards/GetRewardPanelItem.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

class SelectDestroyMonsterBuilding : public PanelWith<BaseBuilding> {
  COMPONENT(SelectDestroyMonsterBuilding, PanelWith<BaseBuilding>, baseTab, powerRow, powerLabel, grid,
            FightBtn)
 public:
  void Show(BaseBuilding& chosen) override;

 private:
  void FightBtn();

  BasePopup* baseTab = nullptr;
  SceneObject* powerRow = nullptr;
  Label* powerLabel = nullptr;
  UIGrid_SLG* grid = nullptr;
  Ref<BaseBuilding> building;
};
