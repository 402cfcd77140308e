/*
 * Shows the war in three tabs, the throne, the battle log and the former kings, and leads to the
 * naming of a king. All three draw on one page of data held by KingBattleManager: AskForPage
 * requests it, and the update message runs BaseInfo, which rebuilds both lists and redraws the
 * throne's tab if it is open. What that tab shows depends on the phase, on whether a king is named
 * and on the player's place in the alliance. Naming runs from SettingKing through GetPeople and
 * SetKing, which asks for a confirmation before anything is sent.
 */
#include "features/throne/war/KingBattleProcessing.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/theme/ThemeIcons.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/hall/KingBattleHallPanel.h"
#include "features/throne/hall/KingBattleSelPeoplePanel.h"
#include "player/PlayerInfo.h"
#include "ui/PlayerText.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/marches/WorldMapMarch.h"

REGISTER_COMPONENT(KingBattleCombatrecordGridItem)
REGISTER_COMPONENT(KingBattlePreviousGridItem)
REGISTER_COMPONENT(KingBattleProcessing)

namespace {

using Phase = KingBattleManager::KingBattleState;

KingBattleManager& War() {
  return KingBattleManager::instance();
}

// By the kinds of the battle log: an attack, a conquest, a retreat and a shot.
const ThemeIcons::Sign kSigns[] = {{"combatrecordtype_1", "", [](SignBrush& b) { b.Sign("attack", {}, 1); }},
                                   {"combatrecordtype_2", "", [](SignBrush& b) { b.Sign("flag", {}, 1); }},
                                   {"combatrecordtype_3", "", [](SignBrush& b) { b.Sign("return", {}, 1); }},
                                   {"combatrecordtype_4", "", [](SignBrush& b) { b.Sign("fire", {}, 1); }}};
// Exists for its initializer, which adds the signs before any log row asks for a sprite of that
// name. The number at the end of each name is the log's txtid.
const bool kAreAdded = ThemeIcons::Add(kSigns);

std::string NameOf(const pb::SimpleUserProfileResp& player) {
  return player.tag().empty() ? player.name() : Text::Format("[{0}] {1}", player.tag(), player.name());
}

// "604,604"
std::string PlaceNamed(const std::string& tile) {
  // A text without two numbers in it is returned unchanged.
  const std::vector<int> place = NumberList(tile);
  return place.size() < 2 ? tile : WorldMapMarch::GetWorldPointName_WorldBuilding(place[0], place[1]);
}

template<class Entry>
std::vector<Entry> NewestFirst(const google::protobuf::RepeatedPtrField<Entry>& all) {
  // Sorts a copy, since the page's own list is const. Entries with equal timestamps keep the
  // server's order.
  std::vector<Entry> sorted(all.begin(), all.end());
  std::ranges::stable_sort(sorted, std::greater(), &Entry::timestamp);
  return sorted;
}

}  // namespace

// ---- what has happened

std::string KingBattleCombatrecordGridItem::TextOf(const pb::KingCityBattleLog& log) {
  enum Kind { Attack = 1, Taken, Left, Fired };
  std::vector<std::string> values(log.paramlist().begin(), log.paramlist().end());
  const int kind = log.txtid();
  if (kind < Attack || kind > Fired) return "";
  // An attack ends with its place and result, a shot starts with its place and needs a second
  // value, and the other two kinds end with their place. Too short a list gives an empty text,
  // which also keeps the access from the end within bounds.
  const size_t needed = kind == Attack || kind == Fired ? 2 : 1;
  if (values.size() < needed) return "";
  if (kind == Attack) {
    // "0" stands for a victory and anything else for a defeat. So the values A, "604,604", "0"
    // become A, the name of that place and the text for victory.
    values.back() = Language::GetLang(values.back() == "0" ? "mail_victory" : "mail_defeat");
    values.end()[-2] = PlaceNamed(values.end()[-2]);
  } else {
    std::string& place = kind == Fired ? values.front() : values.back();
    place = PlaceNamed(place);
  }
  // The format below reads four values, so a shorter list is filled up with empty ones; a longer
  // one isn't cut.
  values.resize(std::max<size_t>(values.size(), 4));
  return Text::Format(Language::GetLang(Concat("king_battle_log_", kind)), values[0], values[1], values[2],
                      values[3]);
}

