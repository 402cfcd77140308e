/*
 * Keeps the records of the world map's points for the grids in view, and the objects and overlays
 * that show them. ShowFocus says which grids are wanted, AskNext asks the server for them a few at
 * a time, and LoadWorldPoints and LoadWorldOnePoint pass the answers to Put or Take. Put queues
 * new points in waiting, and OnFrame builds them through ShowNext. Records are kept by tile in
 * grids, objects in shown by the first tile of their point, and objects out of use in spare by
 * type. Init must come before ShowFocus.
 */
#include "world/points/WorldMapPoints.h"

#include <google/protobuf/util/message_differencer.h>

#include <set>
#include <unordered_set>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/WorldMapDef.h"
#include "world/WorldMapTerrain.h"
#include "world/points/WorldMapOverlay.h"

REGISTER_COMPONENT(WorldMapPoints)

namespace {

constexpr int kGrid = WorldMapDef::PointGridSize.x, kKingdom = WorldMapDef::WorldMapSize.x;
// GetPointInfo looks only one grid back in each direction, so this must not exceed kGrid + 1. A
// larger point that begins on a grid's last tile would reach past the next grid.
constexpr int kLargestSide = 10;      // tiles of a point
constexpr size_t kShownPerFrame = 5;  // so that no frame is long
constexpr double kLongestWait = 10;   // seconds for an answer, then it is asked for again
constexpr size_t kMostUnderWay = 4;
constexpr float kAboveGround = 0.02f;

// Rounds down, where plain division rounds towards zero. With a divisor of 10, -1 and -10 both
// give -1 and -11 gives -2; plain division would put -1 into grid 0 together with 1.
int FloorDiv(int value, int divisor) {
  return value >= 0 ? value / divisor : -1 - (-1 - value) / divisor;
}

WorldServerList& Kingdoms() {
  return WorldMap::instance().worldServerlist;
}

}  // namespace

void WorldMapPoints::OnStart() {
  BaseGameSingleton::OnStart();
  Listen(MsgDef::MSG_ALLIANCE_ALLIANCE_ID_UPDATE, &WorldMapPoints::OnPlayerChanged);
}

// Clears what an earlier map has left before it makes the new root. ShowFocus, EachSecond and
// ShowNext do nothing while pointsGO is null.
void WorldMapPoints::Init(SceneObject* terrain) {
  DestoryOnLeaveWorld();
  pointsGO = SceneObject::Create("Points", terrain);
}

// Overlays go back to their pools first, then each pool is destroyed once, which is why the
// layouts are gathered in a set. WorldPointKind::Of can't give null here, since ShowNext puts only
// types with a kind into shown.
void WorldMapPoints::DestoryOnLeaveWorld() {
  std::set<std::string> overlays;
  for (auto& [tile, point] : shown) {
    if (point->label3d) point->label3d->InPool();
    if (point->pointBase) point->pointBase->Hide();
    overlays.insert(WorldPointKind::Of(point->pointType)->overlay);
  }
  for (const std::string& overlay : overlays) BaseItemByPool::DestoryAll(overlay);
  shown.clear();
  grids.clear();
  marchesAt = kNowhere;
  missing.clear();
  underWay.clear();
  waiting.clear();
  spare.clear();  // they go with the scene
  if (pointsGO) pointsGO->Destroy();
  pointsGO = nullptr;
}

Vector2Int WorldMapPoints::GridOf(int worldX, int worldY) {
  return {FloorDiv(worldX, kGrid), FloorDiv(worldY, kGrid)};
}

// Takes a world tile, not the numbers of a grid. The pointer is null for a grid out of view, and
// it must not be kept across ShowFocus or Reload, which replace or clear the map.
WorldMapPoints::Grid* WorldMapPoints::Find(Vector2Int tile) {
  const Vector2Int at = GridOf(tile.x, tile.y);
  auto found = grids.find(Key(at.x, at.y));
  return found == grids.end() ? nullptr : &found->second;
}

