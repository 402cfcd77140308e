// Puts a member into one of the three officers' posts. It stays open until the members are told anew.
#pragma once

#include "engine/widgets/Label.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/BaseUI.h"

namespace pb {
class AllianceMemberInfo;
}

class AllianceAppointOfficerPanelItem : public Component {
  COMPONENT(AllianceAppointOfficerPanelItem, Component, Icon, LabRankName, photo, LabName, LabDes, LabBuff,
            LabBtn, BtnClick)
 public:
  // A holder without an id: the post is free.
  void Init(int newRank, const pb::AllianceMemberInfo& holder, int64_t uid, const std::string& name);
  void BtnClick();

 private:
  Image* Icon = nullptr;
  Label* LabRankName = nullptr;
  GeneralPhoto* photo = nullptr;
  Label *LabName = nullptr, *LabDes = nullptr, *LabBuff = nullptr;
  Label* LabBtn = nullptr;
  int rank = 0;
  int64_t targetUid = 0;
  std::string targetName;
};

class AllianceAppointOfficerPanel : public BasePanel {
  COMPONENT(AllianceAppointOfficerPanel, BasePanel, items)
 public:
  // The member, his name, and who holds the posts (AllianceMemberOperatePanel::Posts).
  void OnShow(const Args& args) override;

 private:
  std::vector<AllianceAppointOfficerPanelItem*> items;
};
