// One line of a reward: its icon and its name.
#pragma once

#include "data/tables/Cells.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"

class GetRewardPanelItem : public Component {
  COMPONENT(GetRewardPanelItem, Component, ItemCommonPrefab, LabName)
 public:
  void Init(int id, int count);
  // Fills a grid with the rewards that are given at least once.
  static void Fill(UIGrid_SLG& grid, const sintint& rewards);
  // Lets them appear one after another.
  static void Celebrate(const UIGrid_SLG& grid);

  ItemCommon* ItemCommonPrefab = nullptr;

 private:
  Label* LabName = nullptr;
};
