/*
 * Keeps a marker on the edge of the screen in the direction of the player's city and tells how far
 * off the city is. OnShow and OnFrame both run UpdateSelfPosAndRot, which closes the panel once
 * the camera is gone or the map is left. Otherwise it moves the marker only when the camera's
 * focus has shifted since the last placement.
 */
#include "world/panels/maps/WorldMapBackCityPanel.h"

#include <algorithm>
#include <cmath>

#include "data/Language.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "ui/UiUtils.h"
#include "world/Travel.h"
#include "world/WorldMapCamera.h"

REGISTER_COMPONENT(WorldMapBackCityPanel)

void WorldMapBackCityPanel::OnShow(const Args&) {
  cacheFocusPoint = {-1, 0, 0};
  UpdateSelfPosAndRot();
}

void WorldMapBackCityPanel::OnFrame() {
  BasePanel::OnFrame();
  UpdateSelfPosAndRot();
}

void WorldMapBackCityPanel::UpdateSelfPosAndRot() {
  const WorldMapCamera* camera = WorldMapCamera::Instance;
  if (!camera || !Travel::IsOnMap()) return CloseSelf();
  constexpr float kLeast = 0.2f;
  const Vector3 focus = camera->GetFocusPosition();
  if (std::abs(focus.x - cacheFocusPoint.x) < kLeast && std::abs(focus.z - cacheFocusPoint.z) < kLeast)
    return;
  cacheFocusPoint = focus;

  const Vector2Int own = PlayerInfo::City();
  const Vector2Int tile = camera->GetFocusPoint();
  distanceLabel->SetText(Text::Format(Language::GetLang("main_distance"),
                                      static_cast<int>(std::hypot(own.x - tile.x, own.y - tile.y))));
  const Vector3 city(static_cast<float>(own.x) + 1, 0, static_cast<float>(own.y) + 1);
  const Vector2 way =
      Vector2(camera->worldCamera->WorldToScreen(city)) - camera->worldCamera->PixelSize() / 2;
  // With the city at the middle of the screen there is no direction to point in, and reach would
  // be close to zero as a divisor.
  if (way.Length() < 1) return;
  // Clear of what the main screen shows above and below.
  constexpr float kBeside = 130, kAboveAndBelow = 190;
  const Vector2 edge(static_cast<float>(UiUtils::screenWidth()) / 2 - kBeside,
                     static_cast<float>(UiUtils::screenHeight()) / 2 - kAboveAndBelow);
  // The larger ratio puts the marker on the edge. With an edge of (410, 770) and a way of (820,
  // 385), reach is 2 and the marker lands at (410, 192.5).
  const float reach = std::max(std::abs(way.x) / edge.x, std::abs(way.y) / edge.y);
  marker->SetLocalPosition(way / reach);
  backCityBtn->SetLocalEuler({0, 0, std::atan2(way.y, way.x) / kDegree});
}

void WorldMapBackCityPanel::BtnBackCityClick() {
  if (WorldMapCamera* camera = WorldMapCamera::Instance) camera->LocateMyCityByAnim();
  CloseSelf();
}
