/*
 * Draws the event page, the list of ways to earn points and the rankings from the record that the
 * manager shares. Opening a page or choosing a ranking tab sends a request and draws at once with
 * what is stored; the manager's message then draws again with the reply. Clicks lead back to the
 * manager or open the other panels with a small argument struct. The panels keep no copies of
 * points or states, only the record, the chosen tab and the day last asked for.
 */
#include "features/events/points/WestOverlordUI.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/ranking/EventRankBoard.h"
#include "player/widgets/ShowGoods.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(WestOverlordItem)
REGISTER_COMPONENT(WestOverlordUI)
REGISTER_COMPONENT(WestRankDescUIItem)
REGISTER_COMPONENT(WestRankDescUI)
REGISTER_COMPONENT(WestOverlordRankUI)

namespace {

void AskFor(const ActivityPointer& event) {
  WestOverlordManager::instance().ReqWestOverLordInfo(event->id);
}

// The three events share one template and its panels, and differ only in their id.
EventPage PageOf(int event) {
  return EventPage{{.templateId = event,
                    .templatepath = "WestOverlordUI",
                    .introPath = "EventIntroUI",
                    .ask = AskFor,
                    .panels = {&UIConst::WestOverlordRankUI, &UIConst::westRankDescUI}}};
}

const EventPage pages[]{PageOf(ActivityManager::WEST_OVERLORD_1), PageOf(ActivityManager::WEST_OVERLORD_2),
                        PageOf(ActivityManager::WEST_OVERLORD_3)};

std::string RankText(int rank) {
  return rank < 1 ? "~" : NumberUtils::GetNumberFormatComma(rank);  // without points there is none
}

}  // namespace

void WestOverlordItem::SetData(const WestOverlordVO& event, const WestOverlordPointVO& goals, int newIndex) {
  eventId = event.id;
  index = newIndex;
  // Points beyond the goal are cut off: 700 points for a goal of 500 show as 500 of 500 and a full
  // bar.
  const int goal = goals.point(index), have = std::min(goals.currentPoint, goal);
  lblTitle->SetText(PartOf(have, goal));
  // A goal of 0 counts as reached, which also avoids a division by zero.
  process->SetValue(goal > 0 ? static_cast<float>(have) / static_cast<float>(goal) : 1);
  ShowGoods(*rewards, goals.Reward(index));
  auto known = event.rewardStatus.find(index);
  // A threshold without a state counts as Running. The event is const here, so the lookup can't
  // add one as operator[] would.
  const int state = known == event.rewardStatus.end() ? WestOverlordVO::Running : known->second;
  btn_getReward->SetActive(state == WestOverlordVO::Claimable);
  running->SetActive(state == WestOverlordVO::Running);
  btn_getRewarded->SetActive(state == WestOverlordVO::Claimed);
}

// ---- the page

void WestOverlordUI::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_ACTIVITY_LOAD_WEST_SERVER}, &WestOverlordUI::ShowUI);
}

void WestOverlordUI::Show(const ActivityPointer& event) {
  ActivityTemplate::Show(event);
  lblTitle->SetText(event->title());
  lblDuration->SetText(event->durationDesc());
  // Must be set before ShowUI, which draws nothing without it. The request that follows fills this
  // same record.
  loardVO = WestOverlordManager::instance().Find(event->id);
  AskFor(event);
  ShowUI();
}

void WestOverlordUI::ShowUI() {
  // The message can arrive before Show has chosen an event.
  if (!loardVO) return;
  // Five marks have four gaps between them, so day 3 gives part 2 of 4.
  way->SetPart(loardVO->currentStep - 1, static_cast<int>(stepList.size()) - 1);
  for (int step = 1; step <= std::ssize(stepList); ++step) {
    const bool isPast = step < loardVO->currentStep;
    Image* mark = stepList[step - 1];
    mark->SetSprite(isPast ? "check" : step == loardVO->currentStep ? "slider_knob" : "radio_off");
    mark->object->Child("number")->SetActive(!isPast);
  }
  const WestOverlordPointVO* goals = loardVO->Today();
  for (int i = 0; i < std::ssize(itemList); ++i) {
    // The page has a fixed set of rows. Those beyond the day's thresholds are hidden, and all of
    // them if the day has no goals.
    const bool isShown = goals && i < goals->PointCount();
    itemList[i]->SetActive(isShown);
    if (isShown) itemList[i]->SetData(*loardVO, *goals, i + 1);
  }
  lblStepDesc->SetText(goals ? Language::GetLang(goals->item->Title) : "");
  myPoint->SetText(RankPlace::OwnPoints(loardVO->curPoint));
  myRank->SetText(RankPlace::Own("common.myrank", RankText(loardVO->curRank)));
  ShowKinds(*rewardGrid, ActivityManager::GetEventRewardShowByEventId(loardVO->id));
  // Sets the clocks now, so they don't wait for the next SecUpdate.
  UpdateTime();
}

