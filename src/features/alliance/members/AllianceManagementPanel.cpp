/*
 * Puts an alliance, its members and its management on three tabs. The first showing uses the
 * alliance handed over by the opener; later visits to the first two tabs ask the server, and the
 * page appears with the answer. Pushes reload the card or the member list while it is in view, and
 * one of them also brings the member count that Leave checks. The popup is handed to the member
 * list, which fills and opens it.
 */
#include "features/alliance/members/AllianceManagementPanel.h"

#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/science/AllianceScienceManage.h"
#include "features/tutorial/NoviceGuid.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/UserResource.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"

REGISTER_COMPONENT(AllianceManagementPanel)

namespace {

std::string T(const char* key) {
  return Language::GetLang(key);
}

// Whoever is new and can move his city to the others is shown how. The leader is where he wants to be.
void ShowTeleport() {
  constexpr int kGuide = 66601, kTeleport = 1051012;
  if (NoviceGuid::instance().HasSeen(kGuide)) return;
  if (NewAllianceManager::instance().IsR6()) return NoviceGuid::instance().SetFunctionGuid(kGuide);
  for (auto& [id, item] : UserResource::instance().Items()) {
    // An item that the player has run out of counts for nothing: its row is left null, and no
    // effects are read from it.
    const ConfItem::Item* row = item.ItemAmout > 0 ? item.ItemData() : nullptr;
    for (const std::vector<int>& effect : NumberLists(row ? row->EffectBuff : "")) {
      if (effect[0] == kTeleport) return NoviceGuid::instance().Play(kGuide);
    }
  }
}

}  // namespace

void AllianceManagementPanel::OnCreate() {
  members->SetPopup(popup);
  RefreshOn({Packet(ProtoDef::PUSH_ALLIANCE_NAME_OR_TAG_CHANGE), Packet(ProtoDef::PUSH_ALLIANCE_EXP_CHANGE),
             Packet(ProtoDef::PUSH_ALLIANCE_PANEL2_DATA_CHANGE),
             Packet(ProtoDef::PUSH_ALLIANCE_MEMBERSIZE_CHANGE), Packet(ProtoDef::PUSH_LOGIN_PUSH)},
            &AllianceManagementPanel::RefreshCard);
  // Two of these pushes also reload the card. Each of the two handlers checks whether its own part
  // is in view, so a push asks for what the player sees.
  RefreshOn({Packet(ProtoDef::PUSH_ALLIANCE_PANEL2_DATA_CHANGE), Packet(ProtoDef::PUSH_LOGIN_PUSH)},
            &AllianceManagementPanel::RefreshMembers);
  Listen(Packet(ProtoDef::PUSH_ALLIANCE_PANEL2_DATA_CHANGE), &AllianceManagementPanel::OnMemberCount);
}

void AllianceManagementPanel::Show(const OwnAlliance& own) {
  // Set before the tabs, so that the first click on the alliance tab finds it and needs no
  // request.
  opened = own.alliance;
  memberCount = opened->members();
  baseTab->InitTab(
      "", T("main_btn_2"),
      {{T("alliance_btn_alliance")}, {T("alliance_btn_member")}, {T("alliance_btn_management")}}, Alliance,
      [this](int tab) { TabClick(tab); }, [this] { CloseSelf(); });
  ShowTeleport();
  AllianceScienceManage& science = AllianceScienceManage::instance();
  if (science.Sciences.empty()) science.GetScienceData();
}

void AllianceManagementPanel::ShowPage(int index) {
  // The pages have to stand in the order of the Page enum, as the tabs do; an index outside of it
  // would hide them all.
  for (int page = 0; page < std::ssize(pages); ++page) {
    pages[static_cast<size_t>(page)]->SetActive(page == index);
  }
}

// A page shows with what the server answers, unless the player has gone on to another one by then.
void AllianceManagementPanel::TabClick(int index) {
  NewAllianceManager& alliance = NewAllianceManager::instance();
  if (index == Alliance && opened) {
    // The exchange empties opened, so this data is shown once and the next click asks the server.
    card->Init(*std::exchange(opened, nullptr));
    ShowPage(Alliance);
  } else if (index == Alliance) {
    alliance.GetAllianceInfoRequest(alliance.AllianceId, {this, [this](const auto& info) {
                                                            if (baseTab->GetTab() != Alliance) return;
                                                            ShowPage(Alliance);
                                                            card->Init(*info);
                                                          }});
  } else if (index == Members) {
    alliance.GetAllianceMemberInfoRequest(alliance.AllianceId, {this, [this](const auto& list) {
                                                                  if (baseTab->GetTab() != Members) return;
                                                                  ShowPage(Members);
                                                                  members->Init(list);
                                                                }});
  } else {
    ShowPage(Management);
  }
}

void AllianceManagementPanel::RefreshCard() {
  NewAllianceManager& alliance = NewAllianceManager::instance();
  if (alliance.AllianceId < 1 || !card->object->IsActive()) return;
  // No check of the tab is needed here: the answer refills the card and leaves the choice of page
  // alone.
  alliance.GetAllianceInfoRequest(alliance.AllianceId,
                                  {card, [this](const auto& info) { card->Init(*info); }}, true);
}

void AllianceManagementPanel::RefreshMembers() {
  NewAllianceManager& alliance = NewAllianceManager::instance();
  // Without an alliance there is nothing to ask for, and a hidden list is loaded anew when its tab
  // is clicked.
  if (alliance.AllianceId < 1 || !members->object->IsActive()) return;
  alliance.GetAllianceMemberInfoRequest(
      alliance.AllianceId,
      {this,
       [this](const auto& list) {
         // The choice of a post was opened with the officers of an earlier list, so it closes
         // before the new one is shown.
         UIManager::instance().CloseUI(UIConst::AllianceAppointOfficerPanel);
         members->Init(list);
       }},
      true);
}

void AllianceManagementPanel::OnMemberCount(const Message& message) {
  memberCount = GameBase::Packet::Read<pb::Int32Resp>(message).param();
}

void AllianceManagementPanel::Leave() {
  // Leave is static and so takes the count from the open panel. A leader with 12 members is told
  // that he can't leave; with a count of 1 he gets the question about dissolving, and a member who
  // doesn't lead gets the one about leaving. Both questions send the same request.
  const auto* panel = UIManager::instance().Get<AllianceManagementPanel>(UIConst::AllianceManagementPanel);
  const bool isLeader = NewAllianceManager::instance().IsR6();
  if (panel && panel->memberCount > 1 && isLeader) {
    return ConfirmPanel::OpenConfirmInfoPanel(T("corfirm_1"), T("alliance_label_can_not_leave_tip"));
  }
  // With its leader the alliance goes too.
  ConfirmPanel::OpenConfirmPanel(
      [] { NewAllianceManager::instance().LeaveAllianceRequest(); },
      T(isLeader ? "alliance_btn_dssolve" : "alliance_label_leave_warning_title"),
      T(isLeader ? "alliance_label_dissolve_warning" : "alliance_label_leave_warning"));
}