void KingBattleCombatrecordGridItem::Show(const pb::KingCityBattleLog& log) {
  constexpr int kFired = 4;
  // A shot is shown in the warning colour even when the log names the player's own alliance.
  const bool isGood = log.txtid() != kFired && log.allianceid() == PlayerInfo::AllianceId();
  res->SetText(TextOf(log));
  res->SetColor(isGood ? Theme::kGood : Theme::kWarning);
  icon->SetSprite(Concat("combatrecordtype_", log.txtid()));
  time->SetText(TimeUtils::GetTimeSecondsDes(log.timestamp()));
}

// ---- former kings

void KingBattlePreviousGridItem::Show(const PreviousKing& king) {
  generalPhoto->Init(king.info.kinginfo());
  time_label->SetText(TimeUtils::GetTimeSecondsDes(king.info.timestamp()));
  name_label->SetText(NameOf(king.info.kinginfo()));
  index_label->SetText(Text::Format(Language::GetLang("kingbattle_ previousindex"), king.number));
}

// ---- the view

void KingBattleProcessing::OnCreate() {
  // Both grids keep pointers to these vectors, so BaseInfo changes them in place and then calls
  // RefreshData.
  lishijiluGrid->CreateScrollView<KingBattleCombatrecordGridItem>(&lishijiluList);
  lijieguowangGrid->CreateScrollView<KingBattlePreviousGridItem>(&lijieguowangList);
  Refresher::On(this, {MsgDef::MSG_KINGBASEPAGEINFOUPDATE}, &KingBattleProcessing::BaseInfo);
  Refresher::On(this, {MsgDef::MSG_KINGACTINFO_UPDATE}, &KingBattleProcessing::OnPhase);
  AskForPage();
}

void KingBattleProcessing::AskForPage() {
  // Before BigBattle no page is requested. The test relies on the order of the enum's values, as
  // does the one in ShowState.
  if (War().CurState() >= Phase::BigBattle) War().GetBasePageInfo();
}

// Whoever waits for the end of the battle sees at once who has won.
void KingBattleProcessing::OnPhase() {
  AskForPage();
  // Draws the new phase at once with the page already held; the update message brings BaseInfo
  // here again with newer data.
  BaseInfo();
}

void KingBattleProcessing::OnStart() {
  tabs->InitTab({{Language::GetLang("kingbattle_tab_throne")},
                 {Language::GetLang("kingbattle_tab_log")},
                 {Language::GetLang("kingbattle_tab_kings")}},
                State, [this](int tab) { ToogleChangeValue(tab); });
  BaseInfo();
  ToogleChangeValue(State);
}

void KingBattleProcessing::ToogleChangeValue(int tab) {
  shownTab = tab;
  zhengfuga->SetActive(tab == State);
  lishijiluga->SetActive(tab == Log);
  lijieguowangga->SetActive(tab == Kings);
  if (tab == State) ShowState();
  if (tab == Log) lishijiluGrid->MoveToIndex(0, 0);
  if (tab == Kings) lijieguowangGrid->MoveToIndex(0, 0);
}

void KingBattleProcessing::BaseInfo() {
  // Without a page the lists keep what they had, and only the empty labels and the grids are
  // renewed.
  if (const auto page = War().myKingBaseInfo()) {
    lishijiluList = NewestFirst(page->battlelog());
    lijieguowangList.clear();
    int number = page->kinglist_size();
    // Numbers count down from the newest: of three kings the latest gets 3 and the first gets 1.
    // The entries are moved out of the sorted copy, so the page itself stays whole.
    for (pb::KingInfo& king : NewestFirst(page->kinglist())) {
      lijieguowangList.push_back({number--, std::move(king)});
    }
  }
  noLog->SetActive(lishijiluList.empty());
  noKings->SetActive(lijieguowangList.empty());
  lishijiluGrid->RefreshData();
  lijieguowangGrid->RefreshData();
  // A hidden throne tab can be skipped, because ToogleChangeValue draws it when it is opened.
  if (shownTab == State) ShowState();
}

