// Combines items into another one, as often as the player wants and has materials for.
#pragma once

#include "player/bag/ItemRecipe.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BaseBar.h"

struct ItemToCompose {
  static constexpr UIDataInfo& panel = UIConst::ItemComposePanel;
  int item = 0;  // whose recipe it is
  int count = 1;
};

class ItemComposePanel : public PanelWith<ItemToCompose> {
  COMPONENT(ItemComposePanel, PanelWith<ItemToCompose>, targetItemcom, items, itemName, itemDes, baseBar,
            Compose)
 public:
  void Compose();

 protected:
  void Show(const ItemToCompose& wanted) override;
  void OnCreate() override;

 private:
  void RefreshUI();
  void RefreshBaseBar(int64_t wanted);
  void SetNum(int64_t count);

  ItemCommon* targetItemcom = nullptr;
  UIGrid_SLG* items = nullptr;
  Label *itemName = nullptr, *itemDes = nullptr;
  BaseBar* baseBar = nullptr;

  int item = 0;
  ItemRecipe recipe;
};

// One of the materials, with how many there are and how many it takes.
class ComposeMaterial : public Component {
  COMPONENT(ComposeMaterial, Component, icon, LabNum)
 public:
  void Show(int id, int64_t need);

 private:
  ItemCommon* icon = nullptr;
  Label* LabNum = nullptr;
};
