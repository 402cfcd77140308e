/*
 * Shows one alliance on two tabs, its card and its members, and lets the player apply or write to
 * the leader. TabClick is the centre: the first card comes from the record the panel was opened
 * with, and later clicks ask the manager and switch the page when the reply comes. info is the
 * record on show; ShowCard replaces it, and the buttons and answers depend on it. Answers to an
 * application also go to the join list if it is open.
 */
#include "features/alliance/join/AllianceVisitPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/join/AllianceApplication.h"
#include "features/alliance/join/AllianceJoinPanel.h"
#include "features/chat/ChatManager.h"
#include "features/hero/UserGeneral.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/PlayerInfo.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceVisitPanel)

void AllianceVisitPanel::OnCreate() {
  // Joining an alliance changes what the button may offer, though the record itself is the same.
  RefreshOn({MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE}, &AllianceVisitPanel::ShowApplyButton);
  RefreshOn({Packet(ProtoDef::PUSH_LOGIN_PUSH)}, &AllianceVisitPanel::AskAgain);
}

// He may have applied without hearing of it.
void AllianceVisitPanel::AskAgain() {
  // Repeats the click on the present tab, which fetches that page again.
  TabClick(baseTab->GetTab());
}

void AllianceVisitPanel::Show(const AllianceVisit& visit) {
  info = visit.alliance;
  // Set before InitTab, together with info, so that its tab callback finds both ready.
  isOnShow = true;
  baseTab->InitTab(
      "", Language::GetLang("main_btn_2"),
      {{Language::GetLang("alliance_btn_alliance")}, {Language::GetLang("alliance_btn_member")}}, Card,
      [this](int tab) { TabClick(tab); }, [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
}

void AllianceVisitPanel::ShowPage(int tab) {
  cardPage->SetActive(tab == Card);
  members->SetActive(tab == Members);
}

// The page that is shown stays until the reply is there.
void AllianceVisitPanel::TabClick(int tab) {
  // The flag is used up by the first click on the card, so the next one asks the server. Clicking
  // Members leaves it set.
  if (tab == Card && std::exchange(isOnShow, false)) return ShowCard(info);
  const int id = info->allianceid();
  if (id < 1) return;
  NewAllianceManager& manager = NewAllianceManager::instance();
  // A reply counts only if its tab and alliance are still the ones on show. If he taps Members and
  // then Card before the members arrive, their reply finds tab 0 instead of 1 and is dropped.
  auto isAwaited = [this, tab, id] { return baseTab->GetTab() == tab && info->allianceid() == id; };
  if (tab == Card) {
    auto show = [this, isAwaited](const Record& alliance) {
      if (!isAwaited()) return;
      // A reply without an alliance keeps the old record and only brings its page back.
      alliance->allianceid() > 0 ? ShowCard(alliance) : ShowPage(Card);
    };
    return manager.GetAllianceInfoRequest(id, {this, show}, true);
  }
  auto show = [this, isAwaited](const std::shared_ptr<pb::MemberListResp>& list) {
    if (!isAwaited()) return;
    ShowPage(Members);
    members->Init(list);
  };
  manager.GetAllianceMemberInfoRequest(id, {this, show}, true);
}

void AllianceVisitPanel::ShowCard(const Record& alliance) {
  ShowPage(Card);
  // From here on info points to the new record, which also ends the wait of an application made on
  // the old one.
  info = alliance;
  card->Init(*info);
  auto fact = [](const char* caption, const std::string& value) {
    return Text::Format(Language::GetLang("common_caption"), Language::GetLang(caption), value);
  };
  powerRequiredLabel->SetText(
      fact("alliance_label_power_requirement", NumberUtils::GetNumberFormatComma(info->powerlimit())));
  applyStatusLabel->SetText(
      fact("alliance_label_apply_status", NewAllianceManager::GetJoinConditionName(info->condition())));
  ShowApplyButton();
  const bool isSelf = info->leaderuid() == PlayerInfo::Uid();
  contactButton->SetActive(!isSelf);
}

void AllianceVisitPanel::ShowApplyButton() {
  applyButtonLabel->SetText(Language::GetLang(AllianceApplication::ButtonKey(*info)));
  applyButton->SetUsable(AllianceApplication::IsOpen(*info));
}

void AllianceVisitPanel::OnApplyButtonClick() {
  // Compares the pointers and not the ids: the answer is used only while the very record he
  // applied from is still shown.
  AllianceApplication::Apply(*info, {this, [this, shown = info](int code) {
                                       if (info == shown) OnApplied(code);
                                     }});
}

void AllianceVisitPanel::OnApplied(int code) {
  // The values are those of the answer: 2, 3 and 4. Other codes leave the card alone but still
  // reach the list.
  enum { Recorded = 2, Repeated, Full };
  if (code == Recorded || code == Repeated) {
    applyButton->SetUsable(false);
    applyButtonLabel->SetText(
        Language::GetLang(code == Recorded ? "alliance_btn_apply" : "alliance_panel_15"));
  } else if (code == Full) {
    // The server knows better than the record: 49 of 50 becomes 50 of 50, and ShowCard draws card
    // and button from that.
    info->set_members(info->membersize());
    ShowCard(info);
  }
  // He may have come from the list, and goes back to it.
  auto* list = UIManager::instance().Get<AllianceJoinPanel>(UIConst::AllianceJoinPanel);
  // The list is there only if he opened it before. It handles the code by its own rules, including
  // the failure that is passed over here.
  if (list) list->OnApplied(info->allianceid(), code);
}

void AllianceVisitPanel::OnContactLeaderButtonClick() {
  // Copied, as a reload may replace info before the leader's details arrive. The chat needs his
  // name and photo, which are taken from that reply.
  const int64_t leader = info->leaderuid();
  auto write = [leader](const pb::GeneralViewMsg& view) {
    UIManager::instance().ClearPopUI();
    const pb::UserGeneralMsg& lord = view.general();
    ChatManager::SendMessageToUser(leader, lord.name(), std::to_string(lord.photo()));
  };
  UserGeneral::instance().GetOtherGeneralInfoRequest(leader, {this, write});
}
