/*
 * Fills the panel from the config rows of the chosen building: its name, its strength and a grid
 * of rewards, then hands the same building to the march panel as the goal of an attack.
 */
#include "city/panels/SelectDestroyMonsterBuilding.h"

#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "player/UserReward.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/panels/march/MarchGoal.h"

REGISTER_COMPONENT(SelectDestroyMonsterBuilding)

void SelectDestroyMonsterBuilding::Show(BaseBuilding& chosen) {
  building = &chosen;
  auto* row = building->BuildData();
  if (!row) return CloseSelf();
  baseTab->SetTitle(Language::GetLang(row->Name));
  grid->Clear();
  auto* den = ConfigLoader::Row<ConfBuildingMonster>(row->Id);
  // A building without a monster row counts as strength 0, which hides the power row, and its grid
  // stays empty.
  const int power = den ? den->FightValue : 0;
  powerRow->SetActive(power > 0);
  powerLabel->SetText(NumberUtils::GetNumberFormatComma(power));
  if (den) {
    for (const RewardVO& reward : UserReward::GetRewardListFromReward(den->Reward)) {
      grid->AddItem<GetRewardPanelItem>(false)->Init(reward.itemId, reward.itemNumber);
    }
  }
  grid->Reposition();
}

void SelectDestroyMonsterBuilding::FightBtn() {
  CloseSelf();
  UIManager::Open(MarchGoal{.marchType = pb::WorldMarchReq::DESTORY_MONSTER, .building = building});
}
