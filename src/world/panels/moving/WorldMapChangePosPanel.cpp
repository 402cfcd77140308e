/*
 * Offers the tile and kingdom now in focus as a starting point, then hands the typed texts to
 * Travel.
 */
#include "world/panels/moving/WorldMapChangePosPanel.h"

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "hud/tools/LogConsole.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"

REGISTER_COMPONENT(WorldMapChangePosPanel)

void WorldMapChangePosPanel::OnShow(const Args&) {
  // Set before the camera is looked for, so the testers' part is right even when there is no
  // camera.
  developer->SetActive(VornConsoleConfig::IsTester());
  const WorldMapCamera* camera = WorldMapCamera::Instance;
  if (!camera) return;
  const Vector2Int focus = camera->GetFocusPoint(), tile = WorldServerList::ResizeToMapPos(focus.x, focus.y);
  inputX->SetText(Concat(tile.x));
  inputY->SetText(Concat(tile.y));
  inputK->SetText(Concat(WorldMap::instance().worldServerlist.curFocusId));
}

void WorldMapChangePosPanel::BtnSearchClick() {
  // The panel closes only if the jump is accepted; otherwise the texts stay for another try.
  if (Travel::ToTypedTile(inputX->Text(), inputY->Text(), inputK->Text())) CloseSelf();
}

void WorldMapChangePosPanel::UseSkill() {
  // A number that cannot be parsed is sent as 0.
  KingBattleManager::instance().SendUseSkill(Text::Parse<int>(skill->Text()).value_or(0),
                                             Text::Parse<int64_t>(uid->Text()).value_or(0),
                                             playerName->Text());
}
