// The towers of the little war, with the chest that the player has reached and the next one.
#pragma once

#include "features/events/littlewar/LittleWarItem.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"

class LittleWarFortresses : public BasePanel {
  COMPONENT(LittleWarFortresses, BasePanel, towerGa, isOpenLabel, curScoreLabel, noRewardLabel,
            nextRewardLabel, allDownLabel, leftGrid, rightGrid, boxGa, OnDistributionClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void OnPhase();
  void ClearAllGa();
  void LoadLittleWar(const Message& message);
  void OnDistributionClick();

  std::vector<LittleWarItem*> towerGa;
  Label *isOpenLabel = nullptr, *curScoreLabel = nullptr;
  Label *noRewardLabel = nullptr, *nextRewardLabel = nullptr, *allDownLabel = nullptr;
  UIGrid_SLG *leftGrid = nullptr, *rightGrid = nullptr;  // reached, and next
  SceneObject* boxGa = nullptr;                          // the way to the alliance's chests
};
