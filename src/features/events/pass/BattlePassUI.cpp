/*
 * Draws the battle pass page, its list entries and two small panels from the manager's record. A
 * tap changes nothing here: it sends a request through the manager, whose change message then
 * redraws the page. The lists show copies of the levels and tasks, taken anew on each redraw of
 * the open tab. Since the record may not have arrived yet, the page and the panels check for it
 * before reading.
 */
#include "features/events/pass/BattlePassUI.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/shop/store/UserPurchase.h"
#include "player/GoldPrices.h"
#include "sdk/SDKManager.h"
#include "sdk/StorePrices.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(BattlePassTrackItem)
REGISTER_COMPONENT(BattlePassRewardItem)
REGISTER_COMPONENT(BattlePassEventItem)
REGISTER_COMPONENT(BattlePassUI)
REGISTER_COMPONENT(BattlePassUpgrade)
REGISTER_COMPONENT(BattlePassExpBuffDescUI)

namespace {

BattlePassManager& Manager() {
  return BattlePassManager::instance();
}

const EventPage page{{.templateId = ActivityManager::BATTLE_PASS,
                      .templatepath = "BattlePassUI",
                      .introPath = "EventIntroUI",
                      .ask = [](const ActivityPointer&) { Manager().ReqBattlePassInfo(); },
                      .panels = {&UIConst::battlePassBuyLevel, &UIConst::battlePassUpgrade,
                                 &UIConst::battlePassExpBuffDescUI}}};

bool StillRuns() {
  return ActivityManager::StillRuns(ActivityManager::BATTLE_PASS);
}

std::string Comma(int64_t number) {
  return NumberUtils::GetNumberFormatComma(number);
}

}  // namespace

// ---- levels

void BattlePassTrackItem::Init(const BattleBassRewardVO& newLevel, PassTrack newTrack) {
  // Level and track are kept because Claim has to name them to the server when the tap comes.
  level = newLevel.item->Id;
  track = newTrack;
  const auto [id, count] = newLevel.FirstOf(track);
  const int state = newLevel.states[static_cast<int>(track) - 1];
  icon->InitItem(id, count);
  // At most one of the three marks is visible. A reward in state Open shows none of them.
  get->SetActive(state == BattleBassRewardVO::Claimed);
  effect->SetActive(state == BattleBassRewardVO::Claimable);
  mask->SetActive(state == BattleBassRewardVO::Locked);
}

void BattlePassTrackItem::Claim() {
  // The track's number doubles as the medal id of the request, so the values of PassTrack must
  // stay in step with the protocol.
  if (StillRuns()) Manager().ReqGetBattlePassAward(static_cast<int>(track), level);
}

void BattlePassRewardItem::Show(const BattleBassRewardVO& level) {
  lblTitle->SetText(Text::Format(Language::GetLang("common.battlepass.level"), level.item->Id));
  // The cells must be laid out as Silver, Gold, Diamond, because position 0 becomes track 1. There
  // may be no more than three, as Init reads one of three states by that number.
  for (int track = 1; track <= std::ssize(itemList); ++track) {
    itemList[track - 1]->Init(level, static_cast<PassTrack>(track));
  }
}

// ---- tasks

void BattlePassEventItem::Show(const BattlePassEventVO& task) {
  icoEvent->SetSprite(std::string(task.item->Icon));
  lblTitle->SetText(task.eventDesc());
  lblRewardCount->SetText("+" + Comma(task.item->Exp));
  // The state decides which one of the three buttons is there: claim, go to the task, or done.
  btnGet->SetActive(task.state == BattlePassEventVO::CAN);
  btnGoto->SetActive(task.state == BattlePassEventVO::NONE);
  btnGeted->SetActive(task.state == BattlePassEventVO::GOT);
}

void BattlePassEventItem::OnClickGet() {
  // The index is checked before the entry is read, and nothing is requested once the event is
  // over.
  if (!IsIndexExit() || !StillRuns()) return;
  const auto& task = m_datas.At<BattlePassEventVO>(m_index);
  Manager().ReqBattlePassReward(task.type, task.item->Id);
}

