#include "features/companions/popups/GirlChangeNamePanel.h"

#include "core/MsgDef.h"
#include "data/Language.h"
#include "features/companions/UserGirl.h"
#include "features/companions/shared/GirlMainPanel.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(GirlChangeNamePanel)

void GirlChangeNamePanel::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_GIRL_USERGIRL_WITHOUTSKIN_UPDATE, &GirlChangeNamePanel::OnRenamed);
}

void GirlChangeNamePanel::OnShow(const Args&) {
  if (const int girl = GirlMainPanel::ShownGirl()) id = girl;
  Begin(ITEM_ID, "", "");
  Input->SetPlaceholder(Language::GetLang("girl_panel_34"));
}

void GirlChangeNamePanel::Rename(const std::string& name, bool isForGold) {
  UserGirl::instance().GirlChangeNameRequest(id, name, ITEM_ID, isForGold);
}
