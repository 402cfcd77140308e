/*
 * Shows one tower's holder, its damage and a time for its fire. Show keeps the tile and fills the
 * holder and damage once; SecUpdate works out only the time, looking at the throne's tile anew on
 * each call, so a change of holder there alters the result.
 */
#include "features/throne/war/KingBattleTowerPanel.h"

#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/war/ThroneTower.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UiUtils.h"
#include "world/WorldMapDef.h"
#include "world/WorldMapTerrain.h"

REGISTER_COMPONENT(KingBattleTowerPanel)

void KingBattleTowerPanel::Show(const GridClickInfo& tile) {
  gridInfo = tile;
  // Everything below reads the point through this pointer. SecUpdate has its own check because the
  // empty tile stays in gridInfo after closing.
  if (!gridInfo.pointMsg) return CloseSelf();
  const pb::WorldPointMsg& point = *gridInfo.pointMsg;
  const ThroneTower* tower = ThroneTower::Of(point);
  popup->SetTitle(tower ? Language::GetLang(tower->name) : "");
  constexpr double kHundredths = 100;
  // The division is by a double to keep the fraction: 250 gives 2.5%.
  percentLabel->SetText(Text::Format("{0}%", Parameters::Int("KingBattleTowerDamge", 0) / kHundredths));
  const bool isHeld = point.marchid() > 0 && point.has_owner();
  occupyLabel->SetText(isHeld ? UiUtils::GetUserNameWithAllianceTag(point.owner().name(), point.atag())
                              : "-");
  SecUpdate();
}

// Only at an enemy on the throne.
bool KingBattleTowerPanel::IsFiring() const {
  const pb::WorldPointMsg& tower = *gridInfo.pointMsg;
  const int since = tower.firetime();
  // The fire time must be set and already past; one equal to the present second doesn't count yet.
  // Without the terrain the throne can't be looked up.
  if (since <= 0 || since >= TimeUtils::GetCurrentTimeSec() || !WorldMapTerrain::Instance) return false;
  const GridClickInfo throne =
      WorldMapTerrain::Instance->GetGridInfo(WorldMapDef::WorldThronePos.x, WorldMapDef::WorldThronePos.y);
  return throne.pointMsg && throne.pointMsg->allianceid() > 0 &&
         throne.pointMsg->allianceid() != tower.allianceid();
}

void KingBattleTowerPanel::SecUpdate() {
  if (!gridInfo.pointMsg) return;
  // A tower that isn't firing shows the full configured time, which doesn't run down.
  const int left = IsFiring() ? KingBattleManager::instance().TimeInterval(gridInfo.pointMsg->firetime())
                              : Parameters::Int("KingBattleTowerTimeMax", 0);
  timeLabel->SetText(TimeUtils::GetDDHHMMSS(left));
}
