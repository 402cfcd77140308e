/*
 * Fills the form from the alliance it is opened with and sends the choices back in one request,
 * after a rank check. Tag, name and announcement are edited in dialogs that return text through a
 * callback. For tag and name the callback only redraws a label, as the dialog has already made the
 * change; the announcement waits in myAnnouncemen for OnOKButtonClick.
 */
#include "features/alliance/settings/AllianceSettingPanel.h"

#include "data/Language.h"
#include "engine/widgets/TextInput.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/settings/AllianceEditors.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceSettingPanel)

void AllianceSettingPanel::Show(const AllianceSettings& settings) {
  // Read without a null test, so whoever opens the panel has to supply the alliance.
  const pb::AllianceBasicInfo& alliance = *settings.alliance;
  flag->SetData(alliance.flag(), true);
  tagLabel->SetText(alliance.tag());
  nameLabel->SetText(alliance.name());
  ShowAnnouncement(alliance.message());
  SetJoinCondition(alliance.condition());
  SetAllianceLanguage(alliance.language());
  powerInput->SetText(std::to_string(alliance.powerlimit()));
}

void AllianceSettingPanel::ShowAnnouncement(const std::string& text) {
  // The raw text is kept apart from the label, which may show something else. The editor and the
  // request need the raw one.
  myAnnouncemen = text;
  announcemenLabel->SetText(NewAllianceManager::GetAllianceMessage(text));
}

void AllianceSettingPanel::EditName(bool isTag, Label* shown) {
  // The answer can come after this panel has gone, so the label is held by Ref and tested before
  // use.
  auto take = [label = Ref<Label>(shown)](const std::string& text) {
    if (label) label->SetText(text);
  };
  UIManager::Open(AllianceNameEditor{isTag, shown->Text(), take});
}

void AllianceSettingPanel::OnModifyAnnoucementButtonClick() {
  auto take = [panel = Ref<AllianceSettingPanel>(this)](const std::string& text) {
    if (panel) panel->ShowAnnouncement(text);
  };
  UIManager::Open(AllianceAnnouncementEditor{myAnnouncemen, take});
}

void AllianceSettingPanel::OnOKButtonClick() {
  NewAllianceManager& manager = NewAllianceManager::instance();
  if (!manager.IsAtLeastR4()) {
    return UIManager::Tell("alliance_common_permission_denied");
  }
  pb::AllianceBasicInfo change = Choices();
  change.set_message(myAnnouncemen);
  manager.ModifyAllianceInfoRequest(change);
}
