// What officers change about their alliance. Tag and name change at once, in editors of their own; all else
// is sent together when the officer confirms.
#pragma once

#include "features/alliance/settings/AllianceForm.h"
#include "ui/PanelWith.h"

struct AllianceSettings {
  static constexpr UIDataInfo& panel = UIConst::AllianceSettingPanel;
  std::shared_ptr<pb::AllianceBasicInfo> alliance;
};

using AllianceSettingBase = PanelWith<AllianceSettings, AllianceForm>;

class AllianceSettingPanel : public AllianceSettingBase {
  COMPONENT(AllianceSettingPanel, AllianceSettingBase, tagLabel, nameLabel, announcemenLabel,
            OnModifyTagButtonClick, OnModifyNameButtonClick, OnModifyAnnoucementButtonClick, OnOKButtonClick)
 protected:
  void Show(const AllianceSettings& settings) override;

 private:
  void EditName(bool isTag, Label* shown);
  void OnModifyTagButtonClick() { EditName(true, tagLabel); }
  void OnModifyNameButtonClick() { EditName(false, nameLabel); }
  void OnModifyAnnoucementButtonClick();
  void OnOKButtonClick();
  void ShowAnnouncement(const std::string& text);

  Label *tagLabel = nullptr, *nameLabel = nullptr, *announcemenLabel = nullptr;
  std::string myAnnouncemen;  // empty: the common one shows
};
