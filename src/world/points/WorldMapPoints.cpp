#include "world/points/WorldMapPoints.h"

#include "core/Logger.h"
#include "engine/scene/Time.h"
#include "proto/WorldMsg.pb.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"
#include "world/WorldMapTerrain.h"

REGISTER_COMPONENT(WorldMapPoints)

namespace {

constexpr int kGrid = WorldMapDef::PointGridSize.x, kKingdom = WorldMapDef::WorldMapSize.x;
constexpr int kLargestSide = 10;      // tiles of a point
constexpr size_t kShownPerFrame = 5;  // so that no frame is long
constexpr double kLongestWait = 10;   // seconds for an answer, then it is asked for again
constexpr float kAboveGround = 0.02f;
constexpr char kOverlay[] = "WorldMapItem_3D";

int FloorDiv(int value, int divisor) {
  return value >= 0 ? value / divisor : -1 - (-1 - value) / divisor;
}

WorldServerList& Kingdoms() {
  return WorldMap::instance().worldServerlist;
}

}  // namespace

void WorldMapPoints::Init(SceneObject* terrain) {
  DestoryOnLeaveWorld();
  pointsGO = SceneObject::Create("Points", terrain);
}

void WorldMapPoints::DestoryOnLeaveWorld() {
  for (auto& [tile, point] : shown) {
    if (point->label3d) point->label3d->InPool();
  }
  shown.clear();
  grids.clear();
  marchesAt = kNowhere;
  waiting.clear();
  spare.clear();  // they go with the scene
  if (pointsGO) pointsGO->Destroy();
  pointsGO = nullptr;
}

Vector2Int WorldMapPoints::GridOf(int worldX, int worldY) {
  return {FloorDiv(worldX, kGrid), FloorDiv(worldY, kGrid)};
}

std::optional<Vector2Int> WorldMapPoints::WorldTile(const pb::WorldPointMsg& point) {
  const int x = point.point().x(), y = point.point().y();
  const bool isInside = x >= 0 && y >= 0 && x < kKingdom && y < kKingdom;
  if (!isInside || point.width() > kLargestSide || point.height() > kLargestSide) {
    Logger::LogWarning("a point of the world map can't stand at ", x, ",", y);
    return std::nullopt;
  }
  const Vector2Int offset = Kingdoms().GetMapOffset(point.point().k());
  return Vector2Int{x + offset.x * kKingdom, y + offset.y * kKingdom};
}

// ---- grids

void WorldMapPoints::ShowFocus(const std::vector<Vector2Int>& wanted) {
  if (!pointsGO) return;
  std::unordered_map<int64_t, Grid> kept;
  for (Vector2Int at : wanted) {
    auto known = grids.find(Key(at.x, at.y));
    Grid& grid = kept[Key(at.x, at.y)];
    if (known != grids.end()) {
      grid = std::move(known->second);
      grids.erase(known);
    }
    Ask(at, grid);
  }
  for (auto& [key, grid] : grids) Drop(grid);
  grids = std::move(kept);
  if (!wanted.empty()) AskMarches(wanted.front());
}

void WorldMapPoints::Ask(Vector2Int at, Grid& grid) {
  if (grid.hasData || (grid.askedAt >= 0 && Time::UnscaledNow() - grid.askedAt < kLongestWait)) return;
  const int worldX = at.x * kGrid, worldY = at.y * kGrid;
  const int kingdom = Kingdoms().GetServerId(worldX, worldY);
  if (!Kingdoms().IsServerIdOpened(kingdom)) return;
  const Vector2Int tile = WorldServerList::ResizeToMapPos(worldX, worldY);
  grid.askedAt = Time::UnscaledNow();
  WorldMap::instance().SendReqPoint(tile.x + kGrid / 2, tile.y + kGrid / 2, kingdom, true, false);
}

