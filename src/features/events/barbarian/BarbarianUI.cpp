/*
 * Draws the invasion's page, the popup that starts it and the rankings, all from what
 * BarbarianManage holds. The page and the rankings draw the stored state first, then ask the
 * server, and draw again when the manager's message arrives. The page also checks the clock in
 * SecUpdate to notice the end. Starting passes MayStart twice: when the popup is opened and again
 * when the order is given.
 */
#include "features/events/barbarian/BarbarianUI.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/events/ActivityManager.h"
#include "player/widgets/ShowGoods.h"
#include "ui/UIManager.h"
#include "ui/UiUtils.h"
#include "world/Travel.h"

REGISTER_COMPONENT(BarbarianUIRankItem)
REGISTER_COMPONENT(BarbarianUI)
REGISTER_COMPONENT(BarbarianStartUI)
REGISTER_COMPONENT(BarbarianRankUI)

namespace {

BarbarianManage& Manager() {
  return BarbarianManage::instance();
}

// Ties the page to its template id. Until the event begins, the common intro page stands in for
// it.
const EventPage page{{.templateId = ActivityManager::BARBARIAN,
                      .templatepath = "BarbarianUI",
                      .introPath = "EventIntroUI",
                      .ask = [](const ActivityPointer&) { Manager().GetInfo(); },
                      .panels = {&UIConst::barbarianRankUI, &UIConst::barbarianStartUI}}};

std::string Comma(int64_t number) {
  return NumberUtils::GetNumberFormatComma(number);
}
std::string Say(const char* key, const std::string& value) {
  return Text::Format(Language::GetLang(key), value);
}

// Only officers call the barbarians. Says why it can't be done.
bool MayStart(const char* runsAlready) {
  const NewAllianceManager& alliance = NewAllianceManager::instance();
  // The first reason that fits is told, so a running invasion is named before a missing alliance,
  // and that before a missing rank.
  const char* reason = Manager().IsRunning()     ? runsAlready
                       : alliance.AllianceId < 1 ? "alliance_need_tips"
                       : !alliance.IsAtLeastR4() ? "alliance_common_permission_denied"
                                                 : nullptr;
  if (reason) UIManager::Tell(reason);
  return !reason;
}

// Only the label is capped: 120 of 100 reads as 100 of 100, while the bar is given the 120.
void ShowProgress(Label& label, ProgressBar& bar, int64_t have, int64_t wanted) {
  label.SetText(PartOf(std::min(have, wanted), wanted));
  bar.SetPart(have, wanted);
}

}  // namespace

// ---- the page

void BarbarianUIRankItem::Show(const ConfEventGangReward::Item* const& row) {
  // Before the first answer an empty message stands in, so the scores count as 0.
  const pb::RallyBossAttackActivityUIResp told = Manager().Data.value_or(pb::RallyBossAttackActivityUIResp());
  ShowProgress(*score_alliance, *process_alliance, told.alliancescore(), row->AllianceScore);
  ShowProgress(*score_person, *process_person, told.myscore(), row->Score);
  alliancePointsLable->SetText(Say("barbarian_alliance_score", ""));
  myPointsLable->SetText(Say("barbarian_person_score", ""));
  scoreconfig->SetText(Say("barbarian_score_reward", Concat(row->Id)));
  ShowGoods(*rewardGrid, row->Reward);
  // Both goals of the row must be met; the alliance's points alone don't bring the reward.
  claimed->SetActive(told.alliancescore() >= row->AllianceScore && told.myscore() >= row->Score);
}

void BarbarianUI::OnCreate() {
  for (const ConfEventGangReward::Item& row : ConfigLoader::Get<ConfEventGangReward>().dict) {
    EventRanks.push_back(&row);
  }
  // The grid gets the address of EventRanks, which holds pointers to the table's rows. The list
  // itself doesn't change afterwards; RefreshData has the rows drawn again with the new scores.
  rankScoreGird->CreateScrollView<BarbarianUIRankItem>(&EventRanks);
  Refresher::On(this, {MsgDef::MSG_BARBARIANINFO_UPDATE}, &BarbarianUI::BarbarianInfo);
}

void BarbarianUI::Show(const ActivityPointer& event) {
  ActivityTemplate::Show(event);
  lblTitle->SetText(event->title());
  ShowKinds(*rewardSLG, ActivityManager::GetEventRewardShowByEventId(event->id));
  // Shows what is known already, or zeros, so the page isn't blank until the answer to GetInfo
  // comes.
  BarbarianInfo();
  Manager().GetInfo();
}

void BarbarianUI::BarbarianInfo() {
  const auto& told = Manager().Data;
  score_alliance->SetText(Say("barbarian_alliance_score", Comma(told ? told->alliancescore() : 0)));
  score_person->SetText(Say("barbarian_person_score", Comma(told ? told->myscore() : 0)));
  btnStart->SetActive(!Manager().IsRunning());
  btnstarted->SetActive(Manager().IsRunning());
  rankScoreGird->RefreshData();
  // Sets the countdown at once instead of leaving the old text until the next tick.
  SecUpdate();
}

