#include "features/minigames/shooting/WildShootingGetAwardPanel.h"

#include "core/flow/SideScene.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/minigames/shooting/WildShootingManager.h"
#include "player/UserReward.h"
#include "player/widgets/ItemCommon.h"

REGISTER_COMPONENT(WildShootingGetAwardPanel)

void WildShootingGetAwardPanel::Show(MonsterBuilding& monster) {
  auto* row = monster.MonsterData();
  if (!row) return PanelWith::CloseSelf();
  const Cell cell = MapUtil::GetPointByPointId(monster.pos);
  x = cell.x;
  y = cell.y;
  const std::string name = Language::GetLang(row->Name);
  baseTab->InitPopup(name, [this] { OkClick(); });
  tips->SetText(row->type == 1 ? Language::GetLang("wild_shooting_tips_12")
                               : Text::Format(Language::GetLang("wild_shooting_tips_13"), name));
  grid->Clear();
  for (const RewardVO& reward : UserReward::GetRewardListFromReward(row->Reward)) {
    grid->AddItem<ItemCommon>(false)->InitItem(reward.itemId, reward.itemNumber);
  }
  grid->Reposition();
}

void WildShootingGetAwardPanel::OkClick() {
  if (!std::exchange(hasGetAward, true)) StartRoutine(GoHome());
}

Routine WildShootingGetAwardPanel::GoHome() {
  WildShootingManager::SendShootingResult(x, y, true);
  co_await Seconds(2);
  SideScene::Leave();
  PanelWith::CloseSelf();
}
