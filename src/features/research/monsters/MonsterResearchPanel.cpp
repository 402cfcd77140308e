/*
 * Draws the monster research from the singleton's data without keeping a copy: the grid is bound
 * to the data's own list of tasks, and a refresh reads that list again. A click on a task only
 * sends a request; its answer goes to MonsterResearchData, which moves the map. The info panel
 * reads the same data and picks its monster from the medal table.
 */
#include "features/research/monsters/MonsterResearchPanel.h"

#include "core/MsgDef.h"
#include "core/text/PartOf.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "net/NetworkService.h"
#include "net/ProtoDef.h"
#include "player/Rewards.h"
#include "player/rewards/RewardPreviewPanel.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(MonsterResearchItem)
REGISTER_COMPONENT(MonsterResearchPanel)
REGISTER_COMPONENT(MonsterResearchInfoPanel)

namespace {

const MonsterResearchData& Research() {
  return MonsterResearchData::instance();
}

}  // namespace

// ---- a task

void MonsterResearchItem::Show(const MonsterResearchTaskData& task) {
  // A task without a row gets reward 0, and OnClickReward then does nothing.
  auto* mission = ConfigLoader::Row<ConfBuildingPoliceMission>(task.missionID);
  reward = mission ? mission->Reward : 0;
  if (auto* row = ConfigLoader::Row<ConfMapMonster>(Research().curMonsterID))
    monster->SetSprite(std::string(row->Icon));
  const bool isKilled = task.missionState == MonsterResearchTaskData::Killed;
  monsterNode->SetActive(task.missionState != MonsterResearchTaskData::Empty);
  emptyNode->SetActive(task.missionState == MonsterResearchTaskData::Empty);
  killIcon->SetActive(isKilled);
  rewardIcon->SetSprite(isKilled ? "golden_chest" : "gift");
  // Once the gift of a killed monster is taken, its rewardState is no longer 0 and the chest goes.
  // For a task that is not killed the state does not matter.
  rewardIcon->object->SetActive(!isKilled || task.rewardState == 0);
  rewardText->SetActive(!isKilled);
}

void MonsterResearchItem::OnClickItem() {
  // The request does not say which task was clicked, so each of them leads to the place that the
  // server picks.
  NetworkService::GameClientSend(ProtoDef::MONSTER_RESEARCH_GO_TO, pb::EmptyReq());
}

void MonsterResearchItem::OnClickReward() {
  if (reward != 0) UIManager::Open(RewardPreview{Rewards::GetRewardMsgToDictionary(reward)});
}

// ---- the board

void MonsterResearchPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_MONSTER_RESEARCH_DATA}, &MonsterResearchPanel::Refresh);
}

void MonsterResearchPanel::OnShow(const Args&) {
  // The grid gets the address of the vector, so the data refills that same vector instead of
  // putting another in its place.
  monsterGrid->CreateScrollView<MonsterResearchItem>(&Research().monsterReseachTasks);
  Refresh();
}

void MonsterResearchPanel::Refresh() {
  const pb::CriminalResp& progress = Research().missionData;
  // The whole of the bar is never below 1, even if the level has no row or its Exp is 0.
  int exp = 1;
  for (const auto& level : ConfigLoader::Get<ConfBuildingPolice>().dict) {
    if (level.Level == progress.tokenlevel()) exp = std::max(level.Exp, 1);
  }
  grade->SetText(Text::Format(Language::GetLang("mail_detect_lv"), progress.tokenlevel()));
  expLabel->SetText(PartOf(progress.currexp(), exp));
  expSlider->SetPart(progress.currexp(), exp);
  monsterGrid->RefreshData();
  SecUpdate();
}

void MonsterResearchPanel::SecUpdate() {
  // After the end the countdown stays at zero: an end of 100 at time 130 gives max(-30, 0) = 0.
  refreshTime->SetText(
      TimeUtils::GetDDHHMMSS(std::max(Research().finishTime - TimeUtils::GetCurrentTimeSec(), 0)));
}

void MonsterResearchPanel::OnClickInfoButton() {
  UIManager::instance().OpenUI(UIConst::MonsterResearchInfoPanel);
}

// ---- the next medal

void MonsterResearchInfoPanel::OnShow(const Args&) {
  // Emptied first, because no row may match and the panel would still show the monster of the last
  // time.
  info->SetText("");
  model->Show("");
  for (const auto& medal : ConfigLoader::Get<ConfBuildingPoliceRewardLevel>().dict) {
    auto* monster = ConfigLoader::Row<ConfMapMonster>(medal.Condition);
    // Condition is the id of a monster; a medal whose monster has no row is passed over.
    if (medal.Level != Research().missionData.medallevel() || !monster) continue;
    model->Show(std::string(monster->Model));
    info->SetText(Text::Format(Language::GetLang("Monster_Research_Info"), monster->Level,
                               Language::GetLang(monster->Name)));
  }
}
