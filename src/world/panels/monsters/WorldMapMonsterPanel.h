// A monster of the world map: how strong it is, what can be won, and the way to attack it. One that the
// player can't match yet leads to the search for another.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"
#include "world/GridClickInfo.h"
#include "world/panels/monsters/FigureView.h"
#include "world/panels/monsters/WorldMapResourceItem.h"

class WorldMapMonsterPanel : public PanelWith<GridClickInfo> {
  COMPONENT(WorldMapMonsterPanel, PanelWith<GridClickInfo>, popup, btnAttack, btnSearch, rewardGrid,
            powerLabel, labelXY, labelLevel, desLabel, monsterDesLabel, costLabel, modelTexture,
            OnBtnAttackClick, OnBtnSearchClick)
 public:
  void Show(const GridClickInfo& tile) override;

 private:
  float EnergyCost() const;
  void OnBtnAttackClick();
  void OnBtnSearchClick();

  BasePopup* popup = nullptr;
  Button *btnAttack = nullptr, *btnSearch = nullptr;
  UIGrid_SLG* rewardGrid = nullptr;
  Label *powerLabel = nullptr, *labelXY = nullptr, *labelLevel = nullptr;
  Label* desLabel = nullptr;  // what the player has to do first
  Label* monsterDesLabel = nullptr;
  Label* costLabel = nullptr;
  FigureView* modelTexture = nullptr;

  GridClickInfo gridInfo;
};
