/*
 * Lays out the cancel and confirm buttons and the objection around a building's ghost, and on
 * confirmation orders that building at the ghost's tile.
 */
#include "world/panels/moving/MoveFortPanel.h"

#include "data/Language.h"
#include "features/alliance/NewAllianceManager.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/territory/WorldMapATGrid.h"

REGISTER_COMPONENT(MoveFortPanel)

void MoveFortPanel::Show(const FortToBuild& fort) {
  GoWith(fort.ghost);
  buildingId = fort.buildingId;
  // Below the building, from its first tile: a flag has only that one.
  const bool isFlag = buildingId == AllianceBuildId::ALLIANCE_FLAG;
  cancelBtn->object->SetLocalPosition(isFlag ? Vector3(-40, -130, 0) : Vector3(70, -220, 0));
  for (Button* sure : sureBtn) {
    sure->object->SetLocalPosition(isFlag ? Vector3(270, -130, 0) : Vector3(385, -220, 0));
  }
  objection->SetLocalPosition(isFlag ? Vector3(115, 190, 0) : Vector3(228, 230, 0));  // above it
}

void MoveFortPanel::OnSureBtnClick() {
  // The rank is asked at the press; a refusal returns before the cancel path, so the choice of
  // tile stays open.
  if (!NewAllianceManager::instance().IsAtLeastR4()) {
    return UIManager::Tell("alliance_common_permission_denied");
  }
  // With no ghost nothing is sent, though the panel still leaves by the cancel path.
  if (ghost) WorldMap::instance().SendAllianceBuild(buildingId, ghost->curX, ghost->curY);
  OnCancelBtnClick();
}
