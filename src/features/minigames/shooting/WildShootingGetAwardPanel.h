// What a monster gives up without a duel. Scripts open it, from the duel's scene.
#pragma once

#include "city/BuildingKinds.h"
#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

class WildShootingGetAwardPanel : public PanelWith<MonsterBuilding> {
  COMPONENT(WildShootingGetAwardPanel, PanelWith<MonsterBuilding>, baseTab, tips, grid, OkClick)
 public:
  void CloseSelf() override { OkClick(); }

 protected:
  void Show(MonsterBuilding& monster) override;

 private:
  void OkClick();
  Routine GoHome();

  BasePopup* baseTab = nullptr;
  Label* tips = nullptr;
  UIGrid_SLG* grid = nullptr;
  int x = 0, y = 0;
  bool hasGetAward = false;
};
