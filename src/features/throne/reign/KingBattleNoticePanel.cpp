/*
 * Fills the input with the kingdom's present notice and shows by two icons and the confirm button
 * whether the text may be sent. The test runs on opening and again on each kingdom update. A
 * confirmed text goes to KingBattleManager, and the panel closes from that request's callback, not
 * on the click itself.
 */
#include "features/throne/reign/KingBattleNoticePanel.h"

#include "core/MsgDef.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/Kingdom.h"

REGISTER_COMPONENT(KingBattleNoticePanel)

namespace {

std::string Current() {
  // KingdomInfo can be null, and the notice then counts as empty.
  const auto& kingdom = KingBattleManager::instance().KingdomOf().KingdomInfo;
  return kingdom ? kingdom->notice() : "";
}

}  // namespace

void KingBattleNoticePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_KING_BATTLE_KINGDOM_UPDATE}, &KingBattleNoticePanel::OnValueChange);
}

void KingBattleNoticePanel::OnShow(const Args&) {
  Input->SetText(Current());
  OnValueChange();
}

bool KingBattleNoticePanel::IsValid() const {
  constexpr int kLongest = 300;
  return Text::Length(Input->Text()) <= kLongest && Input->Text() != Current();
}

void KingBattleNoticePanel::OnValueChange() {
  const bool isValid = IsValid();
  TipIconsYes->SetActive(isValid);
  TipIconsNo->SetActive(!isValid);
  BtnConfirm->SetUsable(isValid);
}

void KingBattleNoticePanel::OnCreateButtonClick() {
  KingBattleManager::instance().SetKingdomNoticeRequest(Input->Text(), {this, [this] { CloseSelf(); }});
}
