// An alliance has invited the player. He joins it, or closes this.
#pragma once

#include "engine/widgets/Label.h"
#include "features/alliance/AllianceFlag.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"

struct AllianceInvitation {
  static constexpr UIDataInfo& panel = UIConst::AllianceBeInvitedPanel;
  // Held by value, so the invitation stays complete however long it waits to be shown.
  pb::AllianceBasicInfo alliance;
};

class AllianceBeInvitedPanel : public PanelWith<AllianceInvitation> {
  COMPONENT(AllianceBeInvitedPanel, PanelWith<AllianceInvitation>, flag, LabName, LabLang, LabDes, BtnClick)
 protected:
  void Show(const AllianceInvitation& invitation) override;

 private:
  void BtnClick();

  AllianceFlag* flag = nullptr;
  Label *LabName = nullptr, *LabLang = nullptr, *LabDes = nullptr;
  // Kept from Show for BtnClick. It stays 0 if Show closes the panel because the player already
  // has an alliance.
  int allianceId = 0;
};