// Turns a tile within a kingdom into one of the whole world: x = 5 in a kingdom whose offset is 1
// becomes 5 + kKingdom. A width or height of 0 passes, and counts as 1 wherever the point is laid
// out.
std::optional<Vector2Int> WorldMapPoints::WorldTile(const pb::WorldPointMsg& point) {
  const int x = point.point().x(), y = point.point().y(), kingdom = point.point().k();
  const Vector2Int offset = Kingdoms().GetMapOffset(kingdom);
  const Vector2Int tile{x + offset.x * kKingdom, y + offset.y * kKingdom};
  const bool isInside = x >= 0 && y >= 0 && x < kKingdom && y < kKingdom;
  // Put walks over each tile of a point, so the size is limited before a record gets there. The
  // last test turns the tile back into a kingdom, which fails if the offset doesn't belong to this
  // one.
  if (!isInside || point.width() > kLargestSide || point.height() > kLargestSide ||
      Kingdoms().GetServerId(tile.x, tile.y) != kingdom) {
    Log::Warning("a point of the world map can't stand at ", x, ",", y, " in kingdom ", kingdom);
    return std::nullopt;
  }
  return tile;
}

// ---- grids

void WorldMapPoints::ShowFocus(const std::vector<Vector2Int>& wanted) {
  if (!pointsGO) return;
  // Wanted grids move over to kept with their records, so what stays in view isn't loaded again.
  // What is left in grids has gone out of view and is dropped.
  std::unordered_map<int64_t, Grid> kept;
  missing.clear();
  for (Vector2Int at : wanted) {
    const int64_t key = Key(at.x, at.y);
    if (auto known = grids.find(key); known != grids.end()) {
      kept[key] = std::move(known->second);
      grids.erase(known);
    }
    // For a new grid, kept[key] makes an empty one, which has no data and is therefore asked for.
    if (!kept[key].hasData) missing.push_back(at);
  }
  for (auto& [key, grid] : grids) Drop(grid);
  grids = std::move(kept);
  // An empty list has dropped every grid by now; front() below needs at least one entry. The first
  // entry counts as the middle of the view.
  if (wanted.empty()) return;
  AskMarches(wanted);
  const Vector2Int middle = wanted.front();
  auto distance = [middle](Vector2Int at) { return std::abs(at.x - middle.x) + std::abs(at.y - middle.y); };
  // The farthest come first because AskNext takes from the back: distances 0, 1, 2 are stored as
  // 2, 1, 0.
  std::ranges::stable_sort(missing, std::greater(), distance);
  AskNext();
}

// Few at a time, the nearest first: what a quick drag has passed over is never asked for, and nothing else
// that the player wants has to wait behind the map.
void WorldMapPoints::AskNext() {
  const double now = Time::UnscaledNow();
  // An answer that doesn't come would hold its place for good. A request sent at 100 is given up
  // at the first call after 110.
  std::erase_if(underWay, [now](auto& asked) { return now - asked.second > kLongestWait; });
  while (underWay.size() < kMostUnderWay && !missing.empty()) {
    const Vector2Int at = missing.back();
    missing.pop_back();
    // A grid that is still under way isn't asked for twice, though ShowFocus may have listed it
    // again. One in a closed kingdom is passed over and takes up no place.
    if (!underWay.contains(Key(at.x, at.y)) && Ask(at, true, false)) underWay[Key(at.x, at.y)] = now;
  }
  // Those without an answer come once more.
  if (!missing.empty() || !underWay.empty()) return;
  for (auto& [key, grid] : grids) {
    // They are only queued here; the next call sends them. Grids of closed kingdoms are left out,
    // as Ask would refuse them each time.
    if (!grid.hasData && IsOpen(TileOf(key))) missing.push_back(TileOf(key));
  }
}

bool WorldMapPoints::IsOpen(Vector2Int grid) {
  return Kingdoms().IsServerIdOpened(Kingdoms().GetServerId(grid.x * kGrid, grid.y * kGrid));
}

// Asks by the tile in the middle of the grid. False means that nothing was sent, because the
// kingdom at the grid's first tile isn't open.
bool WorldMapPoints::Ask(Vector2Int at, bool points, bool marches) {
  if (!IsOpen(at)) return false;
  const int worldX = at.x * kGrid, worldY = at.y * kGrid;
  const Vector2Int tile = WorldServerList::ResizeToMapPos(worldX, worldY);
  WorldMap::instance().SendReqPoint(tile.x + kGrid / 2, tile.y + kGrid / 2,
                                    Kingdoms().GetServerId(worldX, worldY), points, marches);
  return true;
}