void BattlePassEventItem::OnClickGoto() {
  // Goto closes the activity panel before it reads the task, so it works on a copy instead of an
  // entry in the page's list.
  if (IsIndexExit()) BattlePassEventVO(m_datas.At<BattlePassEventVO>(m_index)).Goto();
}

// ---- the page

void BattlePassUI::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_ACTIVITY_LOAD_BATTLEPASS}, &BattlePassUI::ShowUI);
  // Both views are given the addresses of the members. New data is therefore assigned to those
  // same vectors, followed by RefreshData.
  rewards->CreateScrollView<BattlePassRewardItem>(&shownLevels);
  tasks->CreateScrollView<BattlePassEventItem>(&shownTasks);
}

void BattlePassUI::OnStart() {
  // The order matters: tab 0 is the rewards, and tabs 1 and 2 equal the task types, daily and
  // glory, which ClickReward relies on.
  tabs->InitTab({{Language::GetLang("activity.battlepass.tab0.title")},
                 {Language::GetLang("activity.battlepass.tab1.title")},
                 {Language::GetLang("activity.battlepass.tab2.title")}},
                currentTab, [this](int tab) { ShowTab(tab); });
  ShowUI();
}

void BattlePassUI::Show(const ActivityPointer& event) {
  ActivityTemplate::Show(event);
  lblTitle->SetText(event->title());
  // Forgetting the round lets the reward list scroll to its place again each time the page is
  // shown. What is already known is drawn at once, and the reply redraws it.
  shownRound = 0;
  Manager().ReqBattlePassInfo();
  ShowUI();
}

// Gold for the experience still missing. If the next level needs 500, the player has 320 and a
// point costs 2, the price is 2 * 180 = 360. Callers must make sure that there is a record.
int BattlePassUI::Price() const {
  const BattlePassVO& pass = *Manager().Pass();
  return pass.LevelDiamond() * std::max(pass.currentLevelTotalExp() - pass.currentLevelExp, 0);
}

void BattlePassUI::ShowUI() {
  const auto& pass = Manager().Pass();
  if (!pass) return;
  // Experience is capped at what the level needs, so the bar does not run past its end and the
  // missing amount does not go below zero.
  const int need = pass->currentLevelTotalExp(), have = std::min(pass->currentLevelExp, need);
  const bool isMax = pass->IsMaxLevel();
  lblLevel->SetText(Text::Format(Language::GetLang("common.battlepass.level"), pass->currentLevel));
  lblExp->SetText(isMax ? "~" : PartOf(have, need));
  sliderExp->SetValue(isMax ? 1 : static_cast<float>(have) / static_cast<float>(need));
  btnAddExpLabel->SetText(isMax ? "~"
                                : Text::Format(Language::GetLang("common.levelexp"), Comma(need - have)));
  lblAdd->SetText(isMax ? "~" : Comma(Price()));
  btnAdd->SetUsable(!isMax);
  // Stays visible until both sold tracks are enabled.
  btnMedal->SetActive(!pass->IsEnabled(PassTrack::Gold) || !pass->IsEnabled(PassTrack::Diamond));
  tabs->ShowNumber(0, pass->HaveReward());
  tabs->ShowNumber(1, BattlePassVO::HaveTaskReward(pass->dailyTaskList));
  tabs->ShowNumber(2, BattlePassVO::HaveTaskReward(pass->gloryTaskList));
  UpdateTime();
  // The open tab is filled again as well, since its list holds copies that are now out of date.
  ShowTab(currentTab);
}

void BattlePassUI::ShowTab(int newTab) {
  currentTab = newTab;
  pages[0]->SetActive(currentTab == 0);
  // Both task tabs share the second page and differ only in the list put into it.
  pages[1]->SetActive(currentTab != 0);
  const auto& pass = Manager().Pass();
  if (!pass) return;
  if (currentTab == 0) {
    shownLevels = pass->rewardList;
    rewards->RefreshData();
    btnAll->SetUsable(pass->HaveReward());
    auto has = [&](int state) {
      return std::ranges::find_if(pass->rewardList, [state](const BattleBassRewardVO& level) {
        return std::ranges::count(level.states, state) > 0;
      });
    };
    // Looks for the first level with something to claim on any track, and failing that for the
    // first with an Open reward.
    auto first = has(BattleBassRewardVO::Claimable);
    if (first == pass->rewardList.end()) first = has(BattleBassRewardVO::Open);
    // The exchange records the round on the first draw, so the list moves at most once per
    // showing. Later redraws, such as after a claim, leave it where the player has scrolled to.
    if (std::exchange(shownRound, pass->startTime) != pass->startTime && first != pass->rewardList.end()) {
      rewards->MoveToIndex(static_cast<int>(first - pass->rewardList.begin()), 8);
    }
    return;
  }
  shownTasks = currentTab == 1 ? pass->dailyTaskList : pass->gloryTaskList;
  tasks->RefreshData();
  btnAll->SetUsable(BattlePassVO::HaveTaskReward(shownTasks));
}

