/*
 * Fills the event page of the newcomers' boss from the config row and from what NewbieBossManager
 * holds. Show paints what is already known and then asks the server, whose answer comes back as a
 * message that leads to UpdateUI. The countdown goes its own way, through SecUpdate.
 */
#include "features/events/boss/NewbieBossUI.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/boss/NewbieBossManager.h"
#include "player/widgets/ShowGoods.h"
#include "ui/UIManager.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(NewbieBossCallView)
REGISTER_COMPONENT(NewbieBossUI)

namespace {

NewbieBossManager& Manager() {
  return NewbieBossManager::instance();
}

const EventPage page{{.templateId = ActivityManager::NEWBIE_BOSS,
                      .templatepath = "NewbieBossUI",
                      .introPath = "EventIntroUI",
                      .ask = [](const ActivityPointer&) { Manager().RequestNewBossActivityInfo(); },
                      .panels = {&UIConst::newbieBossDamageRewardUI}}};

void ShowRewards(UIGrid_SLG& grid, int reward) {
  ShowGoods(grid, reward);
  ShowFromStart(grid);
}

}  // namespace

void NewbieBossCallView::UpdateUI() {
  // Without a config row the boss is left as it is, but the calls are still shown.
  if (auto* row = NewbieBossManager::GetNewbieBossItem()) ShowBoss(row->Name, row->Model);
  ShowCalls(Manager().personalInfo(), NewbieBossManager::newbieBossMaxScore());
}

void NewbieBossCallView::AskForPlace(const BossActivityManager::Place& then) {
  Manager().RequestNewBossPos(then);
}

void NewbieBossUI::OnCreate() {
  // The second message can change the red point without a new answer about the boss, so both lead
  // to the same refresh.
  Refresher::On(
      this, {MsgDef::MSG_ACTIVITY_NEW_BOSS_UI_INFO, MsgDef::MSG_ACTIVITY_NEW_BOSS_DAMAGE_REWARD_UPDATE_RED},
      &NewbieBossUI::UpdateUI);
}

void NewbieBossUI::Show(const ActivityPointer& event) {
  ActivityTemplate::Show(event);
  if (auto* row = NewbieBossManager::GetNewbieBossItem()) {
    ShowRewards(*rewardGrid, row->Reward);
    ShowRewards(*rewardGridRight, row->RewardAlliance);
  }
  UpdateUI();
  UpdateTime();
  AskAgain();
}

void NewbieBossUI::AskAgain() {
  Manager().RequestNewBossActivityInfo();
}

void NewbieBossUI::UpdateUI() {
  boss->UpdateUI();
  rewardRedPoint->SetActive(Manager().damage.haveDamageReward);
}

void NewbieBossUI::UpdateTime() {
  // There may be no event yet, or one without windows, and front() must not be called on an empty
  // list.
  if (!vo || vo->activityTimeList.empty()) return;
  // A time that has run out is shown as zero: -5 seconds would become 0.
  const int left = std::max(ActivityVO::LeftTime(vo->activityTimeList.front()), 0);
  timeLabel->SetText(Text::Format(Language::GetLang("open_server_3"), TimeUtils::FormatTimeWithDay(left)));
}

void NewbieBossUI::ClickReward() {
  UIManager::instance().OpenUI(UIConst::newbieBossDamageRewardUI);
}
