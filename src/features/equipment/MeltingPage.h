// A page on which pieces that nobody wears are melted into what they were made of. The lord's and the
// ranger's panels have one each, and say which pieces there are.
//
// The layout names a list, a grid for what comes back, what shows while there is something to melt, and a
// text for when there is nothing.
#pragma once

#include "data/tables/Cells.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"

struct EquipmentMetingGridItemData {
  int64_t equipId = 0;
  int itemId = 0;      // the row of its kind and level
  bool IsSel = false;  // shown beside the list: one at most
  bool Seled = false;  // to be melted
};

class EquipmentMetingGridItem : public LoopGridItem<EquipmentMetingGridItemData> {
  COMPONENT(EquipmentMetingGridItem, LoopGridItem<EquipmentMetingGridItemData>, itemCommon, seled, ClickSel)
 protected:
  void Show(const EquipmentMetingGridItemData& entry) override;

 private:
  void ClickSel();

  ItemCommon* itemCommon = nullptr;
  SceneObject* seled = nullptr;
};

class MeltingPage : public Component {
  COMPONENT(MeltingPage, Component, equipGrid, metingEquipTable, noEquips, haveEquip, AllSel, Meting)
 public:
  void Display(bool display);  // with the first piece marked
  void Choose(int index);

 protected:
  MeltingPage() = default;

  struct Cost {
    const sintint *resources, *items;
  };
  virtual std::vector<EquipmentMetingGridItemData> Pieces() const = 0;
  virtual std::vector<Cost> CostsOf(int itemId) const = 0;            // of its level and all below
  virtual void Select(const EquipmentMetingGridItemData* entry) = 0;  // shows it; none: there are none
  virtual void Melt(const std::vector<int64_t>& equipIds) = 0;
  virtual std::string Question() const = 0;

  // Pieces that are gone leave the list; new ones join it when the page is opened again.
  void EquUpdate();

 private:
  void ShowList();
  void ShowCostRes();
  void AllSel();
  void Meting();

  UILoopGrid* equipGrid = nullptr;
  UIGrid_SLG* metingEquipTable = nullptr;  // what comes back
  SceneObject *noEquips = nullptr, *haveEquip = nullptr;

  std::vector<EquipmentMetingGridItemData> MyEquipments;
};