// The answer tells all marches that are near, also those that are known.
void WorldMapPoints::AskMarches(Vector2Int at) {
  if (at == marchesAt) return;
  const int worldX = at.x * kGrid, worldY = at.y * kGrid;
  const int kingdom = Kingdoms().GetServerId(worldX, worldY);
  if (!Kingdoms().IsServerIdOpened(kingdom)) return;
  marchesAt = at;
  const Vector2Int tile = WorldServerList::ResizeToMapPos(worldX, worldY);
  WorldMap::instance().SendReqPoint(tile.x + kGrid / 2, tile.y + kGrid / 2, kingdom, false, true);
}

void WorldMapPoints::Reload() {
  std::vector<Vector2Int> all;
  for (auto& [key, grid] : grids) {
    all.push_back({static_cast<int>(key >> 32), static_cast<int>(key)});
    Drop(grid);
  }
  grids.clear();
  marchesAt = kNowhere;
  ShowFocus(all);
}

void WorldMapPoints::LoadWorldPoints(const pb::WorldPointLoadResp& answer) {
  if (!answer.has_reqpoint()) {
    return Logger::LogError("世界刷新点有误:loadPointResp == null || loadPointResp.ReqPoint == null ", false,
                            ' ', true);
  }
  const pb::PointMsg& asked = answer.reqpoint();
  const Vector2Int offset = Kingdoms().GetMapOffset(asked.k());
  const Vector2Int at = GridOf(asked.x() + offset.x * kKingdom, asked.y() + offset.y * kKingdom);
  auto found = grids.find(Key(at.x, at.y));
  if (found == grids.end()) return;  // the view has moved on
  Grid& grid = found->second;
  Drop(grid);
  grid.hasData = true;
  grid.askedAt = -1;
  for (const pb::WorldPointMsg& point : answer.worldpoints()) {
    if (auto tile = WorldTile(point)) Put(grid, point, *tile);
  }
}

void WorldMapPoints::LoadWorldOnePoint(const pb::WorldPointMsg& changed) {
  auto tile = WorldTile(changed);
  if (!tile) return;
  const Vector2Int at = GridOf(tile->x, tile->y);
  auto found = grids.find(Key(at.x, at.y));
  if (found == grids.end()) return;
  const int64_t key = Key(tile->x, tile->y);
  auto object = shown.find(key);
  const bool isSameMonster = object != shown.end() && changed.pointtype() == pb::WorldPointMsg::MONSTER &&
                             object->second->pointType == pb::WorldPointMsg::MONSTER &&
                             object->second->pointBase &&
                             object->second->pointBase->MonsterId() == changed.monsterid();
  if (isSameMonster) return;
  Take(found->second, key);
  if (changed.pointtype() != pb::WorldPointMsg::NONE) Put(found->second, changed, *tile);
}

void WorldMapPoints::Put(Grid& grid, const pb::WorldPointMsg& point, Vector2Int tile) {
  const int64_t key = Key(tile.x, tile.y);
  Take(grid, key);
  auto record = std::make_shared<pb::WorldPointMsg>(point);
  PointInfo& first = grid.points[key];
  first.pointMsg = record;
  for (int x = 0; x < std::max(point.width(), 1); ++x) {
    for (int y = 0; y < std::max(point.height(), 1); ++y) {
      WorldMapTerrain::Instance->HideGrid(tile.x + x, tile.y + y);
      if (x > 0 || y > 0) grid.points[Key(tile.x + x, tile.y + y)] = {record, point.pointid(), {}};
    }
  }
  if (IsShownOnMap(point.pointtype())) waiting.push_back(key);
}

// The point that begins on this tile, with all that it covers.
void WorldMapPoints::Take(Grid& grid, int64_t tile) {
  auto found = grid.points.find(tile);
  if (found == grid.points.end() || found->second.parent != 0) return;
  const std::shared_ptr<const pb::WorldPointMsg> record = found->second.pointMsg;
  const int left = static_cast<int>(tile >> 32), low = static_cast<int>(tile);
  for (int x = 0; x < std::max(record->width(), 1); ++x) {
    for (int y = 0; y < std::max(record->height(), 1); ++y) {
      grid.points.erase(Key(left + x, low + y));
      if (WorldMapTerrain::Instance) WorldMapTerrain::Instance->ShowOneGrid(left + x, low + y);
    }
  }
  HideObject(tile);
}

