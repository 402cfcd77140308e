// A piece of equipment is ready: what it brings, and the way to wear it.
#pragma once

#include "features/equipment/EquipmentRows.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

class EquipmentForgingSuccessPanel : public BasePanel {
  COMPONENT(EquipmentForgingSuccessPanel, BasePanel, equip_sel, equipName_sel, equipDes_sel, res_attGrid,
            btn_name, baseTab, EquipUpBody)
 public:
  enum OpenType { ForgingSuccess, UpdateSuccess };

  void OnShow(const Args& args) override;  // the piece (PieceRecord) and an OpenType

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
  OpenType mType = ForgingSuccess;
  EquipmentRows rows{35, 62};
};
