/*
 * Lists alliances to join, recommended or searched, and keeps their rows true to the answers to
 * his applications. A row applies through AllianceApplication and passes the code to OnApplied,
 * which AllianceVisitPanel calls as well. OnApplied notes the code in the shared list and redraws,
 * or fetches the alliance again if the outcome is unknown.
 */
#include "features/alliance/join/AllianceJoinPanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/widgets/TextInput.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/alliance/join/AllianceApplication.h"
#include "features/alliance/join/AllianceSearch.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(AllianceJoinPanel)
REGISTER_COMPONENT(AllianceJoinInfoListItem)

// An officer may take him in while he looks for others.
void AllianceJoinPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE}, &AllianceJoinPanel::ShowRows);
}

void AllianceJoinPanel::Show(const AllianceChoice& recommended) {
  input->SetText("");
  input->SetPlaceholder(Language::GetLang("alliance_search_name"));
  ShowList(recommended.list);
}

void AllianceJoinPanel::ShowList(const List& newList) {
  // Held before the grid is given a pointer into it. Later changes to the same list need only
  // ShowRows.
  list = newList;
  loopGrid->CreateScrollView<AllianceJoinInfoListItem>(&list->info());
  emptyTip->SetActive(list->info().empty());
}

void AllianceJoinPanel::Search() {
  if (!AllianceSearch::IsLongEnough(input->Text())) return;
  NewAllianceManager::instance().AllianceSearchRequest(
      input->Text(), {this, [this](const List& result) { ShowList(result); }});
}

void AllianceJoinPanel::JoinQuickly() {
  // Names no particular alliance. No callback is passed, so this panel learns of success through
  // the change of the alliance id.
  constexpr int kAny = -1;
  NewAllianceManager::instance().AllianceApplyRequest(kAny);
}

void AllianceJoinPanel::OnApplied(int allianceId, int code) {
  // The application may have gone through all the same, so the server is asked for the alliance's
  // present state instead of noting a code.
  constexpr int kFailed = 5;  // or its answer was lost
  if (code == kFailed) return AskAbout(allianceId);
  // Changes the records in place, where the grid reads them. If a search has replaced the list
  // meanwhile, there may be no match, and the redraw does no harm.
  for (pb::AllianceBasicInfo& alliance : *list->mutable_info()) {
    if (alliance.allianceid() == allianceId) AllianceApplication::Note(alliance, code);
  }
  ShowRows();
}

void AllianceJoinPanel::AskAbout(int allianceId) {
  auto show = [this, allianceId](const std::shared_ptr<pb::AllianceBasicInfo>& now) {
    for (pb::AllianceBasicInfo& alliance : *list->mutable_info()) {
      // Both ids must match. A reply without the alliance, with id 0 for instance, would otherwise
      // wipe out the row.
      if (alliance.allianceid() == allianceId && now->allianceid() == allianceId) alliance = *now;
    }
    ShowRows();
  };
  NewAllianceManager::instance().GetAllianceInfoRequest(allianceId, {this, show}, true);
}

void AllianceJoinInfoListItem::Show(const pb::AllianceBasicInfo& alliance) {
  flag->SetData(alliance.flag());
  nameLabel->SetText(AllianceApplication::Name(alliance));
  requirementLabel->SetText(NewAllianceManager::GetJoinConditionName(alliance.condition()));
  powerLabel->SetText(NumberUtils::GetNumberFormatComma(alliance.power()));
  numberLabel->SetText(AllianceApplication::Members(alliance));
  languageLabel->SetText(NewAllianceManager::GetLanguageName(alliance.language()));
  joinButtonLabel->SetText(Language::GetLang(AllianceApplication::ButtonKey(alliance)));
  joinButton->SetUsable(AllianceApplication::IsOpen(alliance));
}

void AllianceJoinInfoListItem::Join() {
  auto* panel = handleUI<AllianceJoinPanel>();
  // The id is copied now, because this row may show another alliance by the time the answer
  // arrives.
  AllianceApplication::Apply(
      Alliance(), {panel, [panel, id = Alliance().allianceid()](int code) { panel->OnApplied(id, code); }});
}

void AllianceJoinInfoListItem::Visit() {
  NewAllianceManager::instance().OpenAllianceVisitPanel(Alliance().allianceid());
}
