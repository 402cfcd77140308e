/*
 * Runs the page of the little war. Show draws what the event and the config already tell, then
 * asks for the round; LoadLittleWar keeps a copy of the answer in res, from which the chests, the
 * bar and the countdown are drawn. A click on a reached chest sends a claim, whose answer returns
 * to OnRecvBoxState. Whether a chest is claimed is read from role data, so a push of that data
 * redraws the chests too.
 */
#include "features/events/littlewar/LittleWarUI.h"

#include <algorithm>

#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "features/events/ChestBar.h"
#include "features/events/center/ActivityContent.h"
#include "features/throne/KingBattleManager.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "player/widgets/ShowGoods.h"
#include "proto/ActivityMsg.pb.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/effects/EffectManage.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(LittleWarBox)
REGISTER_COMPONENT(LittleWarUI)

namespace {

// Rounds are short: "UTC 2024.02.01 13:05-13:17".
std::string Duration(int start, int end) {
  const std::string day = TimeUtils::GetTimeSecondsWithComma(start),
                    lastDay = TimeUtils::GetTimeSecondsWithComma(end);
  // A round that passes midnight shows both days and leaves out the clock.
  if (day != lastDay) return Text::Format("UTC {0}-{1}", day, lastDay);
  // Takes five characters from position 11, which in a text like "2024-02-01 13:05:40" are
  // "13:05". A text shorter than 11 characters would make substr throw.
  auto clock = [](int time) { return TimeUtils::GetTimeSecondsDes(time).substr(11, 5); };
  return Text::Format("UTC {0} {1}-{2}", day, clock(start), clock(end));
}

}  // namespace

// ---- chests

void LittleWarBox::Init(int newNumber, const LittleWarManager::Tier& newTier, int64_t score) {
  number = newNumber;
  tier = newTier;
  isReached = score >= tier.score;
  const bool isClaimed = LittleWarManager::IsClaimed(number);
  // Two sprites belong to each chest, the even one unclaimed and the odd one claimed: chest 1 has
  // chest_00 and chest_01, chest 3 has chest_04 and chest_05.
  icon->SetSprite(Concat("chest_0", 2 * (number - 1) + isClaimed));
  label->SetText(NumberUtils::GetNumberFormatComma(tier.score));
  effect->SetActive(isReached && !isClaimed);
}

void LittleWarBox::OnClick() {
  // The number is 0 until Init has run.
  if (number == 0) return;
  // A chest out of reach shows what it holds instead of being claimed.
  if (!isReached) return UIManager::Open(RewardPreview{Rewards::GetRewardMsgToDictionary(tier.rewardId)});
  // Asked again here, because role data may have changed since Init.
  if (LittleWarManager::IsClaimed(number)) return;
  if (ActivityManager::StillRuns(ActivityManager::KING_BATTLE)) PlayEfc();
}

void LittleWarBox::PlayEfc() {
  // Sound and burst start along with the request; the reward window waits for the answer.
  WorldMap::instance().SendLittleThroneTowerGetReward(number);
  AudioManager::instance().PlayEffect("U_020");
  EffectManage::ShowAlone(burst, "effect_UI_boxOpen");
}

// ---- the page

void LittleWarUI::OnCreate() {
  Listen(MsgDef::MSG_ACTIVITY_LITTLE_THRONE_OPEN_UI, &LittleWarUI::LoadLittleWar);
  Listen(MsgDef::MSG_ACTIVITY_LITTLE_THRONE_GET_REWARD, &LittleWarUI::OnRecvBoxState);
  Listen(Packet(ProtoDef::PUSH_ROLE_DATA), &LittleWarUI::OnRoleData);
  Refresher::On(this, {MsgDef::MSG_KINGACTINFO_UPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST}, &LittleWarUI::OnPhase);
  // Hidden until an answer tells which towers there are.
  for (LittleWarItem* tower : towerGa) tower->SetActive(false);
}

void LittleWarUI::AskAgain() {
  WorldMap::instance().SendLittleThroneTowerOpenUI();
}

// With the round its chests are gone.
void LittleWarUI::OnPhase() {
  if (!KingBattleManager::instance().IsLittleWar() && Content()) Content()->OnReturn();
}

