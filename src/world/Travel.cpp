/*
 * Moves the camera when the world map stands; otherwise it leaves the target in SceneLoader's
 * sceneParam and loads the map. ToTile does both halves, ToTileOnMap only the first. The entries
 * for a typed place, the own city and the moved city end in one of these two, so their trips raise
 * the same counter, by which ToMovedCity learns that the player has gone elsewhere.
 */
#include "world/Travel.h"

#include <algorithm>

#include "city/view/HomeMap.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "startup/SceneLoader.h"
#include "ui/UIManageMessager.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"

namespace {
int trips = 0;  // to places on the map
}

void Travel::ToTile(int x, int y, int serverId, bool isCity) {
  ToTileOnMap(x, y, serverId, isCity);
  if (IsOnMap()) return;
  // The target has to be in sceneParam before OnMap starts the load.
  SceneParam& param = SceneLoader::instance().sceneParam;
  param.focusPoint = {x, y};
  param.serverId = serverId;
  param.focusCity = isCity;
  OnMap(nullptr);
}

void Travel::ToTileOnMap(int x, int y, int serverId, bool isCity) {
  ++trips;
  UIManager::instance().CloseUI(UIConst::worldMapArmyPanel);
  UIManager::instance().CloseUI(UIConst::generalSelfPanel);
  WorldMapCamera* camera = WorldMapCamera::Instance;
  if (!IsOnMap() || !camera) return;  // the map may be about to go
  const auto tileX = static_cast<float>(x), tileY = static_cast<float>(y);
  if (isCity) {
    camera->QuickLocateCity(tileX, tileY, serverId);
  } else {
    camera->QuickLocatePoint(tileX, tileY, serverId);
  }
}

bool Travel::ToTypedTile(const std::string& x, const std::string& y, const std::string& serverId) {
  const auto tileX = Text::Parse<int>(x), tileY = Text::Parse<int>(y), kingdom = Text::Parse<int>(serverId);
  if (!tileX || !tileY || !kingdom) return false;
  if (!WorldServerList::IsMyMap(*kingdom) &&
      !WorldMap::instance().worldServerlist.IsServerIdOpened(*kingdom)) {
    UIManager::Tell("change_pos_panel_tips1");
    return false;
  }
  // One bound serves both axes: -5 becomes 0, and what lies past the last tile becomes kLast.
  constexpr int kLast = WorldMapDef::WorldMapSize.x - 1;
  ToTileOnMap(std::clamp(*tileX, 0, kLast), std::clamp(*tileY, 0, kLast), *kingdom);
  return true;
}

void Travel::ToOwnTile() {
  const Vector2Int own = PlayerInfo::City();
  ToTile(own.x, own.y, 0, true);
}

void Travel::ToMovedCity() {
  // The count is copied when the request is queued: if trips is 4 then and 5 when it runs, nothing
  // is shown. ToOwnTile raises it too, so of two requests queued in a row only the one that runs
  // first moves the view.
  UIManageMessager::instance().EqueueMainUI([before = trips] {
    if (trips == before) ToOwnTile();
  });
}

void Travel::Home(std::function<void()> action) {
  if (IsOnMap()) {
    SceneLoader::instance().LoadOnce(SceneLoader::CitySceneName, std::move(action));
  } else if (action) {
    action();
  }
}

void Travel::OnMap(std::function<void()> action) {
  if (IsOnMap()) {
    if (action) action();
    return;
  }
  if (HomeMap::instance) HomeMap::instance->ClearOnBuilding();
  SceneLoader::instance().LoadOnce(SceneLoader::WorldMapSceneName, std::move(action));
}

bool Travel::IsOnMap() {
  return SceneLoader::instance().Standing() == SceneLoader::WorldMapSceneName;
}
