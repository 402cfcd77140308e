/*
 * Shows the gold spending event on three pages and puts its button on the HUD. The pages own no
 * data: they take the record for the event type from ConsumeManager, send claims and ranking
 * requests to it, and redraw when its messages arrive. Without a record the task page and the
 * ranking close themselves as they open.
 */
#include "features/events/spending/ConsumePanel.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/PopUpActivityDesc.h"
#include "features/events/points/WestOverlordUI.h"
#include "features/events/ranking/EventRankBoard.h"
#include "hud/HudEntry.h"
#include "player/widgets/ShowGoods.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ConsumeTaskItem)
REGISTER_COMPONENT(ConsumePanel)
REGISTER_COMPONENT(ConsumeRankUI)
REGISTER_COMPONENT(ConsumeRankDescUI)

namespace {

constexpr int kType = ConsumeManager::CONSUME_TYPE;

ConsumeManager& Spending() {
  return ConsumeManager::instance();
}

const HudEntry entry{
    {.name = "btnConsume",
     .place = HudPlace::Events,
     .order = 50,
     .icon = "cup",
     .caption = "2401101",
     .open = [] { UIManager::instance().OpenUI(UIConst::consumePanel); },
     .isShown = [] { return ConsumeManager::IsConsumeSwitchOpen() && Spending().IsOpen(kType); },
     .badge = [] { return int64_t{Spending().HaveRedPoint(kType)}; },
     .isDot = true,
     .daily = PurchaseEveryDayTip::CONSUME,
     .changedBy = {MsgDef::MSG_CONSUME_MESSAGE, MsgDef::MSG_CONSUME_UPDATE_POINT,
                   MsgDef::MSG_LOAD_ACTIVITYLIST}}};

}  // namespace

// ---- tasks

void ConsumeTaskItem::Show(const ConsumePointVO& task) {
  des->SetText(task.eventDesc());
  RewardAmount::Fill(*rewards, task.item->Reward);
  btnGet->SetActive(task.state == ConsumePointVO::Claimable);
  running->SetActive(task.state == ConsumePointVO::Running);
  claimed->SetActive(task.state == ConsumePointVO::Claimed);
}

void ConsumeTaskItem::Claim() {
  if (!IsIndexExit()) return;
  // The task is read from the list at the moment of the click, because a claim re-sorts the list
  // and another task may now stand at this index.
  const auto* task = m_datas.At<ConsumePointVO>(m_index).item;
  if (ActivityManager::StillRuns(task->EventId)) Spending().ReqConsumeReward(task->Id, task->EventId);
}

void ConsumePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_CONSUME_MESSAGE, MsgDef::MSG_CONSUME_UPDATE_POINT}, &ConsumePanel::Refresh);
}

void ConsumePanel::OnShow(const Args&) {
  Refresh();
}

void ConsumePanel::Refresh() {
  // Must be compared before vo is overwritten. A different pointer means that the server sent a
  // new record, whose task list lies at another address, so the grid has to be built on it. After
  // a claim the record is the same and was sorted in place, so refreshing the rows is enough.
  const bool isNew = vo != Spending().GetConsumeByEventType(kType);
  vo = Spending().GetConsumeByEventType(kType);
  if (!vo) return CloseSelf();
  title->SetTitle(ActivityManager::GetEventNameByEventId(vo->id));
  lblPointDesc->SetText(ActivityManager::GetEventSummary(vo->id));
  lblDuration->SetText(vo->durationDesc());
  myRank->SetText(RankPlace::Own("common.mysolorank", vo->formatRank()));
  myPoint->SetText(RankPlace::Own("common.mysolopoint", NumberUtils::GetNumberFormatComma(vo->curPoint)));
  ShowKinds(*rewardGrid, ActivityManager::GetEventRewardShowByEventId(vo->id));
  if (isNew) {
    itemList->CreateScrollView<ConsumeTaskItem>(&vo->pointItemList);
  } else {
    itemList->RefreshData();
  }
  // Fills in the countdown together with the rest, from the record just taken.
  SecUpdate();
}

void ConsumePanel::SecUpdate() {
  // LeftTime goes below zero after the end, so -5 is shown as 0.
  if (vo) endTime->SetText(TimeUtils::GetDDHHMMSS(std::max(vo->LeftTime(), 0)));
}

void ConsumePanel::OnClickPoint() {
  UIManager::instance().OpenUI(UIConst::consumeRankDescUI);
}

void ConsumePanel::OnClickRank() {
  UIManager::instance().OpenUI(UIConst::consumeRankUI);
}

void ConsumePanel::OnClickInfo() {
  if (!vo) return;
  ActivityRules rules;
  rules.title = ActivityManager::GetEventNameByEventId(vo->id);
  rules.subTitle = Language::GetLang("common.activity.infotitle");
  rules.text = vo->Desc();
  UIManager::Open(rules);
}

// ---- the ranking

void ConsumeRankUI::OnCreate() {
  RefreshOn({MsgDef::MSG_CONSUME_LOAD_RANK}, &ConsumeRankUI::UpdateUI);
}

void ConsumeRankUI::OnShow(const Args&) {
  const ConsumeManager::Record vo = Spending().GetConsumeByEventType(kType);
  if (!vo) return CloseSelf();
  // The reply comes later and triggers UpdateUI through MSG_CONSUME_LOAD_RANK. Until then the call
  // below shows the ranking that the record already holds, which may be empty. The rewards come
  // from the tables, so they are set once here.
  Spending().ReqConsumeRank(vo->id);
  board->ShowRewards(vo->GetRewardList());
  UpdateUI();
}

void ConsumeRankUI::UpdateUI() {
  const ConsumeManager::Record vo = Spending().GetConsumeByEventType(kType);
  // Unlike OnShow this doesn't close the page; if the event's record vanishes while the page is
  // open, the last ranking stays on view.
  if (!vo) return;
  constexpr int kLastRewarded = 99;
  rewardUnlock->SetActive(vo->curRank < 1 || vo->curRank > kLastRewarded);
  board->ShowPlayers(vo->dashBoardList, vo->formatRank(), vo->curPoint);
}

void ConsumeRankDescUI::OnShow(const Args&) {
  constexpr int kGoldSpent = 10002;
  // The rows and their item class are borrowed from the points event, with the key choosing those
  // for spending gold.
  list->CreateScrollView<WestRankDescUIItem>(WestOverlordManager::GetRankDayDesc(kGoldSpent));
}
