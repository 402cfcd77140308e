// What a tap on the world map does, by what is on the tile.
#include <algorithm>
#include <cmath>

#include "city/CityManager.h"
#include "core/AudioManager.h"
#include "core/MsgDef.h"
#include "core/settings/GameSetting.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "data/tables/WorldTables.h"
#include "engine/values/Log.h"
#include "features/throne/KingBattleManager.h"
#include "features/throne/hall/KingBattleUseSkillForWorldPanel.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/FieldLevels.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/points/WorldMapPoints.h"

namespace {

using Point = pb::WorldPointMsg;

// Points with a panel of their own; all others are marked and shown in the panel of tiles.
struct OwnPanel {
  int pointType;
  UIDataInfo& panel;
};
// A type listed here counts as a figure elsewhere too: Covers gives it the tall, narrow outline of
// a beast, and TouchPoint and, except for NPC_VISIT, GuidTap open its panel.
const OwnPanel kOwnPanels[] = {
    {Point::MONSTER, UIConst::worldMapMonsterPanel},
    {Point::NPC_VISIT, UIConst::worldMapFindNpcPanel},
    {Point::ALLIANCE_BOSS, UIConst::worldMapBossPanel},
    {Point::ROOKIE_BOSS, UIConst::worldMapNewbieBossPanel},
};

UIDataInfo* OwnPanelOf(int pointType) {
  for (const OwnPanel& known : kOwnPanels) {
    if (known.pointType == pointType) return &known.panel;
  }
  return nullptr;
}

// The middle of a point, in tiles of the scene.
Vector2 MiddleOf(const Point& point) {
  // GetMapOffset counts in whole kingdoms, hence the factor of 1200. A width of 0 is taken as 1.
  // In the player's own kingdom a point of width 2 at (100, 200) has its middle at (101, 201).
  const Vector2Int kingdom = WorldMap::instance().worldServerlist.GetMapOffset(point.point().k());
  const float half = 0.5f * static_cast<float>(std::max(point.width(), 1));
  return {static_cast<float>(kingdom.x * WorldMapDef::WorldMapSize.x + point.point().x()) + half,
          static_cast<float>(kingdom.y * WorldMapDef::WorldMapSize.y + point.point().y()) + half};
}

// Whether what stands there is drawn over this place. To the right on the screen x and y grow alike; upwards
// x falls and y grows.
bool Covers(const Point& point, Vector3 place) {
  const int type = point.pointtype();
  // Compares by number, so a type numbered between these two is flat as well and can't be hit from
  // behind.
  if (type >= Point::FREEDOM_WONDER && type <= Point::WONDER_NEAR) return false;  // flat
  const Vector2 foot = MiddleOf(point);
  // place.z is the y of the tiles. With the foot at (10.5, 10.5), a place at (9.5, 11.5) gives x =
  // -1 and y = 1, so up = 2 and aside = 0: straight above the foot, and within a beast of width 1.
  const float x = place.x - foot.x, y = place.z - foot.y, up = y - x, aside = std::abs(x + y),
              size = static_cast<float>(std::max(point.width(), 1));
  // For each tile that it is wide. A house rises over its whole ground, which is a diamond.
  constexpr float kBeastHigh = 2.9f, kBeastHalfWide = 0.7f, kHouseHigh = 1.2f;
  if (OwnPanelOf(type)) return up < kBeastHigh * size && aside < kBeastHalfWide * size;
  // The half height of the diamond at this distance from its middle. With size 2 and aside 0.5 the
  // edge is 1.5, so up may lie between -1.5 and 1.2 * 2 + 1.5 = 3.9.
  const float edge = size - aside;
  return edge > 0 && up > -edge && up < kHouseHigh * size + edge;
}

// A figure is drawn over the free ground behind it, and there too the finger means the figure: of several the
// one in front. Its name lies over all of them.
GridClickInfo TileAt(Vector3 place, Vector2 finger) {
  constexpr int kReach = 4;
  WorldMapTerrain& terrain = *WorldMapTerrain::Instance;
  if (auto named = WorldMapPoints::instance().NamedAt(finger)) return terrain.GetGridInfo(named->x, named->y);
  const Vector2Int tile = WorldMapUtils::PositionToPoint(place);
  GridClickInfo meant = terrain.GetGridInfo(tile.x, tile.y);
  // An occupied tile speaks for itself; figures in front are looked for only when the ground is
  // free.
  if (meant.pointMsg) return meant;
  int front = 0;
  for (int x = 0; x <= kReach; ++x) {
    for (int y = 0; y <= kReach; ++y) {
      // A larger x + y lies nearer to the viewer. Of equal ones the first found stays: after a hit
      // at (1, 2) the tile (3, 0) is skipped, while (2, 2) with its 4 can still replace it.
      if (meant.pointMsg && x + y <= front) continue;
      const GridClickInfo other = terrain.GetGridInfo(tile.x + x, tile.y - y);
      if (!other.pointMsg || !Covers(*other.pointMsg, place)) continue;
      meant = other;
      front = x + y;
    }
  }
  return meant;
}

void LogPoint(const Point& point) {
  if (Log::Enabled(Log::Level::Info)) Log::Info("当前点击中的物体信息:", point.ShortDebugString());
}

}  // namespace