// Each kingdom in view tells all marches that are near, also those that are known.
void WorldMapPoints::AskMarches(const std::vector<Vector2Int>& wanted) {
  // The list must not be empty. While the middle of the view stays in the same grid, the marches
  // aren't asked for again.
  if (wanted.front() == marchesAt) return;
  marchesAt = wanted.front();
  std::set<int> kingdoms;
  for (Vector2Int at : wanted) {
    // The insertion succeeds only for the first grid of a kingdom, so each kingdom is asked once,
    // at the earliest of its grids in the list.
    if (kingdoms.insert(Kingdoms().GetServerId(at.x * kGrid, at.y * kGrid)).second) Ask(at, false, true);
  }
}

// Forgets the records but asks for the same grids again. underWay and marchesAt have to be cleared
// too, else AskNext and AskMarches would take the requests for already made.
void WorldMapPoints::Reload() {
  std::vector<Vector2Int> all;
  for (auto& [key, grid] : grids) {
    all.push_back(TileOf(key));
    Drop(grid);
  }
  grids.clear();
  underWay.clear();
  // The map has no useful order, but ShowFocus takes the first entry for the middle. The old
  // middle is therefore moved to the front while marchesAt still holds it.
  if (auto middle = std::ranges::find(all, marchesAt); middle != all.end()) std::swap(all.front(), *middle);
  marchesAt = kNowhere;
  ShowFocus(all);
}

// What has stayed as it was keeps its object: a tower's grid may be asked for each second.
void WorldMapPoints::LoadWorldPoints(const pb::WorldPointLoadResp& answer) {
  if (!answer.has_reqpoint()) {
    return Log::Error("世界刷新点有误:loadPointResp == null || loadPointResp.ReqPoint == null ", false, ' ',
                      true);
  }
  const pb::PointMsg& asked = answer.reqpoint();
  const Vector2Int offset = Kingdoms().GetMapOffset(asked.k());
  const Vector2Int tile{asked.x() + offset.x * kKingdom, asked.y() + offset.y * kKingdom};
  const Vector2Int at = GridOf(tile.x, tile.y);
  // The place is freed even if the grid has left the view, so that AskNext below can use it at
  // once. hasData is also set before that call, or the grid could be queued again as unanswered.
  underWay.erase(Key(at.x, at.y));
  Grid* grid = Find(tile);
  if (grid) grid->hasData = true;
  AskNext();
  if (!grid) return;  // the view has moved on
  std::unordered_set<int64_t> told;
  for (const pb::WorldPointMsg& point : answer.worldpoints()) {
    auto place = WorldTile(point);
    if (!place || point.pointtype() == pb::WorldPointMsg::NONE) continue;
    told.insert(Key(place->x, place->y));
    Put(*grid, point, *place);
  }
  // Take erases from the map that is walked here, so the tiles are gathered first. Covered tiles
  // are skipped, since they go with the first tile of their point.
  std::vector<int64_t> gone;
  for (auto& [tile, point] : grid->points) {
    if (point.parent == 0 && !told.contains(tile)) gone.push_back(tile);
  }
  for (int64_t point : gone) Take(*grid, point);
}

// Takes in a change to a single point. It is ignored outside the grids in view, and the type NONE
// means that the point has gone.
void WorldMapPoints::LoadWorldOnePoint(const pb::WorldPointMsg& changed) {
  auto tile = WorldTile(changed);
  Grid* grid = tile ? Find(*tile) : nullptr;
  if (!grid) return;
  const int64_t key = Key(tile->x, tile->y);
  if (changed.pointtype() == pb::WorldPointMsg::NONE) return Take(*grid, key);
  // A monster that is told of again stays as it is, whatever it is doing.
  auto object = shown.find(key);
  const bool isSameMonster = object != shown.end() && changed.pointtype() == pb::WorldPointMsg::MONSTER &&
                             object->second->pointType == pb::WorldPointMsg::MONSTER &&
                             object->second->pointBase &&
                             object->second->pointBase->MonsterId() == changed.monsterid();
  if (isSameMonster) return;
  Put(*grid, changed, *tile);
  // A change to one of the player's own points may alter how others are shown to him, so their
  // overlays are filled again as well.
  if (changed.has_owner() && changed.owner().uid() == PlayerInfo::Uid()) UpdateAllShowPoints();
}

