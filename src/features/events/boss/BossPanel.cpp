/*
 * Runs the page of the called bosses and the two views under its tabs. New data from the boss
 * manager arrives as a message that repaints both views, the red point and the rewards. A change
 * of tab or of difficulty renews the rewards too, so they follow the boss that is shown. SecUpdate
 * keeps the countdown going and asks for new data when the hunt passes into the time of rewards.
 */
#include "features/events/boss/BossPanel.h"

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/alliance/NewAllianceManager.h"
#include "features/events/ActivityManager.h"
#include "player/widgets/ShowGoods.h"
#include "ui/ModelSprites.h"
#include "ui/UIManager.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(BossPersonalPanel)
REGISTER_COMPONENT(BossAlliancePanel)
REGISTER_COMPONENT(BossClickItem)
REGISTER_COMPONENT(BossPanel)

namespace {

using Bosses = BossActivityManager;

Bosses& Manager() {
  return Bosses::instance();
}

const EventPage page{{.templateId = ActivityManager::BOSS,
                      .templatepath = "BossUI",
                      .introPath = "EventIntroUI",
                      .ask = [](const ActivityPointer&) { Manager().RequestBossActivityInfo(); },
                      .panels = {&UIConst::bossAllianceRankUI, &UIConst::bossDamageRewardUI,
                                 &UIConst::bossRewardDistributionUI}}};

// Tells the player of the refusal itself, so a caller has only to stop.
bool IsOfficer() {
  const bool isOfficer = NewAllianceManager::instance().IsAtLeastR4();
  if (!isOfficer) UIManager::Tell("alliance_common_permission_denied");
  return isOfficer;
}

}  // namespace

// ---- the player's own

void BossPersonalPanel::UpdateUI() {
  if (auto* row = Bosses::GetPersonalBossItem()) ShowBoss(row->Name, row->Model);
  ShowCalls(Manager().personalInfo(), Bosses::personalBossMaxScore(), Manager().bossActivityRewarding());
}

void BossPersonalPanel::AskForPlace(const Bosses::Place& then) {
  Manager().RequestBossPos(BossType::Personal, then);
}

// ---- the alliance's

void BossAlliancePanel::UpdateUI() {
  const pb::CallBossInfo* info = Manager().allianceInfo();
  // Without an alliance the view stays as it was; BossPanel::UpdateUI then goes back to the
  // personal tab.
  if (!info) return;
  const bool isOver = Manager().bossActivityRewarding(),
             hasChests = isOver && Manager().isAllowDistribution();
  ShowCalls(*info, Bosses::allianceBossMaxScore(), isOver);
  // A level of 0 counts as the easiest, since difficulties begin at 1.
  const int told = std::max(info->defaultlevel(), 1);
  // The exchange stores the new default and yields the old one, and only a changed default
  // replaces the difficulty shown. If 3 was told before and is told again, a player who has turned
  // to 5 stays at 5; if 4 is told, he is moved to 4. As defaultHard starts at 0, the first answer
  // is taken over in any case.
  ShowHard(std::exchange(defaultHard, told) == told ? currentHard : told);
  scoreTimeRecordLabel->SetText(
      Text::Format(Language::GetLang("boss.maxhit.record"),
                   info->maxkill() > 0 ? TimeUtils::FormatTimeWithNoDay(info->maxkill()) : "~"));
  callTipLabel->SetText(Language::GetLang(isOver ? "boss.assign.alliance_tip" : "boss.call.alliance_tip"));
  // Has to follow ShowCalls and ShowHard, which set the same widgets: once the hunt is over,
  // ShowCalls shows the call button, and ShowHard writes the boss's name over the title.
  if (hasChests) {
    bossNameLabel->SetText(Language::GetLang("boss.alliance.receive_reward.title"));
    callBtn->SetActive(false);
  }
  assignBtn->SetActive(hasChests);
  difficulty->SetActive(!isOver);
  rewardTimeLabel->SetActive(isOver);
  UpdateRewardTime();
}

void BossAlliancePanel::UpdateRewardTime() {
  if (!Manager().bossActivityRewarding()) return;
  rewardTimeLabel->SetText(
      Concat(Language::GetLang("boss.distribution_reward_time"), ' ',
             TimeUtils::FormatTimeWithDay(Manager().endTime() - TimeUtils::ServerTime())));
}

void BossAlliancePanel::ShowHard(int newHard) {
  // Set first, as the lookups below use it; it is also what Called gives to the map and what
  // BossPanel takes the rewards for.
  currentHard = newHard;
  difficultLabel->SetText(Language::GetLang(Concat("boss.call.difficult_", currentHard)));
  if (auto* row = Bosses::GetAllianceBossItemByDifficult(currentHard)) ShowBoss(row->Name, row->Model);
}