void WorldMapCamera::OnTap(const TapGesture& tap) {
  if (tap.state != TapGesture::Recognised || !UIManager::instance().CanDragCamera3D()) return;
  auto touched = Physics::Raycast(worldCamera->ScreenRay(tap.position),
                                  LayerMask(LayerWorldGround) | LayerMask(LayerWorldItem));
  // TileAt uses the terrain without a check, so it must be there before TouchTile runs.
  if (touched && WorldMapTerrain::Instance) TouchTile(*touched, tap.position);
}

void WorldMapCamera::TouchTile(const RayHit& touched, Vector2 finger) {
  hit = touched.object;
  const std::string tag = touched.Tag();
  // Set before any return below, so even a tap that merely closes the panel changes what OffsetByK
  // and UpdateTargetPrefab work with.
  gridInfo = TileAt(touched.point, finger);
  if (tag != "InfoPanel" && UIManager::instance().Opening(UIConst::worldMapInfoPanel)) {
    return UIManager::instance().CloseUI(UIConst::worldMapInfoPanel);
  }
  if (WorldMapTerrain::IsGhost(tag)) return;  // its own buttons stand around it
  // A handled army ends the tap before the ghosts are hidden. If TouchArmy declines, the tap goes
  // on to the point below.
  if (tag == "Army" && TouchArmy()) return;
  if (IsUseSkill) {
    if (!gridInfo.pointMsg || gridInfo.pointMsg->pointtype() != Point::PLAYER_CITY) return;
    if (KingBattleUseSkillForWorldPanel::SelectPlayer(gridInfo)) UpdateTargetPrefab();
    return;
  }
  if (gridInfo.pointMsg) {
    LogPoint(*gridInfo.pointMsg);
    TouchPoint(*gridInfo.pointMsg);
  } else {
    UpdateTargetPrefab();
  }
  WorldMapTerrain::Instance->HideGhostsBut(tag);
}

// False when the player means the point below the army.
bool WorldMapCamera::TouchArmy() {
  // The ground near a wonder counts as empty, since a tap on it opens nothing anyway. Over any
  // other point the army wins only if Priorityselection is on.
  const bool isAlone = !gridInfo.pointMsg || gridInfo.pointMsg->pointtype() == Point::WONDER_NEAR;
  if (!isAlone && !GameSetting::instance().Priorityselection()) return false;
  Log::Info("点击到了军队");
  const FootPrint* line = WorldMapFootManager::OfArmy(hit);
  if (!line) return true;  // it has just gone
  UIManager::instance().OpenUI(UIConst::worldMapArmyPanel, {line->troop, line->March()->Resp()});
  MsgDef::MSG_OPEN_ARMY_PANEL.Send(line->March()->MarchId());
  return true;
}

void WorldMapCamera::TouchPoint(const pb::WorldPointMsg& point) {
  const int type = point.pointtype();
  if (UIDataInfo* panel = OwnPanelOf(type)) {
    UIManager::instance().OpenUI(*panel, {gridInfo});
    if (type == Point::NPC_VISIT) AudioManager::instance().PlayEffect(AudioManager::findNPC_1);
  } else if (type == Point::FREEDOM_WONDER || type == Point::OCCUPY_WONDER || type == Point::WONDER_NEAR) {
    return;
  } else if (type == Point::THRONE && !KingBattleManager::IsKingBattleSwitch()) {
    UIManager::Tell("common_not_open");
  } else if (type == Point::RESOURCE) {
    TouchResource(point);
  } else {
    UpdateTargetPrefab();
  }
}

