// What officers change about their alliance. Tag and name change at once, in editors of their own; all else
// is sent together when the officer confirms.
#pragma once

#include "features/alliance/settings/AllianceForm.h"
#include "ui/widgets/BasePopup.h"

class AllianceSettingPanel : public AllianceForm {
  COMPONENT(AllianceSettingPanel, AllianceForm, baseTitle, tagLabel, nameLabel, announcemenLabel,
            OnModifyTagButtonClick, OnModifyNameButtonClick, OnModifyAnnoucementButtonClick, OnOKButtonClick)
 public:
  void OnShow(const Args& args) override;  // the alliance's record

 private:
  void EditName(bool isTag, Label* shown);
  void OnModifyTagButtonClick() { EditName(true, tagLabel); }
  void OnModifyNameButtonClick() { EditName(false, nameLabel); }
  void OnModifyAnnoucementButtonClick();
  void OnOKButtonClick();
  void ShowAnnouncement(const std::string& text);

  BaseTitle* baseTitle = nullptr;
  Label *tagLabel = nullptr, *nameLabel = nullptr, *announcemenLabel = nullptr;
  std::string myAnnouncemen;  // empty: the common one shows
};
