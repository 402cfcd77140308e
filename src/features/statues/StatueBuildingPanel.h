// All slots for statues in the city. A tap on one opens it in the StatueMainPanel.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/statues/StatueManager.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BasePopup.h"

// The panel holds a title and a grid. Each StatueBuildingItem is given one slot through InitData
// and answers its own tap in ItemClick.
class StatueBuildingPanel : public BasePanel {
  COMPONENT(StatueBuildingPanel, BasePanel, Title1, grid, BtnBuffClick, StatueTips)
 public:
  void OnShow(const Args& args) override;

 private:
  void BtnBuffClick();
  void StatueTips();

  BaseTitle* Title1 = nullptr;
  UIGrid_SLG* grid = nullptr;
};

class StatueBuildingItem : public Component {
  COMPONENT(StatueBuildingItem, Component, buildingName, needLevel, statueName, iconGray, ItemClick)
 public:
  void InitData(const StatueManager::Slot& slot);

 private:
  void ItemClick();

  Label *buildingName = nullptr, *needLevel = nullptr, *statueName = nullptr;
  Image* iconGray = nullptr;
  // Points to a row of ConfWallDecorBuildingType that the item doesn't own; null until it is given
  // one.
  const StatueManager::Slot* buildingItem = nullptr;
};
