// An alliance has invited the player. He joins it, or closes this.
#pragma once

#include "engine/widgets/Label.h"
#include "features/alliance/AllianceFlag.h"
#include "ui/BaseUI.h"

class AllianceBeInvitedPanel : public BasePanel {
  COMPONENT(AllianceBeInvitedPanel, BasePanel, flag, LabName, LabLang, LabDes, BtnClick)
 public:
  void OnShow(const Args& args) override;  // the pushed invitation

 private:
  void BtnClick();

  AllianceFlag* flag = nullptr;
  Label *LabName = nullptr, *LabLang = nullptr, *LabDes = nullptr;
  int allianceId = 0;
};