void WorldMapCamera::TouchResource(const pb::WorldPointMsg& point) {
  // Without a row the sound and the level check are skipped, and the field is marked all the same.
  // With one the sound comes first, so it is played for a field that isn't open too.
  if (auto* row = ConfigLoader::Row<ConfMapResource>(point.resourceid())) {
    AudioManager::instance().PlayEffect(std::string(row->Sound));
    if (!FieldLevels::IsOpen(row->Resource)) {
      return UIManager::Tell(row->Resource == RewardIds::ORE ? "uilog_2" : "uilog_1");
    }
  }
  UpdateTargetPrefab();
}

void WorldMapCamera::GuidTap() {
  // Unlike OnTap this asks neither CanDragCamera3D nor for certain layers, and it takes the tile
  // straight from the place hit, without looking for a figure in front. Points without a panel in
  // the table get no mark.
  auto touched = Physics::Raycast(worldCamera->ScreenRay(worldCamera->PixelSize() / 2));
  if (!touched || !WorldMapTerrain::Instance) return;
  hit = touched->object;
  const std::string tag = touched->Tag();
  const Vector2Int tile = WorldMapUtils::PositionToPoint(touched->point);
  gridInfo = WorldMapTerrain::Instance->GetGridInfo(tile.x, tile.y);
  if (gridInfo.pointMsg) {
    LogPoint(*gridInfo.pointMsg);
    const int type = gridInfo.pointMsg->pointtype();
    if (UIDataInfo* panel = OwnPanelOf(type); panel && type != Point::NPC_VISIT) {
      UIManager::instance().OpenUI(*panel, {gridInfo});
    }
  }
  WorldMapTerrain::Instance->HideGhostsBut(tag);
}

// ---- marks

void WorldMapCamera::Mark(WorldTargetPos* mark, int x, int y, int side, float wider) {
  if (!mark) return;
  // Place wants the middle, while x and y are the first tile. Side 2 at (100, 200) with 1.3 gives
  // the middle (101, 201) and a width of 2.6.
  const float half = static_cast<float>(side) / 2;
  mark->Place({static_cast<float>(x) + half, static_cast<float>(y) + half}, wider * static_cast<float>(side));
  mark->ReplayAnim();
}

void WorldMapCamera::HideTargetMarks() {
  for (const auto& mark : {worldTargetPos, worldTargetPosByMonster, worldTargetPosByUseSkill}) {
    if (mark) mark->Hide();
  }
}

// The kingdom is always the one touched last.
Vector2 WorldMapCamera::OffsetByK(int) const {
  // Without a point the result is merely the kingdom's first tile. With the kingdom at offset (1,
  // 0) and a point at (30, 40) it is (1230, 40).
  const Vector2Int offset = WorldMap::instance().worldServerlist.GetMapOffset(gridInfo.k);
  Vector2 place{static_cast<float>(offset.x * WorldMapDef::WorldMapSize.x),
                static_cast<float>(offset.y * WorldMapDef::WorldMapSize.y)};
  if (gridInfo.pointMsg) {
    place += Vector2(static_cast<float>(gridInfo.pointMsg->point().x()),
                     static_cast<float>(gridInfo.pointMsg->point().y()));
  }
  return place;
}

void WorldMapCamera::UpdateTargetPrefab() {
  const int width = gridInfo.pointMsg ? gridInfo.pointMsg->width() : 0;
  // The finger may be on any tile of a wide point, so its mark is laid from the point's own first
  // tile. Otherwise the tile in gridInfo is the place.
  if (width == 2 || width == 4) {
    const Vector2Int first =
        WorldMapUtils::PositionToPoint({OffsetByK(gridInfo.k).x, 0, OffsetByK(gridInfo.k).y});
    constexpr float kAroundCity = 1.3f;
    if (IsUseSkill && width == 2) {
      // Returns before the panel of tiles is opened, so a city chosen for the skill gets only its
      // mark.
      return Mark(worldTargetPosByUseSkill, first.x, first.y, width, kAroundCity);
    }
    Mark(worldTargetPos, first.x, first.y, width);
  } else {
    Mark(worldTargetPos, gridInfo.x, gridInfo.y, 1, gridInfo.pointMsg ? kAroundHouse : 1);
  }
  UIManager::instance().OpenUI(UIConst::worldMapInfoPanel, {gridInfo});
  ResetTargetEffect();
}