void KingBattleProcessing::ShowButton(const char* text, bool isGreen) {
  for (Label* look : {btn_green, btn_gray}) look->SetText(Language::GetLang(text));
  // The two fields are the labels, so the button to switch is found among their parents. Exactly
  // one of the pair is left active.
  btn_green->object->InParents<Button>()->SetActive(isGreen);
  btn_gray->object->InParents<Button>()->SetActive(!isGreen);
}

void KingBattleProcessing::ShowKing(const pb::KingInfo& king) {
  const pb::SimpleUserProfileResp& profile = king.kinginfo();
  btn_setting->SetActive(true);
  curKing->Init(profile);
  curKingName->SetText(NameOf(profile));
  curKingAlliance->SetActive(!king.allianceflag().empty());
  curKingAlliance->SetData(king.allianceflag());
  curKingAllianceName->SetText(profile.alliancename());
}

void KingBattleProcessing::ShowState() {
  const Phase phase = War().CurState();
  if (phase <= Phase::OnBigBattle) return;
  const auto page = War().myKingBaseInfo();
  des->SetText("");
  // Cleared first because the branches below return early; ShowKing turns the button on again when
  // there is a king to show.
  btn_setting->SetActive(false);
  kingsettingTime->SetActive(phase == Phase::KingSetting && page);
  // In BigBattle a king still present in the page is ignored, since the throne is being fought
  // over.
  const bool isNamed = phase != Phase::BigBattle && page && page->has_currkinginfo();
  if (isNamed) ShowKing(page->currkinginfo());
  if (phase == Phase::King) return ShowButton("king_battle_go_king", true);
  if (phase == Phase::BigBattle) {
    des->SetText(Language::GetLang("kingbattle_nokingtip"));
    return ShowButton("king_hall_panel_23", false);
  }
  const bool isOurs = page && PlayerInfo::HasAlliance() && page->currallianceid() == PlayerInfo::AllianceId();
  const bool isLeader = isOurs && NewAllianceManager::instance().IsR6();
  // Green when a king is named or when the player is IsR6 in the alliance that the page gives as
  // current. Without a page both are false, so the button is gray and no reason is shown.
  ShowButton("king_hall_panel_23", isNamed || isLeader);
  if (!page) return;
  if (!isNamed && !isLeader) {
    // Members of the current alliance are told that they lack the right; everyone else is told
    // that there is no king.
    des->SetText(Language::GetLang(isOurs ? "kingbattle_noallianceaccesstip" : "kingbattle_nokingtip"));
  }
  kingsettingTime->InitEndTime(page->appointmenttime(), Language::GetLang("kingbattle_kingsetting_time"));
}

// ---- the king is named

void KingBattleProcessing::SettingKing() {
  const Phase phase = War().CurState();
  if (phase == Phase::King) {
    KingBattleHallPanel::OpenUI(PlayerInfo::Kingdom());
    return;
  }
  const auto page = War().myKingBaseInfo();
  // The conditions are tested again here, apart from the button's colour. A missing page counts as
  // not ours, and the alliance is checked before the rank, so outsiders get the message about the
  // king.
  const bool isOurs = phase == Phase::KingSetting && page && PlayerInfo::HasAlliance() &&
                      page->currallianceid() == PlayerInfo::AllianceId();
  if (!isOurs) return UIManager::Tell("kingbattle_nokingtip");
  if (!NewAllianceManager::instance().IsR6()) return UIManager::Tell("kingbattle_noallianceaccesstip");
  GetPeople();
}

void KingBattleProcessing::GetPeople() {
  War().GetKingCandidates(
      {this, [this](const pb::KingCityGetAllyInfoResp& people) {
         // The choice may be made after this view is gone, so the callback holds a Ref and tests
         // it instead of using a bare this.
         UIManager::Open(PlayerChoice{.title = Language::GetLang("king_battle_setting_king"),
                                      .players = {people.list().begin(), people.list().end()},
                                      .chosen = [self = Ref<KingBattleProcessing>(this)](const auto& player) {
                                        if (self) self->SetKing(player);
                                      }});
       }});
}

void KingBattleProcessing::SetKing(const pb::SimpleUserProfileResp& profile) {
  ConfirmPanel::OpenConfirmPanel(
      [uid = profile.uid()] { War().SetKing(uid); }, Language::GetLang("king_hall_panel_23"),
      Text::Format(Language::GetLang("king_battle_setting_confirm"), AsWritten(profile.name())));
}
