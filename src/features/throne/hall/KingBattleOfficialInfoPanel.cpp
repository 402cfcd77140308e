/*
 * Shows one office: its effects, its holder and the buttons that fit the viewer. Show finds the
 * config row and draws what stays fixed, the title and the effects; RefreshUI draws what can
 * change and runs again on each update of the officials, and SecUpdate moves the lock bar. The
 * holder comes either with the office, which leaves nothing to do but look, or from the manager's
 * records.
 */
#include "features/throne/hall/KingBattleOfficialInfoPanel.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/chat/ChatManager.h"
#include "features/hero/UserGeneral.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/hall/KingBattleSelPeoplePanel.h"
#include "player/PlayerInfo.h"
#include "player/UserBuff.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(KingBattleOfficialInfoPanelItem)
REGISTER_COMPONENT(KingBattleOfficialInfoPanel)

void KingBattleOfficialInfoPanelItem::Init(int buff, int64_t value, bool isGood) {
  // A bad office takes away.
  const bool isLoss = value < 0;
  const UserBuff::Content content = UserBuff::GetBuffContent(buff, value, !isLoss, true);
  LabName->SetText(content.name);
  Labvalue->SetText(isLoss ? "-" + content.value : content.value);
  // The colour follows the office and not the sign of the value: a bad office has red rows
  // throughout.
  Labvalue->SetColor(Color::Rgb(isGood ? 0x76EB42 : 0xE63333));
}

void KingBattleOfficialInfoPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_KING_BATTLE_OFFICIAL_UPDATE}, &KingBattleOfficialInfoPanel::RefreshUI);
}

void KingBattleOfficialInfoPanel::Show(const KingdomOffice& office) {
  shown = office;
  excel = ConfigLoader::Row<ConfEventKingBattleOfficial>(office.id);
  // excel is null from here on, which is why RefreshUI, SecUpdate, Appoint and Dismiss test it
  // first.
  if (!excel) return CloseSelf();
  popup->SetTitle(Language::GetLang(excel->Name));
  GridBuff->Clear();
  for (auto [buff, value] : excel->EffectBuff) {
    auto* row = GridBuff->AddItem<KingBattleOfficialInfoPanelItem>();
    if (row) row->Init(buff, value, excel->Type != KingBattleManager::BAD_OFFICIAL);
  }
  RefreshUI();
}

void KingBattleOfficialInfoPanel::RefreshUI() {
  if (!excel) return;
  // A holder that came with the office wins over the records, also after an update.
  const pb::SimpleUserProfileResp* known =
      shown.holder ? &*shown.holder : KingBattleOfficialInfo::HolderOf(*excel, shown.server);
  // A copy, so that View and Chat don't depend on the record behind known. A vacant office gives
  // an empty profile.
  holder = known ? *known : pb::SimpleUserProfileResp();
  card->Init(*excel, known);

  // Server 0 and the player's own kingdom number mean the same kingdom, and only there does being
  // king count.
  const bool isOwnKingdom = shown.server == 0 || shown.server == PlayerInfo::Kingdom();
  const bool isKing = isOwnKingdom && KingBattleManager::IsMeKing();
  const bool isMe = known && holder.uid() == PlayerInfo::Uid();
  const bool canAct = known && !shown.holder;
  // A holder from the records brings View, with Cancel for the king or Chat for the others. A
  // vacant office brings Appoint for the king. Confirm is left for the rest: a holder that was
  // passed in, or a vacancy seen by somebody who isn't king here.
  BtnView->SetActive(canAct);
  BtnCancel->SetActive(canAct && isKing);
  BtnCancel->SetUsable(!isMe);
  BtnChat->SetActive(canAct && !isKing);
  BtnChat->SetUsable(!isMe);
  BtnAppoint->SetActive(!known && isKing);
  // Reads the state that BtnAppoint has just been given, so it has to come after it.
  BtnConfirm->SetActive(!canAct && !BtnAppoint->object->IsActiveSelf());
  SecUpdate();
}

// Full as soon as the office can change again.
void KingBattleOfficialInfoPanel::SecUpdate() {
  if (!excel) return;
  // At least 1, so that the bar never has a whole of 0.
  const int whole = std::max(Parameters::Int("KingBattleOfficialTime", 3600), 1);
  const int left = KingBattleOfficialInfo::RecordOf(*excel, shown.server).time() - TimeUtils::ServerTime();
  const bool isLocked = !shown.holder && left >= 0;
  Slider->SetActive(isLocked);
  if (!isLocked) return;
  // With a whole of 3600 and 900 seconds left the bar stands at 2700; at 0 left it is full, and
  // below 0 it is hidden.
  Slider->SetPart(whole - left, whole);
  LabTime->SetText(Text::Format(Language::GetLang("king_hall_panel_38"), TimeUtils::GetDDHHMMSS(left)));
}

void KingBattleOfficialInfoPanel::Appoint() {
  // IsLocked looks at the player's own kingdom, which fits, since BtnAppoint is shown in no other.
  if (!excel || KingBattleOfficialInfo::IsLocked(*excel)) return;
  KingBattleManager::instance().GetOfficialListRequest(
      excel->Type,
      {this, [this](const pb::KingCityGetAllyInfoResp& people) {
         // Taken out before the panel closes: the chooser's callback carries the config row and
         // not this panel.
         const auto* office = excel;
         CloseSelf();
         UIManager::Open(PlayerChoice{
             .title = Language::GetLang(office->Name),
             .players = {people.list().begin(), people.list().end()},
             .chosen = [office](const auto& player) { KingBattleOfficialInfo::Appoint(*office, player); },
             .findsAnybody = true});
       }});
}

void KingBattleOfficialInfoPanel::View() {
  const int64_t uid = holder.uid();
  CloseSelf();
  if (uid == PlayerInfo::Uid()) return UIManager::instance().OpenUI(UIConst::generalSelfPanel);
  UserGeneral::instance().GeneralOtherViewRequest(uid);
}

void KingBattleOfficialInfoPanel::Dismiss() {
  if (excel) KingBattleManager::instance().CancelOfficialRequest(excel->Id, {});
}

void KingBattleOfficialInfoPanel::Chat() {
  // A copy, since clearing the popups may take this panel and its holder along.
  const pb::SimpleUserProfileResp partner = holder;
  UIManager::instance().ClearPopUI();
  ChatManager::SendMessageToUser(partner.uid(), partner.name(), std::to_string(partner.head()));
}