// The invasion may end while the page is open.
void BarbarianUI::SecUpdate() {
  // Without data the end is 0, which makes left far below zero, and the countdown stays hidden.
  const int end = Manager().Data ? Manager().Data->endtime() : 0, left = end - TimeUtils::GetCurrentTimeSec();
  time_endTime->SetActive(end >= 1 && left >= 0);
  if (left >= 0) time_endTime->SetText(Say("barbarian_endtime", TimeUtils::GetTimeTwoDesc(left)));
  constexpr int kAgain = 5;  // seconds
  // The remainder of a negative number is negative or zero in C++, so this holds at left = -1, -6,
  // -11 and so on: the first question goes out one second after the end, then one every five
  // seconds until the server no longer reports the invasion as running.
  if (Manager().IsRunning() && left < 0 && left % kAgain == -1) Manager().GetInfo();
}

void BarbarianUI::StartActivity() {
  // Without data IsRunning would say no, whatever the truth, so the tap only asks for the state
  // and the player has to tap again.
  if (!Manager().Data) return Manager().GetInfo();
  if (MayStart("common.activity.opened")) UIManager::instance().OpenUI(UIConst::barbarianStartUI);
}

void BarbarianUI::OpenRankInfo() {
  UIManager::instance().OpenUI(UIConst::barbarianRankUI);
}

// ---- calling them

void BarbarianStartUI::OnShow(const Args&) {
  // Read once per opening; the popup starts at the hardest level that is open.
  MaxLevel = Manager().MaxLevel();
  allianceMaxLevel->SetText(Say("barbarian_unlocklevel", Concat(MaxLevel)));
  ShowLevel(MaxLevel);
}

void BarbarianStartUI::ShowLevel(int level) {
  // The lower bound is 1, or 0 when no level is open. A fixed 1 would put it above an upper bound
  // of 0, which std::clamp doesn't allow.
  CurLevel = std::clamp(level, std::min(1, MaxLevel), MaxLevel);
  nandu->SetText(Concat(CurLevel));
  nextBtn->SetUsable(CurLevel < MaxLevel);
  // At level 0 both buttons are unusable, as 0 is neither below MaxLevel nor above 1.
  preBtn->SetUsable(CurLevel > 1);
}

void BarbarianStartUI::StartActivity() {
  // Asked again because another officer may have started the invasion, or the player may have lost
  // his rank, while the popup was open.
  if (!MayStart("mission_processing")) return;
  // Captures nothing of the popup, as it clears the popups itself before it travels to the camp.
  auto visit = [](const pb::PointMsg& camp) {
    UIManager::Tell("barbarian_started");
    UIManager::instance().ClearPopUI();
    Travel::ToTile(camp.x(), camp.y(), camp.k());
  };
  Manager().StartActivity(CurLevel, {&Manager(), visit});
}

// ---- the rankings

void BarbarianRankUI::OnCreate() {
  RefreshOn({MsgDef::MSG_BARBARIANRANK_UPDATE}, &BarbarianRankUI::BarbarianInfo);
}

void BarbarianRankUI::OnShow(const Args&) {
  boards->InitTab({{Language::GetLang("barbarian_players")}, {Language::GetLang("barbarian_alliances")}}, 0,
                  [this](int tab) { Choose(tab); });
}

// Sets the ranking before anything is drawn, since BarbarianInfo picks its list by it. The list
// stored from an earlier answer shows until the push brings a new one.
void BarbarianRankUI::Choose(int tab) {
  ranking = tab == 0 ? BarbarianManage::Players : BarbarianManage::Alliances;
  board->ShowRewards(RankReward::From(
      ConfigLoader::Get<ConfEventGangRank>().dict.Where<&ConfEventGangRank::Item::Type>(ranking)));
  BarbarianInfo();
  Manager().GetRankInfo(ranking);
}

void BarbarianRankUI::BarbarianInfo() {
  const bool isOfPlayers = ranking == BarbarianManage::Players;
  std::vector<RankPlace> places;
  // Both lists have the same type, so the choice yields a reference and no list is copied.
  for (const auto& place : isOfPlayers ? Manager().RankPersonInfo : Manager().RankAllianceInfo) {
    RankPlace& shown = places.emplace_back();
    shown.rank = place.index();
    shown.score = place.score();
    shown.name = UiUtils::AddBrackets(place.tag(), isOfPlayers ? place.name() : place.alliancename());
    if (isOfPlayers) {
      // A player without an alliance gets no detail line.
      if (place.aid() > 0)
        shown.detail = Text::Format(Language::GetLang("rank_panel_7"), place.alliancename());
      shown.face = {place.head(), place.headurl(), place.headskin()};
    } else {
      // In the alliances' ranking the place's name goes to the detail line and headurl holds the
      // flag, while alliancename is the title.
      shown.detail = Text::Format(Language::GetLang("rank_panel_6"), place.name());
      shown.flag = place.headurl();
    }
  }
  const std::string points = isOfPlayers ? RankPlace::OwnPoints(Manager().MyRank)
                                         : Say("barbarian_alliance_score", Comma(Manager().MyRankAlliance));
  board->ShowPlaces(std::move(places), "", points);
}
