/*
 * Shows how the towers stand and what the player's points have earned. Showing the panel blanks it
 * and asks the server through WorldMap; the answer comes back as a message, from which
 * LoadLittleWar fills the towers, the score and the rewards. Updates of the event do not redraw
 * anything, they just close the panel once the little war is over.
 */
#include "features/events/littlewar/LittleWarFortresses.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/littlewar/LittleWarManager.h"
#include "player/widgets/ShowGoods.h"
#include "proto/ActivityMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"

REGISTER_COMPONENT(LittleWarFortresses)

namespace {

void ShowReward(UIGrid_SLG& grid, const LittleWarManager::Tier& tier) {
  grid.SetActive(true);
  ShowGoods(grid, tier.rewardId);
}

}  // namespace

void LittleWarFortresses::OnCreate() {
  Listen(MsgDef::MSG_ACTIVITY_LITTLE_THRONE_OPEN_UI, &LittleWarFortresses::LoadLittleWar);
  RefreshOn({MsgDef::MSG_KINGACTINFO_UPDATE, MsgDef::MSG_LOAD_ACTIVITYLIST}, &LittleWarFortresses::OnPhase);
}

void LittleWarFortresses::OnPhase() {
  if (LittleWarManager::IsOver()) CloseSelf();
}

void LittleWarFortresses::OnShow(const Args&) {
  // The widgets stay blank until the answer comes, so nothing from an earlier showing is taken for
  // the present round.
  ClearAllGa();
  isOpenLabel->SetText("");
  for (LittleWarItem* tower : towerGa) tower->SetActive(false);
  WorldMap::instance().SendLittleThroneTowerOpenUI();
}

void LittleWarFortresses::ClearAllGa() {
  for (Label* label : {curScoreLabel, noRewardLabel, nextRewardLabel, allDownLabel}) label->SetActive(false);
  leftGrid->SetActive(false);
  rightGrid->SetActive(false);
  boxGa->SetActive(false);
}

void LittleWarFortresses::LoadLittleWar(const Message& message) {
  auto* round = MsgDef::MSG_ACTIVITY_LITTLE_THRONE_OPEN_UI.In(message);
  // The listener is set up in OnCreate and not in OnShow, so an answer may also come while the
  // panel is hidden; it is then ignored.
  if (!round || !object->IsActive()) return;
  // What follows mostly switches things on, and the early return below leaves the next tier as it
  // is, so everything must be off first.
  ClearAllGa();
  isOpenLabel->SetText(
      Language::GetLang(LittleWarManager::IsFought(*round) ? "little_war_ui_lab10" : "little_war_ui_lab11"));
  LittleWarItem::Fill(towerGa, *round);
  curScoreLabel->SetActive(true);
  curScoreLabel->SetText(Text::Format(Language::GetLang("little_war_fortresses_lab_1"),
                                      NumberUtils::GetNumberFormatComma(round->score())));
  const auto tiers = LittleWarManager::Tiers();
  // Counts the tiers passed, which needs them in ascending order of score. With tiers at 100, 300
  // and 500, a score of 320 gives 2: tiers[1] goes to the left as the one reached, tiers[2] to the
  // right as the next. At 0 there is no left reward, and at tiers.size() no right one.
  size_t reached = 0;
  while (reached < tiers.size() && round->score() >= tiers[reached].score) ++reached;
  if (reached > 0) ShowReward(*leftGrid, tiers[reached - 1]);
  noRewardLabel->SetActive(reached == 0);
  // Once the towers' chests are given out, they take the place of what comes next.
  const bool isShared = LittleWarManager::IsShared(*round), isNext = reached < tiers.size();
  boxGa->SetActive(isShared);
  if (isShared) return;
  nextRewardLabel->SetActive(isNext);
  allDownLabel->SetActive(!isNext);
  if (isNext) ShowReward(*rightGrid, tiers[reached]);
}

void LittleWarFortresses::OnDistributionClick() {
  UIManager::instance().OpenUI(UIConst::allianceAwardAllocationPanel);
}
