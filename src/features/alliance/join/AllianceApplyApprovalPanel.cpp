/*
 * Lists the players who applied to the alliance and sends the decisions on them to
 * NewAllianceManager. The grid is bound once to players; ShowList then swaps its contents, both
 * for the list the panel was opened with and for each reply to GetNewData. Two pushes, the
 * approval count and the login, start GetNewData again.
 */
#include "features/alliance/join/AllianceApplyApprovalPanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceApplyApprovalPanel)
REGISTER_COMPONENT(AllianceApplyApprovalPanelItem)

void AllianceApplyApprovalPanel::OnCreate() {
  // The grid gets the address of players, so later lists must be assigned into that same member
  // before RefreshData.
  loopGrid->CreateScrollView<AllianceApplyApprovalPanelItem>(&players);
  RefreshOn({Packet(ProtoDef::PUSH_ALLIANCE_APPROVAL_COUNT), Packet(ProtoDef::PUSH_LOGIN_PUSH)},
            &AllianceApplyApprovalPanel::GetNewData);
}

void AllianceApplyApprovalPanel::Show(const AllianceApplicants& applicants) {
  ShowList(applicants.list);
}

void AllianceApplyApprovalPanel::ShowList(const List& newList) {
  players = newList->members();
  loopGrid->RefreshData();
  refuseAllButton->SetActive(!players.empty());
  emptyTipLabel->SetActive(players.empty());
}

void AllianceApplyApprovalPanel::GetNewData() {
  NewAllianceManager::instance().GetApplyListRequest(
      {this, [this](const List& players) { ShowList(players); }});
}

void AllianceApplyApprovalPanel::RefuseAll() {
  // The third kind beside the 1 and 2 of the rows. It concerns everybody, so uid 0 and an empty
  // name stand in for a player.
  constexpr int kRefuseAll = 3;
  NewAllianceManager::instance().ApprovalRequest(kRefuseAll, 0, "");
}

void AllianceApplyApprovalPanelItem::Show(const pb::AllianceMemberInfo& player) {
  arvatar->Init(player);
  playerNameLabel->SetText(player.nickname());
  cityLevelLabel->SetText(Text::Format(Language::GetLang("common_caption"),
                                       Language::GetLang("alliance_label_city_level"),
                                       player.maincitylevel()));
  powerLabel->SetText(Text::Format(Language::GetLang("common_caption"),
                                   Language::GetLang("alliance_label_power"),
                                   NumberUtils::GetNumberFormatComma(player.power())));
}

void AllianceApplyApprovalPanelItem::Decide(int kind) {
  NewAllianceManager& manager = NewAllianceManager::instance();
  if (!manager.IsAtLeastR4()) {
    return UIManager::Tell("alliance_common_permission_denied");
  }
  const auto& player = m_datas.At<pb::AllianceMemberInfo>(m_index);
  // Somebody else may have decided meanwhile.
  auto* panel = handleUI<AllianceApplyApprovalPanel>();
  // Status 2008 means that the row is out of date, so the whole list is fetched again. Other
  // refusals leave it as it is.
  auto refused = [panel](int status) {
    constexpr int kGone = 2008;
    if (status == kGone) panel->GetNewData();
  };
  manager.ApprovalRequest(kind, player.uid(), player.nickname(), {panel, {}, refused});
}