// Writes a point's record into each tile it covers and brings its object up to date, or queues
// one. An equal record changes nothing. If type or size differ, the old point is taken away first,
// since its tiles and its object no longer fit.
void WorldMapPoints::Put(Grid& grid, const pb::WorldPointMsg& point, Vector2Int tile) {
  const int64_t key = Key(tile.x, tile.y);
  auto known = grid.points.find(key);
  const Record before = known == grid.points.end() ? nullptr : known->second.pointMsg;
  if (before && known->second.parent == 0) {
    if (google::protobuf::util::MessageDifferencer::Equals(*before, point)) return;
    const bool isSameThing = before->pointtype() == point.pointtype() && before->width() == point.width() &&
                             before->height() == point.height();
    if (!isSameThing) Take(grid, key);
  }
  auto record = std::make_shared<const pb::WorldPointMsg>(point);
  for (int x = 0; x < std::max(point.width(), 1); ++x) {
    for (int y = 0; y < std::max(point.height(), 1); ++y) {
      // Parent is 0 on the first tile and at least 1 on the others. A 2 by 2 point with id 77 at
      // (4, 8) has 0 there and 77 on (5, 8), (4, 9) and (5, 9). Tiles beyond the grid's edge are
      // kept in this grid too.
      grid.points[Key(tile.x + x, tile.y + y)] = {
          record, x > 0 || y > 0 ? std::max(point.pointid(), 1) : 0, {}};
    }
  }
  Cover(point, tile, true);
  if (auto object = shown.find(key); object != shown.end()) {
    ShowObject(*object->second, grid.points[key], tile);
  } else if (WorldPointKind::Of(point.pointtype())) {
    // A tile may be queued twice; ShowNext passes over one that is already shown. Types without a
    // kind keep their record but get no object.
    waiting.push_back(key);
  }
}

// Woods and rocks make room for a point, also those right before it, which would hide it. They come back when
// it has left.
void WorldMapPoints::Cover(const pb::WorldPointMsg& point, Vector2Int tile, bool isCovered) const {
  WorldMapTerrain* terrain = WorldMapTerrain::Instance;
  if (!terrain) return;
  // Goes one column past the point and begins one row before it: a 1 by 1 point at (4, 8) covers x
  // from 4 to 5 and y from 7 to 8.
  for (int x = tile.x; x <= tile.x + std::max(point.width(), 1); ++x) {
    for (int y = tile.y - 1; y < tile.y + std::max(point.height(), 1); ++y) {
      if (isCovered) {
        terrain->HideGrid(x, y);
      } else if (!IsKeptClear(x, y)) {
        terrain->ShowOneGrid(x, y);
      }
    }
  }
}

// For a point on the tile or right behind it.
bool WorldMapPoints::IsKeptClear(int worldX, int worldY) const {
  // These steps are those of Cover turned round. Tile (5, 7) is kept clear by a point on (4, 8),
  // which is found by the step (-1, 1).
  for (Vector2Int behind : {Vector2Int{0, 0}, Vector2Int{-1, 0}, Vector2Int{0, 1}, Vector2Int{-1, 1}}) {
    GridClickInfo info;
    GetPointInfo(worldX + behind.x, worldY + behind.y, info);
    if (info.pointMsg) return true;
  }
  return false;
}

