/*
 * Shows players who can be invited, first those suggested and then the results of a search by
 * name. Both kinds of list pass through ShowList, which binds the grid to them anew. A row hands
 * its player to the panel, which sends the invitation and remembers the uid once it has succeeded;
 * the redrawn row then finds itself invited.
 */
#include "features/alliance/join/AllianceInvitePanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/widgets/TextInput.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/join/AllianceSearch.h"
#include "features/hero/UserGeneral.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceInvitePanel)
REGISTER_COMPONENT(AllianceInviteInfoListItem)

void AllianceInvitePanel::Show(const AllianceInvitees& suggested) {
  input->SetText("");
  input->SetPlaceholder(Language::GetLang("king_battle_seachplayer"));
  ShowList(suggested.list);
}

void AllianceInvitePanel::ShowList(const List& newList) {
  // Keeping the list comes first: the grid gets a pointer into it, which is good only while the
  // panel holds the reply. Each reply is another object, so the grid is set up again instead of
  // refreshed.
  list = newList;
  loopGrid->CreateScrollView<AllianceInviteInfoListItem>(&list->members());
  emptyTip->SetActive(list->members().empty());
}

void AllianceInvitePanel::Search() {
  if (!AllianceSearch::IsLongEnough(input->Text())) return;
  constexpr int kByName = 2;
  auto found = [this](const List& result) {
    // An empty result replaces the old rows too. The message is for searches only; an empty
    // suggestion just shows the empty tip.
    ShowList(result);
    if (result->members().empty()) UIManager::Tell("alliance_panel_5");
  };
  NewAllianceManager::instance().GetInvitePlayerListRequest(kByName, input->Text(), {this, found});
}

void AllianceInvitePanel::Invite(const pb::AllianceMemberInfo& player) {
  // The uid is copied, because the player may belong to a list that a search replaces before the
  // answer comes.
  NewAllianceManager::instance().InvitePlayerRequest(player, {this, [this, uid = player.uid()] {
                                                                inviteList.insert(uid);
                                                                loopGrid->RefreshData();
                                                              }});
}

void AllianceInviteInfoListItem::Show(const pb::AllianceMemberInfo& player) {
  avatar->Init(player);
  nameLabel->SetText(player.nickname());
  powerLabel->SetText(NumberUtils::GetNumberFormatComma(player.power()));
  languageLabel->SetText(NewAllianceManager::GetLanguageName(player.language()));
  // Asked of the panel at each draw, since rows are redrawn for other players and can't keep the
  // state themselves.
  const bool isInvited = handleUI<AllianceInvitePanel>()->IsInvited(player.uid());
  inviteButton->SetUsable(!isInvited);
  inviteButtonLabel->SetText(Language::GetLang(isInvited ? "alliance_btn_invited" : "alliance_btn_invite"));
}

void AllianceInviteInfoListItem::Invite() {
  handleUI<AllianceInvitePanel>()->Invite(Player());
}

void AllianceInviteInfoListItem::View() {
  UserGeneral::instance().GeneralOtherViewRequest(Player().uid());
}
