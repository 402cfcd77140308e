/*
 * Fills in the shared rename dialog for one companion: opening it settles the id, which both the
 * name updates and the final request then use.
 */
#include "features/companions/popups/GirlChangeNamePanel.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "features/companions/UserGirl.h"
#include "features/companions/shared/GirlMainPanel.h"

REGISTER_COMPONENT(GirlChangeNamePanel)

void GirlChangeNamePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE}, &GirlChangeNamePanel::OnName);
}

void GirlChangeNamePanel::OnName() {
  Follow(UserGirl::instance().GetGirlName(id));
}

void GirlChangeNamePanel::OnShow(const Args&) {
  // When nobody is on display this yields 0, and the id from the last opening stays.
  if (const int girl = GirlMainPanel::ShownGirl()) id = girl;
  Begin(ITEM_ID, "", UserGirl::instance().GetGirlName(id));
  Input->SetPlaceholder(Language::GetLang("girl_panel_34"));
}

void GirlChangeNamePanel::Rename(const std::string& name, bool isForGold) {
  UserGirl::instance().GirlChangeNameRequest(id, name, ITEM_ID, isForGold);
}