void BattlePassUI::UpdateTime() {
  const auto& pass = Manager().Pass();
  // Runs every second. When the time is up the label is no longer updated.
  if (!pass || pass->LeftTime() <= 0) return;
  lblDuration->SetText(
      Text::Format(Language::GetLang("common.lefttime"), TimeUtils::GetDDHHMMSS(pass->LeftTime())));
}

void BattlePassUI::OnClickBuyLevel() {
  // Price reads the record without a check, so it has to be tested here.
  if (!Manager().Pass()) return;
  GoldPrices::SpendGold(
      ActivityManager::DuringRound(ActivityManager::BATTLE_PASS, [] { Manager().ReqBuyBattlePass(0); }),
      Price());
}

void BattlePassUI::ClickMedal() {
  UIManager::instance().OpenUI(UIConst::battlePassUpgrade);
}

void BattlePassUI::OnClickOpenChestPage() {
  UIManager::instance().OpenUI(UIConst::battlePassChestBox);
}

void BattlePassUI::OnClickExpInfo() {
  UIManager::instance().OpenUI(UIConst::battlePassExpBuffDescUI);
}

void BattlePassUI::ClickReward() {
  if (!StillRuns()) return;
  // On the task tabs the tab number is sent as the task type, and 0 for the task means all of that
  // type. On the reward tab, 0 and 0 claim every level and track.
  currentTab == 0 ? Manager().ReqGetBattlePassAward(0, 0) : Manager().ReqBattlePassReward(currentTab, 0);
}

// ---- the tracks that are sold

void BattlePassUpgrade::OnShow(const Args&) {
  const auto& pass = Manager().Pass();
  if (!pass) return CloseSelf();
  SDKManager::instance().AnalyticsSendPayment(0, 0, "", "", "is_open", 1, "BattlePassUpgrade");
  const bool hasGold = pass->IsEnabled(PassTrack::Gold);
  // The tracks are sold in order: Diamond is offered only when Gold is already enabled. The choice
  // is kept for OnUpgrade, so what is bought is the track whose price was shown.
  track = hasGold ? PassTrack::Diamond : PassTrack::Gold;
  popup->SetTitle(
      Language::GetLang(hasGold ? "battlepass.upgradediamond.title" : "battlepass.upgradegold.title"));
  lblDesc->SetText(Text::Format(Language::GetLang("battlepass_track"), pass->BuffOf(track)));
  lblPrice->SetText(StorePrices::GetPrice(pass->ProductOf(track)));
}

void BattlePassUpgrade::OnUpgrade() {
  constexpr int kMedal = 9;  // kind of purchase
  const auto& pass = Manager().Pass();
  if (pass && StillRuns()) {
    UserPurchase::instance().BuyTmpPurchaseData(kMedal, static_cast<int>(track), pass->ProductOf(track));
  }
  // The panel closes whether or not a purchase was started.
  CloseSelf();
}

void BattlePassExpBuffDescUI::OnShow(const Args&) {
  const auto& pass = Manager().Pass();
  if (!pass) return CloseSelf();
  // The buff is shown for a track that is not enabled too, only dimmed, so the player sees what it
  // would add. A buff of 20 reads "+20%".
  auto show = [&](Label& label, PassTrack track) {
    label.SetText(Concat('+', pass->BuffOf(track), '%'));
    label.SetColor(pass->IsEnabled(track) ? Theme::kGood : Theme::kDimmed);
  };
  show(*gold, PassTrack::Gold);
  show(*diamond, PassTrack::Diamond);
}
