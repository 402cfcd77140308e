// A monster beside the city: what it guards, how far the boss is, and the way into the duel.
#pragma once

#include "city/BuildingKinds.h"
#include "engine/widgets/ProgressBar.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"
#include "world/panels/monsters/FigureView.h"

class WildShootingSelectMonsterPanel : public PanelWith<MonsterBuilding> {
  COMPONENT(WildShootingSelectMonsterPanel, PanelWith<MonsterBuilding>, baseTab, modelRoot, grid,
            awardGetTimes, smallMonsterCenter, slider, sliderLabel, smallMonsterDes, boosCenter, bossDetail,
            FightBtn)
 protected:
  void OnCreate() override;
  void Show(MonsterBuilding& monster) override;

 private:
  void RefreshData();
  void FightBtn();

  BasePopup* baseTab = nullptr;
  FigureView* modelRoot = nullptr;
  UIGrid_SLG* grid = nullptr;
  Label *awardGetTimes = nullptr, *sliderLabel = nullptr, *smallMonsterDes = nullptr, *bossDetail = nullptr;
  SceneObject *smallMonsterCenter = nullptr, *boosCenter = nullptr;
  ProgressBar* slider = nullptr;
  // The server may tell all monsters anew meanwhile.
  int x = 0, y = 0, monsterConfigId = 0;
};