void LittleWarUI::Show(const ActivityPointer& event) {
  ActivityTemplate::Show(event);
  lblTitle->SetText(event->title());
  // Before the event the timer runs to its start, without a caption; afterwards it runs to its
  // end.
  const bool isAhead = event->startTime >= TimeUtils::ServerTime();
  activityTimeCommon->InitEndTime(isAhead ? event->startTime : event->endTime,
                                  isAhead ? "" : Language::GetLang("little_war_chests_until"));
  const ConfEvent::Item* row = LittleWarManager::Row();
  ShowKinds(*itemGrid, row ? row->ItemShow : "");
  // Drawn at once from the last answer, or as unreached chests if there was none, so the page does
  // not wait for the server.
  UpdateBox();
  AskAgain();
}

void LittleWarUI::LoadLittleWar(const Message& message) {
  auto* round = MsgDef::MSG_ACTIVITY_LITTLE_THRONE_OPEN_UI.In(message);
  // An answer may arrive after the page was hidden; it is then dropped, and the next Show asks
  // again.
  if (!round || !object->IsActive()) return;
  // Copied because the page goes on reading it after this handler has returned, as UpdateTime
  // does.
  res = std::make_shared<pb::KingWarActivityUIResp>(*round);
  LittleWarItem::Fill(towerGa, *res);
  integralLabel->SetText(
      Text::Format(Language::GetLang("little_war_lab3"), NumberUtils::GetNumberFormatComma(res->score())));
  lblDuration->SetText(Duration(res->starttime(), res->endtime()));
  UpdateBox();
  UpdateTime();
}

void LittleWarUI::OnRecvBoxState(const Message& message) {
  auto* reward = MsgDef::MSG_ACTIVITY_LITTLE_THRONE_GET_REWARD.In(message);
  if (!reward || !object->IsActive()) return;
  // The push of role data redraws the chests as well, so they come out right whichever of the two
  // arrives last.
  UpdateBox();
  Rewards::ShowRewardWindow(*reward);
}

void LittleWarUI::UpdateBox() {
  const auto tiers = LittleWarManager::Tiers();
  std::vector<int64_t> points;
  for (const LittleWarManager::Tier& tier : tiers) points.push_back(tier.score);
  for (size_t i = 0; i < boxes.size(); ++i) {
    boxes[i]->SetActive(i < tiers.size());
    // Without an answer the score is -1, which keeps even a tier of 0 points unreached.
    if (i < tiers.size()) boxes[i]->Init(static_cast<int>(i) + 1, tiers[i], res ? res->score() : -1);
  }
  bar->SetValue(res ? PartReached(res->score(), points) : 0);
}

void LittleWarUI::UpdateTime() {
  if (!res) return;
  const int now = TimeUtils::ServerTime();
  // With a start at 1000 and a reward time of 2000, the label counts down 100 seconds at 900 and
  // 500 seconds at 1500. After 2000 it is hidden.
  const bool isAhead = now < res->starttime(), isFought = LittleWarManager::IsFought(*res);
  startTimeLabel->SetActive(isAhead || isFought);
  if (!isAhead && !isFought) return;
  startTimeLabel->SetText(
      Text::Format(Language::GetLang(isAhead ? "little_war_lab4" : "little_war_lab5"),
                   TimeUtils::FormatTimeWithDay((isAhead ? res->starttime() : res->rewardtime()) - now)));
}

void LittleWarUI::OnBtnAllianceAwardClick() {
  // While the alliances give out their chests the button leads to the allocation. At other times,
  // and before the first answer, it leads to the list of awards.
  const bool isShared = res && LittleWarManager::IsShared(*res);
  UIManager::instance().OpenUI(isShared ? UIConst::allianceAwardAllocationPanel
                                        : UIConst::allianceAwardPanel);
}

void LittleWarUI::OnRulesBtnClick() {
  UIManager::instance().OpenUI(UIConst::littleWarRule);
}

void LittleWarUI::OnFortressesBtnClick() {
  UIManager::instance().OpenUI(UIConst::littleWarFortresses);
}