void WorldMapPoints::Drop(Grid& grid) {
  std::vector<int64_t> first;
  for (auto& [tile, point] : grid.points) {
    if (point.parent == 0) first.push_back(tile);
  }
  for (int64_t tile : first) Take(grid, tile);
  grid = {};
}

// ---- what is on the screen

void WorldMapPoints::OnFrame() {
  for (size_t i = 0; i < kShownPerFrame && !waiting.empty(); ++i) ShowNext();
}

void WorldMapPoints::ShowNext() {
  const int64_t tile = waiting.front();
  waiting.pop_front();
  const int x = static_cast<int>(tile >> 32), y = static_cast<int>(tile);
  const Vector2Int at = GridOf(x, y);
  auto grid = grids.find(Key(at.x, at.y));
  if (!pointsGO || grid == grids.end() || shown.contains(tile)) return;
  auto info = grid->second.points.find(tile);
  if (info == grid->second.points.end() || info->second.parent != 0) return;  // it has gone meanwhile
  const pb::WorldPointMsg& record = *info->second.pointMsg;

  WorldPointBase* point = TakeObject();
  point->object->SetLocalPosition(
      {static_cast<float>(x) + 0.5f * static_cast<float>(std::max(record.width(), 1)), kAboveGround,
       static_cast<float>(y) + 0.5f * static_cast<float>(std::max(record.height(), 1))});
  point->SetData(info->second.pointMsg);
  point->Show();
  auto display = std::make_shared<ShowPointInfo>(ShowPointInfo{point, record.pointtype(), nullptr});
  shown[tile] = display;
  auto label = [display, point = info->second](WorldMapItem_3D* overlay) {
    if (!display->pointBase) return overlay->InPool();
    display->label3d = overlay;
    overlay->Init(display->pointBase->object, point);
  };
  BaseItemByPool::GetItem<WorldMapItem_3D>(kOverlay, label, false);
}

WorldPointBase* WorldMapPoints::TakeObject() {
  if (spare.empty()) return SceneObject::Create("point", pointsGO)->Add<WorldPointBase>();
  WorldPointBase* point = spare.back();
  spare.pop_back();
  point->SetActive(true);
  return point;
}

void WorldMapPoints::HideObject(int64_t tile) {
  auto found = shown.find(tile);
  if (found == shown.end()) return;
  if (WorldMapItem_3D* label = found->second->label3d) label->InPool();
  if (WorldPointBase* point = found->second->pointBase) {
    point->SetActive(false);
    spare.push_back(point);
  }
  found->second->pointBase = nullptr;
  shown.erase(found);
}

void WorldMapPoints::GetPointInfo(int worldX, int worldY, GridClickInfo& info) const {
  const int64_t tile = Key(worldX, worldY);
  const Vector2Int at = GridOf(worldX, worldY);
  // What begins in the grids below and beside may reach in here.
  for (Vector2Int offset : {Vector2Int{0, 0}, Vector2Int{-1, 0}, Vector2Int{0, -1}, Vector2Int{-1, -1}}) {
    auto grid = grids.find(Key(at.x + offset.x, at.y + offset.y));
    if (grid == grids.end()) continue;
    auto point = grid->second.points.find(tile);
    if (point == grid->second.points.end()) continue;
    info.pointMsg = point->second.pointMsg;
    if (auto object = shown.find(tile); object != shown.end()) info.showInfo = object->second;
    return;
  }
}

void WorldMapPoints::ShowHideItem(int worldX, int worldY, bool isShow) {
  auto found = shown.find(Key(worldX, worldY));
  if (found != shown.end() && found->second->label3d) found->second->label3d->SetActive(isShow);
}
