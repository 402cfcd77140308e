/*
 * Shows the monster of a chosen cell with its rewards and the day's progress, and starts the duel
 * with it. Show fills in what belongs to the monster, then RefreshData what the server counts;
 * each new message from the server runs RefreshData alone.
 */
#include "features/minigames/shooting/WildShootingSelectMonsterPanel.h"

#include "core/MsgDef.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/minigames/shooting/WildShootingManager.h"
#include "player/UserReward.h"
#include "player/rewards/GetRewardPanelItem.h"
#include "proto/CowboyMsg.pb.h"

REGISTER_COMPONENT(WildShootingSelectMonsterPanel)

void WildShootingSelectMonsterPanel::OnCreate() {
  RefreshOn({MsgDef::MSG_WILD_SHOOTING_INFO_UPGRADE}, &WildShootingSelectMonsterPanel::RefreshData);
}

void WildShootingSelectMonsterPanel::Show(MonsterBuilding& monster) {
  auto* row = monster.MonsterData();
  // Without a row there is nothing to show, and the panel closes before any field changes.
  if (!row) return CloseSelf();
  const Cell cell = MapUtil::GetPointByPointId(monster.pos);
  // The cell and id are copied because the building is destroyed with the next message, while the
  // panel may stay open.
  x = cell.x;
  y = cell.y;
  monsterConfigId = monster.monsterId;
  baseTab->SetTitle(Language::GetLang(row->Name));
  modelRoot->Show(std::string(row->Res));
  grid->Clear();
  for (const RewardVO& reward : UserReward::GetRewardListFromReward(row->Reward)) {
    grid->AddItem<GetRewardPanelItem>(false)->Init(reward.itemId, reward.itemNumber);
  }
  grid->Reposition();
  RefreshData();
}

void WildShootingSelectMonsterPanel::RefreshData() {
  auto* row = ConfigLoader::Row<ConfCowboyShoot>(monsterConfigId);
  // A message can come before any monster has been shown; then there is no row to go by.
  if (!row) return;
  const bool isOrdinary = row->type == 1;
  const pb::CowboyInfoResp& told = WildShootingManager::instance().Info();
  // At least 1, so the bar never gets a total of zero.
  const int need = std::max(1, Parameters::Int("CowBoyShootBoss", 1)), step = told.bossstep();
  auto text = [](const char* key, auto... values) { return Text::Format(Language::GetLang(key), values...); };
  smallMonsterCenter->SetActive(isOrdinary);
  boosCenter->SetActive(!isOrdinary);
  if (!isOrdinary) {
    bossDetail->SetText(text("wild_shooting_tips_1", need));
    awardGetTimes->SetText(text("wild_shooting_tips_3", told.todaybossrewardtime(),
                                Parameters::Int("CowBoyShootBossRewardTimes", 0)));
    return;
  }
  // With 3 of 10 the label ends in "3/10" and the hint is sand-coloured; from 10 on another hint
  // appears in red.
  slider->SetPart(step, need);
  sliderLabel->SetText(Concat(text("wild_shooting_tips_5"), ' ', step, '/', need));
  constexpr Color kSand = Color::Rgb(0xD3C182), kRed = Color::Rgb(0xCA4B4B);
  smallMonsterDes->SetText(step < need ? text("wild_shooting_tips_1", need) : text("wild_shooting_tips_20"));
  smallMonsterDes->SetColor(step < need ? kSand : kRed);
  awardGetTimes->SetText(
      text("wild_shooting_tips_2", told.todayrewardtime(), Parameters::Int("CowBoyShootRewardTimes", 0)));
}

void WildShootingSelectMonsterPanel::FightBtn() {
  CloseSelf();
  // The values come from the last Show, even if the server's list has changed since.
  WildShootingManager::OpenShooting(x, y, monsterConfigId);
}
