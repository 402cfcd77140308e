// What an action lacks, and the gold that buys all of it. UserResource::SpendResourceAndItem opens it.
#pragma once

#include "data/tables/Cells.h"
#include "engine/widgets/Label.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"

// What is lacking of one thing.
class ResourceLackItem : public Component {
  COMPONENT(ResourceLackItem, Component, ItemCommonNode, LabCount)
 public:
  void Init(int id, int64_t count);

 private:
  ItemCommon* ItemCommonNode = nullptr;
  Label* LabCount = nullptr;
};

class ResourceLackPanel : public BasePanel {
  COMPONENT(ResourceLackPanel, BasePanel, Grid, LabGold, BtnGoldClick)
 public:
  // The action, resources and items with the amounts that are missing, and the gold.
  void OnShow(const Args& args) override;
  void BtnGoldClick();

 private:
  UIGrid_SLG* Grid = nullptr;
  Label* LabGold = nullptr;
  Action action;
  sintlong resData;
  sintint itemData;
  int64_t costGold = 0;
};
