/*
 * Grants a monster's reward for a single confirmation. Show fills in the texts and remembers the
 * monster's cell, and OkClick, which closing the panel also runs, starts GoHome once to report a
 * win for that cell and leave.
 */
#include "features/minigames/shooting/WildShootingGetAwardPanel.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/minigames/shooting/WildShootingManager.h"
#include "player/widgets/ShowGoods.h"
#include "startup/SideScene.h"

REGISTER_COMPONENT(WildShootingGetAwardPanel)

void WildShootingGetAwardPanel::Show(MonsterBuilding& monster) {
  auto* row = monster.MonsterData();
  // The base version: this class's own would report a win.
  if (!row) return PanelWith::CloseSelf();
  const Cell cell = MapUtil::GetPointByPointId(monster.pos);
  x = cell.x;
  y = cell.y;
  const std::string name = Language::GetLang(row->Name);
  baseTab->InitPopup(name, [this] { OkClick(); });
  tips->SetText(row->type == 1 ? Language::GetLang("wild_shooting_tips_12")
                               : Text::Format(Language::GetLang("wild_shooting_tips_13"), name));
  ShowGoods(*grid, row->Reward);
}

void WildShootingGetAwardPanel::OkClick() {
  // The panel stays open for two more seconds, and the flag keeps further taps from reporting
  // again.
  if (!std::exchange(hasGetAward, true)) StartRoutine(GoHome());
}

Routine WildShootingGetAwardPanel::GoHome() {
  WildShootingManager::SendShootingResult(x, y, true);
  co_await Seconds(2);
  SideScene::Leave();
  PanelWith::CloseSelf();
}
