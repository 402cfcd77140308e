// Shows a piece that has just been made, which can be worn at once, or upgraded.
#pragma once

#include "features/ranger/RangerManager.h"
#include "features/ranger/equipment/RangerEquipDetailTips.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

struct FinishedRangerPiece {
  static constexpr UIDataInfo& panel = UIConst::rangerEquipmentTipsPanel;
  RangerPiece piece;
  bool isNew = true;  // else it has been raised
};

class RangerEquipmentTipsPanel : public PanelWith<FinishedRangerPiece> {
  COMPONENT(RangerEquipmentTipsPanel, PanelWith<FinishedRangerPiece>, popup, detail, btnLabel, OnClick)
 protected:
  void Show(const FinishedRangerPiece& finished) override;

 private:
  void OnClick();

  BasePopup* popup = nullptr;
  RangerEquipDetailTips* detail = nullptr;
  Label* btnLabel = nullptr;
  bool isNew = true;
  RangerPiece mData;
};
