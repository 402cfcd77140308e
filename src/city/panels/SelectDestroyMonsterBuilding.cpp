#include "city/panels/SelectDestroyMonsterBuilding.h"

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
  if (auto* den = ConfigLoader::Row<ConfBuildingMonster>(row->Id)) {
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