// Behind the hardest comes the easiest again.
void BossAlliancePanel::Turn(int step) {
  // At least 1, because the next line divides by it.
  const int most = std::max(Bosses::GetAllianceBossMaxDifficult(), 1);
  // Difficulties count from 1, the remainder from 0. Adding most keeps the left side from going
  // negative. With five difficulties, a step left from 1 gives (0 - 1 + 5) % 5 + 1 = 5, and a step
  // right from 5 gives (4 + 1 + 5) % 5 + 1 = 1.
  ShowHard((currentHard - 1 + step + most) % most + 1);
  // Called here and not in ShowHard, as BossPanel::UpdateUI renews the rewards itself after this
  // view.
  onHardChanged();
}

bool BossAlliancePanel::MayCall() const {
  return IsOfficer();
}

void BossAlliancePanel::AskForPlace(const Bosses::Place& then) {
  Manager().RequestBossPos(BossType::OfAlliance, then);
}

void BossAlliancePanel::ClickAssign() {
  if (IsOfficer()) UIManager::instance().OpenUI(UIConst::bossRewardDistributionUI);
}

// ---- tabs

void BossClickItem::Init(std::string_view model, Action click) {
  bossImage->SetSprite(ModelSprites::Of(model));
  clickItemHandler = std::move(click);
}

void BossClickItem::SetSelected(bool isSelected) {
  constexpr Color kOff{0.3f, 0.3f, 0.3f, 1};
  bossImage->SetColor(isSelected ? Color() : kOff);
  selectBg->SetActive(isSelected);
}

// ---- the page

void BossPanel::OnCreate() {
  Refresher::On(this, {MsgDef::MSG_ACTIVITY_BOSS_UI_INFO}, &BossPanel::UpdateUI);
  // By itself, as the chosen difficulty stays.
  Refresher::On(this, {MsgDef::MSG_ACTIVITY_BOSS_DAMAGE_REWARD_UPDATE_RED}, &BossPanel::UpdateRedPoint);
  auto* own = Bosses::GetPersonalBossItem();
  auto* ofAlliance = Bosses::GetAllianceBossItemByDifficult(1);
  personalItem->Init(own ? own->Model : "", [this] { Choose(false); });
  allianceItem->Init(ofAlliance ? ofAlliance->Model : "", [this] {
    // Without data of an alliance the tab doesn't change, since its view would have nothing to
    // show.
    if (!Manager().allianceInfo()) return UIManager::Tell("alliance_need_tips");
    Choose(true);
  });
  alliancePanel->onHardChanged = [this] { UpdateRewards(); };
}

void BossPanel::Show(const ActivityPointer& event) {
  ActivityTemplate::Show(event);
  // Forgets the last boss, so that Choose fills the rewards afresh and scrolls them to the start,
  // even for the same boss as before.
  rewardedFor = 0;
  Choose(false);
  // Shows what the manager has already; the request below brings newer data.
  UpdateUI();
  Manager().RequestBossActivityInfo();
}

// The hunt may end while the page is open.
void BossPanel::SecUpdate() {
  alliancePanel->UpdateRewardTime();
  // A request goes out when the state flips, not at every tick. As isOver starts false, a page
  // that is first opened in the time of rewards also asks once here.
  if (isOver == Manager().bossActivityRewarding()) return;
  isOver = !isOver;
  Manager().RequestBossActivityInfo();
}

void BossPanel::Choose(bool alliances) {
  isAlliances = alliances;
  personalItem->SetSelected(!isAlliances);
  allianceItem->SetSelected(isAlliances);
  personalPanel->SetActive(!isAlliances);
  alliancePanel->SetActive(isAlliances);
  UpdateRewards();
}

void BossPanel::UpdateUI() {
  personalPanel->UpdateUI();
  alliancePanel->UpdateUI();
  UpdateRedPoint();
  if (isAlliances && !Manager().allianceInfo()) Choose(false);  // he has left it
  // Needed even if the tab stays, because the alliance's view may just have taken over another
  // difficulty.
  UpdateRewards();
}

void BossPanel::UpdateRedPoint() {
  rewardRedPoint->SetActive(Manager().damage.haveDamageReward);
}

void BossPanel::UpdateRewards() {
  auto* boss = isAlliances ? Bosses::GetAllianceBossItemByDifficult(alliancePanel->currentHard)
                           : Bosses::GetPersonalBossItem();
  if (boss && std::exchange(rewardedFor, boss->Id) == boss->Id) return;  // who looks through them goes on
  ShowGoods(*rewardGrid, boss ? boss->Reward : 0);
  ShowFromStart(*rewardGrid);
}

void BossPanel::ClickRequestBossUIInfo() {
  Manager().RequestBossActivityInfo();
}

void BossPanel::ClickReward() {
  UIManager::instance().OpenUI(UIConst::bossDamageRewardUI);
}

void BossPanel::ClickRank() {
  UIManager::instance().OpenUI(UIConst::bossAllianceRankUI);
}
