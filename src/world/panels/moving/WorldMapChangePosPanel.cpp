#include "world/panels/moving/WorldMapChangePosPanel.h"

#include <algorithm>

#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "hud/tools/LogConsole.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"

REGISTER_COMPONENT(WorldMapChangePosPanel)

void WorldMapChangePosPanel::OnShow(const Args&) {
  developer->SetActive(VornConsoleConfig::IsTester());
  const WorldMapCamera* camera = WorldMapCamera::Instance;
  if (!camera) return;
  const Vector2Int focus = camera->GetFocusPoint(), tile = WorldServerList::ResizeToMapPos(focus.x, focus.y);
  inputX->SetText(Concat(tile.x));
  inputY->SetText(Concat(tile.y));
  inputK->SetText(Concat(WorldMap::instance().worldServerlist.curFocusId));
}

void WorldMapChangePosPanel::BtnSearchClick() {
  const auto x = Text::Parse<int>(inputX->Text()), y = Text::Parse<int>(inputY->Text()),
             kingdom = Text::Parse<int>(inputK->Text());
  if (!x || !y || !kingdom) return;
  if (!WorldServerList::IsMyMap(*kingdom) &&
      !WorldMap::instance().worldServerlist.IsServerIdOpened(*kingdom)) {
    return UIManager::Tell("change_pos_panel_tips1");
  }
  auto inKingdom = [](int at) {
    return static_cast<float>(std::clamp(at, 0, WorldMapDef::WorldMapSize.x - 1));
  };
  if (WorldMapCamera* camera = WorldMapCamera::Instance) {
    camera->QuickLocatePoint(inKingdom(*x), inKingdom(*y), *kingdom);
  }
  CloseSelf();
}

void WorldMapChangePosPanel::UseSkill() {
  KingBattleManager::instance().SendUseSkill(Text::Parse<int>(skill->Text()).value_or(0),
                                             Text::Parse<int64_t>(uid->Text()).value_or(0),
                                             playerName->Text());
}
