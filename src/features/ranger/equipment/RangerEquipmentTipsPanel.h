// Shows a piece that has just been made, which can be worn at once, or upgraded.
#pragma once

#include "features/ranger/RangerManager.h"
#include "features/ranger/equipment/RangerEquipDetailTips.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class RangerEquipmentTipsPanel : public BasePanel {
  COMPONENT(RangerEquipmentTipsPanel, BasePanel, popup, detail, btnLabel, OnClick)
 public:
  void OnShow(const Args& args) override;  // a RangerEquipTipsOpenType and the RangerPiece

 private:
  void OnClick();

  BasePopup* popup = nullptr;
  RangerEquipDetailTips* detail = nullptr;
  Label* btnLabel = nullptr;
  RangerEquipTipsOpenType mType = RangerEquipTipsOpenType::MakeSuccess;
  RangerPiece mData;
};
