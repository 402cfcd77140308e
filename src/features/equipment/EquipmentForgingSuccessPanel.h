// A piece of equipment is ready: what it brings, and the way to wear it.
#pragma once

#include "features/equipment/EquipmentRows.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

struct FinishedPiece {
  static constexpr UIDataInfo& panel = UIConst::equipmentForgingSuccessPanel;
  PieceRecord piece;
  bool isNew = true;  // else it has been raised
};

class EquipmentForgingSuccessPanel : public PanelWith<FinishedPiece> {
  COMPONENT(EquipmentForgingSuccessPanel, PanelWith<FinishedPiece>, equip_sel, equipName_sel, equipDes_sel,
            res_attGrid, btn_name, baseTab, EquipUpBody)
 public:
 protected:
  void Show(const FinishedPiece& finished) override;

 private:
  void ShowData(const ConfEquipment::Item& row);
  void EquipUpBody();
  bool IsPlaceTaken(const ConfEquipment::Item& row) const;  // by another piece that is worn

  ItemCommon* equip_sel = nullptr;
  Label *equipName_sel = nullptr, *equipDes_sel = nullptr;
  UILoopGrid* res_attGrid = nullptr;
  Label* btn_name = nullptr;
  BasePopup* baseTab = nullptr;

  PieceRecord mData;
  bool isNew = true;
  EquipmentRows rows{35, 62};
};
