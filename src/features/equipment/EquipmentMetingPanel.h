// The page of the smithy on which pieces that nobody wears are melted into what they were made of.
#pragma once

#include "features/equipment/EquipmentPiece.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"

struct EquipmentMetingGridItemData {
  PieceRecord userEquipmentMsg;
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

class EquipmentMetingPanel : public Component {
  COMPONENT(EquipmentMetingPanel, Component, equipGrid, metingEquipTable, noEquips, haveEquip, AllSel, Meting)
 public:
  void Display(bool display);
  void Choose(int index);

 protected:
  void OnCreate() override;

 private:
  void EquUpdate();
  void ShowAreas();
  void ShowCostRes();
  void AllSel();
  void Meting();

  UILoopGrid* equipGrid = nullptr;
  UIGrid_SLG* metingEquipTable = nullptr;  // what comes back
  SceneObject *noEquips = nullptr, *haveEquip = nullptr;

  std::vector<EquipmentMetingGridItemData> MyEquipments;
};
