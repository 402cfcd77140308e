/*
 * Lets the user pick one player and hands him to the callback in PlayerChoice. The choice keeps
 * the full list as it came, while loopData holds what the grid shows at the moment. A search
 * replaces loopData through ShowPlayers, with matches from that list or with the server's answer.
 * A tapped row ends in SelPeople.
 */
#include "features/throne/hall/KingBattleSelPeoplePanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "features/throne/KingBattleManager.h"
#include "ui/UiUtils.h"

REGISTER_COMPONENT(KingBattleSelPeopleGridItem)
REGISTER_COMPONENT(KingBattleSelPeoplePanel)

void KingBattleSelPeopleGridItem::Show(const pb::RankData& player) {
  const pb::SimpleUserProfileResp& info = player.info();
  generalPhoto->Init(info);
  playerName->SetText(UiUtils::NameOf(info));
  score1->SetText(NumberUtils::GetNumberFormatComma(player.score()));
  score2->SetText(NumberUtils::GetNumberFormatComma(info.power()));
}

void KingBattleSelPeopleGridItem::SelClick() {
  if (IsIndexExit())
    handleUI<KingBattleSelPeoplePanel>()->SelPeople(m_datas.At<pb::RankData>(m_index).info());
}

void KingBattleSelPeoplePanel::OnCreate() {
  LoopGrid->CreateScrollView<KingBattleSelPeopleGridItem>(&loopData);
}

void KingBattleSelPeoplePanel::Show(const PlayerChoice& newChoice) {
  choice = newChoice;
  basePopup->SetTitle(choice.title);
  searchPeopleValue->SetPlaceholder(Language::GetLang("king_battle_seachplayer"));
  searchPeopleValue->SetText("");
  ShowPlayers(choice.players);
}

// Takes the list by value: choice.players arrives as a copy, so a search never shortens the full
// list.
void KingBattleSelPeoplePanel::ShowPlayers(std::vector<pb::RankData> players) {
  loopData = std::move(players);
  nobody->SetActive(loopData.empty());
  LoopGrid->ResetToBegin();
}

void KingBattleSelPeoplePanel::InputSubMit() {
  const std::string text = searchPeopleValue->Text();
  // An emptied field brings the full list back.
  if (text.empty()) return ShowPlayers(choice.players);
  if (!choice.findsAnybody) {
    std::vector<pb::RankData> found = choice.players;
    // Finds the text anywhere in a name, and upper and lower case differ: "king" finds "Viking"
    // but not "King7". Each search starts from the full list, so it doesn't narrow the one before.
    std::erase_if(found, [&](const pb::RankData& player) {
      return player.info().name().find(text) == std::string::npos;
    });
    return ShowPlayers(std::move(found));
  }
  KingBattleManager::instance().SearchRequest(text,
                                              {this, [this, text](const pb::KingCityGetAllyInfoResp& found) {
                                                 // He may look for somebody else by now.
                                                 if (searchPeopleValue->Text() == text)
                                                   ShowPlayers({found.list().begin(), found.list().end()});
                                               }});
}

void KingBattleSelPeoplePanel::SelPeople(const pb::SimpleUserProfileResp& player) {
  const pb::SimpleUserProfileResp chosen = player;  // of a row that goes with the panel
  // Copied too, since choice belongs to the panel that closes next. By the time the callback runs,
  // and perhaps opens a dialog as KingBattleOfficialInfo::Appoint does, this panel has been told
  // to close.
  const auto then = choice.chosen;
  CloseSelf();
  if (then) then(chosen);
}
