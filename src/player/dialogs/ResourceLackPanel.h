// What an action lacks, and the gold that buys all of it. GoldPrices::SpendResourceAndItem opens it.
#pragma once

#include "data/tables/Cells.h"
#include "engine/widgets/Label.h"
#include "player/GoldPrices.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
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

struct LackForAction {
  static constexpr UIDataInfo& panel = UIConst::resourceLackPanel;
  Action action;
  sintlong resources;  // how much of each is missing
  sintint items;
  int64_t gold = 0;  // buys all of it
};

class ResourceLackPanel : public PanelWith<LackForAction> {
  COMPONENT(ResourceLackPanel, PanelWith<LackForAction>, Grid, LabGold, BtnGoldClick)
 public:
  void BtnGoldClick();

 protected:
  void Show(const LackForAction& lack) override;

 private:
  UIGrid_SLG* Grid = nullptr;
  Label* LabGold = nullptr;
  LackForAction shown;
};
