#include "features/alliance/join/AllianceBeInvitedPanel.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"

REGISTER_COMPONENT(AllianceBeInvitedPanel)

void AllianceBeInvitedPanel::Show(const AllianceInvitation& invitation) {
  // It waits until the main screen is free. By then he may have joined another one.
  if (NewAllianceManager::instance().AllianceId > 0) return CloseSelf();
  const pb::AllianceBasicInfo& alliance = invitation.alliance;
  allianceId = alliance.allianceid();
  flag->SetData(alliance.flag());
  LabName->SetText(alliance.name());
  LabLang->SetText(NewAllianceManager::GetLanguageName(alliance.language()));
  LabDes->SetText(Text::Format(Language::GetLang("alliance_be_invited_panel_1"),
                               Concat('(', alliance.tag(), ')', alliance.name())));
}

// Taken in at once, he finds himself in his new alliance.
void AllianceBeInvitedPanel::BtnClick() {
  NewAllianceManager::instance().AllianceApplyRequest(allianceId, {this, [this](int) { CloseSelf(); }});
}