// The point that begins on this tile, with all that it covers.
void WorldMapPoints::Take(Grid& grid, int64_t tile) {
  auto found = grid.points.find(tile);
  if (found == grid.points.end() || found->second.parent != 0) return;
  // A copy, not a reference, because the loop below erases the entry it comes from.
  const Record record = found->second.pointMsg;
  const Vector2Int first = TileOf(tile);
  for (int x = 0; x < std::max(record->width(), 1); ++x) {
    for (int y = 0; y < std::max(record->height(), 1); ++y) {
      auto covered = grid.points.find(Key(first.x + x, first.y + y));
      // Records are compared by address, so a tile that another point has taken over meanwhile
      // stays with that one.
      if (covered != grid.points.end() && covered->second.pointMsg == record) grid.points.erase(covered);
    }
  }
  // Only after the tiles are erased: IsKeptClear would otherwise find this very point and leave
  // its ground bare.
  Cover(*record, first, false);
  HideObject(tile);
}

// Takes the points one by one, so that terrain and objects follow, then resets the grid along with
// its hasData. The tiles are gathered first because Take erases from the map.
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
  const int now = TimeUtils::GetCurrentTimeSec();
  // Runs once when the second changes. A frame that lasts several seconds still gives a single
  // call.
  if (now != std::exchange(lastSecond, now)) EachSecond(now);
}

void WorldMapPoints::EachSecond(int now) {
  if (!pointsGO) return;
  for (auto& [tile, point] : shown) {
    if (point->pointBase) point->pointBase->SecUpdate(now);
  }
  // Without this call, requests that have waited too long would only be noticed when some other
  // answer arrives.
  AskNext();
}

// Builds the object for the oldest tile in waiting, which must not be empty. Much may have changed
// since the tile was queued, so grid, record and object are looked up anew.
void WorldMapPoints::ShowNext() {
  const int64_t key = waiting.front();
  waiting.pop_front();
  const Vector2Int tile = TileOf(key);
  Grid* grid = Find(tile);
  if (!pointsGO || !grid || shown.contains(key)) return;
  auto info = grid->points.find(key);
  if (info == grid->points.end() || info->second.parent != 0) return;  // it has gone meanwhile
  const int type = info->second.pointMsg->pointtype();
  const WorldPointKind* kind = WorldPointKind::Of(type);
  if (!kind) return;
  auto display = std::make_shared<ShowPointInfo>();
  display->pointType = type;
  // Spare objects are kept by type, because each was made by the kind of that type.
  if (auto& unused = spare[type]; !unused.empty()) {
    display->pointBase = unused.back();
    unused.pop_back();
    display->pointBase->SetActive(true);
  } else {
    display->pointBase = kind->make(SceneObject::Create("point", pointsGO));
  }
  shown[key] = display;
  ShowObject(*display, info->second, tile);
  // The overlay may come after the point has been hidden. The lambda shares display, so it can
  // still see that HideObject has cleared pointBase, and then hands the overlay back to its pool.
  auto label = [display, point = info->second](WorldMapOverlay* overlay) {
    if (!display->pointBase) return overlay->InPool();
    display->label3d = overlay;
    overlay->Init(display->pointBase->object, point);
  };
  BaseItemByPool::GetItem<WorldMapOverlay>(kind->overlay, label, false);
}

void WorldMapPoints::ShowObject(ShowPointInfo& display, const PointInfo& info, Vector2Int tile) {
  WorldPointBase* point = display.pointBase;
  if (!point) return;
  const pb::WorldPointMsg& record = *info.pointMsg;
  // The object stands in the middle of its tiles: from x = 4, a point 2 wide is put at 5 and one 1
  // wide at 4.5.
  point->object->SetLocalPosition(
      {static_cast<float>(tile.x) + 0.5f * static_cast<float>(std::max(record.width(), 1)), kAboveGround,
       static_cast<float>(tile.y) + 0.5f * static_cast<float>(std::max(record.height(), 1))});
  point->SetData(info.pointMsg);
  point->Show();
  // A new object has no overlay yet and gets it through the lambda in ShowNext; this line serves
  // points that are shown again with a new record.
  if (BaseItem_3D* label = display.label3d) label->Init(point->object, info);
}

void WorldMapPoints::HideObject(int64_t tile) {
  auto found = shown.find(tile);
  if (found == shown.end()) return;
  if (BaseItem_3D* label = found->second->label3d) label->InPool();
  if (WorldPointBase* point = found->second->pointBase) {
    point->Hide();
    point->SetActive(false);
    spare[found->second->pointType].push_back(point);
  }
  // Others may still share this entry, such as a GridClickInfo or a lambda waiting for its
  // overlay. Null tells them that the object no longer belongs to the point.
  found->second->pointBase = nullptr;
  shown.erase(found);
}

