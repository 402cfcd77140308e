// A place on the map to search: what may be found there, and what the way costs. Nobody needs soldiers for
// it.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "world/GridClickInfo.h"

class FindNpcItem : public Component {
  COMPONENT(FindNpcItem, Component, item, nameLabel)
 public:
  void InitItem(int id);

 private:
  ItemCommon* item = nullptr;
  Label* nameLabel = nullptr;
};

class WorldMapFindNpcPanel : public PanelWith<GridClickInfo> {
  COMPONENT(WorldMapFindNpcPanel, PanelWith<GridClickInfo>, model, rewardGrid, costEnergyLabel, desLabel,
            btnLabel, item, marchBtn, OnBtnMarchClick)
 public:
  void Show(const GridClickInfo& tile) override;
  void OnBtnMarchClick();

 protected:
  void OnCreate() override;

 private:
  int EnergyCost() const;
  void ShowEnergy();

  Image* model = nullptr;
  SceneObject* rewardGrid = nullptr;
  Label *costEnergyLabel = nullptr, *desLabel = nullptr, *btnLabel = nullptr;
  FindNpcItem* item = nullptr;
  Button* marchBtn = nullptr;

  GridClickInfo gridInfo;
};
