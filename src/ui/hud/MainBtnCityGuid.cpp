/*
 * Counts down five idle seconds and then points at the button; a touch starts the count again.
 */
#include "ui/hud/MainBtnCityGuid.h"

#include "city/CityManager.h"
#include "engine/scene/Time.h"
#include "player/PlayerInfo.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(MainBtnCityGuid)

void MainBtnCityGuid::OnFrame() {
  timeCD -= Time::Frame();
  if (timeCD >= 0) return;
  // Restarted even when the conditions below fail, so they are tested once per countdown and not
  // in every frame.
  Wait();
  constexpr int kLastLevel = 10;  // of the castle, while its owner counts as new
  const int castle = CityManager::instance().GetCastleLevel();
  if (castle > 0 && castle <= kLastLevel && UIManager::instance().CanDragCamera3D()) {
    PlayerInfo::hooks.pointFinger(object, false);
  }
}
