// Puts a member into one of the three officers' posts. It stays open until the members are told anew.
#pragma once

#include <array>

#include "engine/widgets/Label.h"
#include "player/widgets/GeneralPhoto.h"
#include "proto/AllianceMsg.pb.h"
#include "ui/PanelWith.h"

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

// Who is to get a post.
struct AllianceAppointment {
  static constexpr UIDataInfo& panel = UIConst::AllianceAppointOfficerPanel;
  int64_t uid = 0;
  std::string name;
  std::array<pb::AllianceMemberInfo, 3> holders{};  // of the posts
};

class AllianceAppointOfficerPanel : public PanelWith<AllianceAppointment> {
  COMPONENT(AllianceAppointOfficerPanel, PanelWith<AllianceAppointment>, items)
 protected:
  void Show(const AllianceAppointment& member) override;

 private:
  std::vector<AllianceAppointOfficerPanelItem*> items;
};
