#include "city/panels/SelectDestroyMonsterBuilding.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "player/UserReward.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(SelectDestroyMonsterBuilding)

void SelectDestroyMonsterBuilding::OnShow(const Args& args) {
  building = args[0].As<BaseBuilding>();
  auto* row = building ? building->BuildData() : nullptr;
  if (!row) return CloseSelf();
  baseTab->InitPopup(Language::GetLang(row->Name), [this] { CloseSelf(); });
  fightBtn->SetActive(UIManager::HasPanel(UIConst::worldMapMarchPanel));
  grid->Clear();
  if (auto* den = ConfigLoader::Get<ConfBuildingMonster>().dict.TryGetValue(row->Id)) {
    for (const RewardVO& reward : UserReward::GetRewardListFromReward(den->Reward)) {
      grid->AddItem<GetRewardPanelItem>(false)->Init(reward.itemId, reward.itemNumber);
    }
  }
  grid->Reposition();
}

void SelectDestroyMonsterBuilding::FightBtn() {
  CloseSelf();
  UIManager::instance().OpenUI(UIConst::worldMapMarchPanel,
                               {static_cast<int>(pb::WorldMarchReq::DESTORY_MONSTER), building.Get()});
}