void WestOverlordUI::UpdateTime() {
  if (!loardVO) return;
  endTime->SetText(TimeUtils::GetDDHHMMSS(loardVO->LeftTime()));
  const int stepLeft = loardVO->StepLeftTime();
  stepTime->SetText(stepLeft > 0 ? Text::Format(Language::GetLang("common.finishin"),
                                                TimeUtils::FormatTimeWithNoDay(stepLeft))
                                 : "");
}

void WestOverlordUI::OnClickPoint() {
  const WestOverlordPointVO* goals = loardVO ? loardVO->Today() : nullptr;
  if (goals) UIManager::Open(WestRankRules{goals->item->Type});
}

void WestOverlordUI::OnClickRank() {
  if (loardVO) UIManager::Open(WestRanking{loardVO->id});
}

// ---- how points are earned

void WestRankDescUI::Show(const WestRankRules& rules) {
  list->CreateScrollView<WestRankDescUIItem>(WestOverlordManager::GetRankDayDesc(rules.type));
}

// ---- the rankings

void WestOverlordRankUI::OnCreate() {
  RefreshOn({MsgDef::MSG_ACTIVITY_LOAD_WEST_RANK}, &WestOverlordRankUI::UpdateUI);
  RefreshOn({MsgDef::MSG_ACTIVITY_LOAD_WEST_SERVER}, &WestOverlordRankUI::OnStage);
}

// The next one has a ranking of its own.
void WestOverlordRankUI::OnStage() {
  // Claims and pushes send the same message, so without comparing the day each of them would ask
  // for the ranking again.
  if (vo && stage != vo->currentStep) Choose(tab);
}

void WestOverlordRankUI::Show(const WestRanking& ranking) {
  vo = WestOverlordManager::instance().Find(ranking.eventId);
  // The record has to be set before this, as the callback runs Choose, which reads it unchecked.
  boards->InitTab({{Language::GetLang("common.rank.step")}, {Language::GetLang("common.rank.total")}}, 0,
                  [this](int chosen) { Choose(chosen); });
}

void WestOverlordRankUI::Choose(int newTab) {
  tab = newTab;
  stage = vo->currentStep;
  // The first tab asks for the current day and the second for 0, the whole event. Rewards and
  // ranking must use the same step.
  const int step = tab == 0 ? vo->currentStep : 0;
  WestOverlordManager::instance().ReqWestOverLordRank(vo->id, step);
  board->ShowRewards(vo->GetRewardList(step));
  UpdateUI();
}

void WestOverlordRankUI::UpdateUI() {
  if (!vo) return;
  constexpr int kLastRewarded = 99;
  const bool isDay = tab == 0;
  const int rank = isDay ? vo->curRank : vo->totalRank;
  // Shown for rank 0, which means no place, and from 100 on; hidden for places 1 to 99.
  rewardUnlock->SetActive(rank < 1 || rank > kLastRewarded);
  rewarddes->SetText(Language::GetLang(isDay ? Concat("westOverlordRankUI_rewarddes1_", vo->currentStep)
                                       : vo->id == ActivityManager::WEST_OVERLORD_2
                                           ? "westOverlordRankUI_rewarddes2"
                                           : "westOverlordRankUI_rewarddes1"));
  dayPoints->SetActive(isDay);
  for (int day = 0; day < std::ssize(lblStepPoints); ++day) {
    const bool isToday = day == vo->currentStep - 1;
    // Today's points come from curPoint, which pushes renew, and the other days from the last
    // ranking reply. On day 3 the label at index 2 is today's. The points array has five entries,
    // so there may be no more labels than that.
    const int points = isToday ? vo->curPoint : vo->points[day];
    lblStepPoints[day]->SetText(points < 1 ? "-" : NumberUtils::GetNumberFormatComma(points));
    lblStepPoints[day]->SetColor(isToday ? Theme::kTitle : Theme::kText);
  }
  // A ranking that hasn't been loaded yet becomes an empty list here, so the board shows its
  // notice for no players until the reply comes.
  board->ShowPlayers(vo->dashBoardDic[isDay ? vo->currentStep : 0], RankText(rank),
                     isDay ? vo->curPoint : vo->totalPoint);
}
