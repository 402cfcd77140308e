#include "features/alliance/join/AllianceInvitePanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/widgets/TextInput.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/join/AllianceSearch.h"
#include "features/chat/ChatManager.h"
#include "features/hero/UserGeneral.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceInvitePanel)
REGISTER_COMPONENT(AllianceInviteInfoListItem)

void AllianceInvitePanel::Show(const AllianceInvitees& suggested) {
  input->SetText("");
  ShowList(suggested.list);
}

void AllianceInvitePanel::ShowList(const List& newList) {
  list = newList;
  loopGrid->CreateScrollView<AllianceInviteInfoListItem>(&list->members());
  emptyTip->SetActive(list->members().empty());
}

void AllianceInvitePanel::Search() {
  if (!AllianceSearch::IsLongEnough(input->Text())) return;
  constexpr int kByName = 2;
  auto found = [panel = Ref<AllianceInvitePanel>(this)](const List& result) {
    if (!panel) return;
    panel->ShowList(result);
    if (result->members().empty()) UIManager::Tell("alliance_panel_5");
  };
  NewAllianceManager::instance().GetInvitePlayerListRequest(kByName, input->Text(), found);
}

// The server has taken the invitation, so that the player gets it in the chat even when the panel has gone.
void AllianceInvitePanel::Invite(const pb::AllianceMemberInfo& player) {
  auto invited = [panel = Ref<AllianceInvitePanel>(this),
                  player](const std::shared_ptr<pb::AllianceBasicInfo>& alliance) {
    ChatManager::instance().SendInvitePlayer(player.uid(), player.nickname(), player.photo(), *alliance);
    if (!panel) return;
    panel->inviteList.insert(player.uid());
    panel->loopGrid->RefreshData();
  };
  NewAllianceManager::instance().InvitePlayerRequest(player.uid(), invited);
}

void AllianceInviteInfoListItem::Show(const pb::AllianceMemberInfo& player) {
  avatar->Init(player);
  nameLabel->SetText(player.nickname());
  powerLabel->SetText(NumberUtils::GetNumberFormatComma(player.power()));
  languageLabel->SetText(NewAllianceManager::GetLanguageName(player.language()));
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