// Colours and names depend on the player's own alliance and state.
void WorldMapPoints::UpdateAllShowPoints() {
  for (auto& [key, display] : shown) {
    auto* label = static_cast<WorldMapOverlay*>(display->label3d.Get());
    const Vector2Int tile = TileOf(key);
    // Overlays that don't depend on the player are left as they are, and so are points whose
    // overlay hasn't come yet.
    Grid* grid = label && label->TellsOfPlayer() && display->pointBase ? Find(tile) : nullptr;
    if (grid) label->Init(display->pointBase->object, grid->points[key]);
  }
}

// Tells an empty tile from one whose grid has had no answer yet; GetPointInfo leaves info
// untouched in both cases.
bool WorldMapPoints::IsKnown(int worldX, int worldY) const {
  const Vector2Int at = GridOf(worldX, worldY);
  auto grid = grids.find(Key(at.x, at.y));
  return grid != grids.end() && grid->second.hasData;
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
    // Objects are kept by first tile only, so a covered tile gives the record without showInfo.
    if (auto object = shown.find(tile); object != shown.end()) info.showInfo = object->second;
    return;
  }
}

namespace {

// On the screen.
WorldMapPoints::Box BoxOf(const Widget& widget) {
  const Camera& camera = UIManager::instance().Camera_3D();
  Vector3 corners[4];
  widget.WorldCorners(corners);
  // Corners 0 and 2 lie opposite each other and serve as the low and the high end of the box.
  return {Vector2(camera.WorldToScreen(corners[0])), Vector2(camera.WorldToScreen(corners[2]))};
}

}  // namespace

// Gives the first tile of a point whose plate is under the pixel. Where plates overlap, the one
// met first in shown wins.
std::optional<Vector2Int> WorldMapPoints::NamedAt(Vector2 pixel) const {
  for (const auto& [tile, point] : shown) {
    const auto* overlay = dynamic_cast<WorldMapOverlay*>(point->label3d.Get());
    const Widget* plate = overlay ? overlay->Plate() : nullptr;
    if (!plate || !plate->object->IsActive()) continue;
    const auto [low, high] = BoxOf(*plate);
    // The high edges don't belong to the box: a plate from 100 to 140 takes 100 but not 140.
    if (pixel.x >= low.x && pixel.y >= low.y && pixel.x < high.x && pixel.y < high.y) return TileOf(tile);
  }
  return std::nullopt;
}

// Hides each overlay of which an image or a label overlaps one of the boxes, except that of the
// kept point. ShowNames comes first, so that names hidden by an earlier call are judged afresh.
void WorldMapPoints::HideNamesIn(const std::vector<Box>& boxes, const pb::WorldPointMsg* kept) {
  ShowNames();
  auto isCovered = [&](const Widget* part) {
    const Box own = BoxOf(*part);
    return std::ranges::any_of(boxes, [&](const Box& box) {
      // Boxes that only touch don't overlap: 0 to 10 and 10 to 20 leave the name visible.
      return own.low.x < box.high.x && box.low.x < own.high.x && own.low.y < box.high.y &&
             box.low.y < own.high.y;
    });
  };
  for (const auto& [tile, point] : shown) {
    BaseItem_3D* label = point->label3d;
    const bool isClear = !label || !point->pointBase || point->pointBase->Point().get() == kept ||
                         (std::ranges::none_of(label->object->AllInChildren<Image>(), isCovered) &&
                          std::ranges::none_of(label->object->AllInChildren<Label>(), isCovered));
    if (isClear) continue;
    label->SetActive(false);
    hiddenNames.emplace_back(label);
  }
}

void WorldMapPoints::ShowNames() {
  // The list is emptied as it is read, so a second call finds nothing to show.
  for (const Ref<BaseItem_3D>& label : std::exchange(hiddenNames, {})) {
    if (label && label->Target3D()) label->SetActive(true);  // else it waits in its pool
  }
}
