/*
 * Keeps the ground under the view laid while the camera moves. ShowTerrain drives it: it settles
 * the kingdom in focus, exchanges blocks of ground, shows pieces and points, and at last gives the
 * rim the blocks just laid. Show and Locate go the other way and move the camera. Points from the
 * server pass on to WorldMapPoints, but a change to a beast still under attack is held back.
 * Ghosts are reached through one table of member pointers, so searching and hiding them needs no
 * code for each kind.
 */
#include "world/WorldMapTerrain.h"

#include <algorithm>

#include "core/MsgDef.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "engine/values/Log.h"
#include "features/events/boss/MoveBossPanel.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "startup/SceneLoader.h"
#include "ui/UIManager.h"
#include "world/Travel.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapDef.h"
#include "world/bookmarks/WorldMapSearch.h"
#include "world/marches/WorldMapFootManager.h"
#include "world/panels/moving/MoveCityPanel.h"
#include "world/panels/moving/MoveFortPanel.h"
#include "world/points/WorldMapPoints.h"
#include "world/terrain/WorldMapGridPiece.h"

REGISTER_COMPONENT(WorldMapTerrain)

namespace {

constexpr int kBlock = WorldMapDef::BlockSize.x;
// A block number is made of the kingdom and the block's place in it, moved by this much.
constexpr int64_t kPerKingdom = 100000000, kPerRow = 10000, kMoved = 100;
// What stands this far outside the view still reaches in.
constexpr float kTallest = 6;

// Rounds down, also below zero, where the language's own division rounds towards zero and would
// join the blocks on both sides of the origin. With a divisor of 100, -1 and -100 give -1, and
// -101 gives -2.
int FloorDiv(int value, int divisor) {
  return value >= 0 ? value / divisor : -1 - (-1 - value) / divisor;
}

WorldServerList& Kingdoms() {
  return WorldMap::instance().worldServerlist;
}

bool IsBeast(int pointType) {
  return pointType == pb::WorldPointMsg::MONSTER || pointType == pb::WorldPointMsg::ALLIANCE_BOSS ||
         pointType == pb::WorldPointMsg::ROOKIE_BOSS;
}

}  // namespace

void WorldMapTerrain::OnCreate() {
  Instance = this;
  rim.Init(RimRoot);
  // Laid out now at the latest, behind the clouds, and not while the player drags the map to it.
  LandLayout::Normal();
  LandLayout::Black();
  WorldMapGridPiece::instance().InitData(PiecesRootGo);
  WorldMapPoints::instance().Init(object);
}

void WorldMapTerrain::OnEnable() {
  Listen(MsgDef::MSG_WORLD_LOAD_POINTS, &WorldMapTerrain::OnPoints);
  Listen(MsgDef::MSG_SERVER_PUSH_POINT, &WorldMapTerrain::OnPoint);
  Listen(MsgDef::MSG_WORLD_MONSTER_SEARCH, &WorldMapTerrain::OnSearched);
  Listen(MsgDef::MSG_OPENUI, &WorldMapTerrain::OnPanelOpened);
  Listen(MsgDef::LOGIN_RELOGIN_SUCCESS, &WorldMapTerrain::OnRelogin);
  Listen(MsgDef::MSG_PRE_DESTROY_GLOBAL, &WorldMapTerrain::OnLeave);
  Listen(MsgDef::MSG_PRELOAD_SCENE, &WorldMapTerrain::OnLeave);
  Show();
}

void WorldMapTerrain::OnDestroy() {
  rim.Clear();
}

void WorldMapTerrain::OnLeave(const Message&) {
  // Two messages lead here. Points, footprints and pieces are dropped, while the blocks of ground
  // stay in this object's own lists.
  WorldMapPoints::instance().DestoryOnLeaveWorld();
  WorldMapFootManager::instance().LeaveWorld();
  WorldMapGridPiece::instance().DestoryOnLeaveWorld();
}

// ---- where the camera looks

void WorldMapTerrain::Show() {
  const SceneParam& asked = SceneLoader::instance().sceneParam;
  // A negative coordinate means that no place was asked for. Locate leaves such a point behind, so
  // a request is used once and the next Show goes to the city.
  if (asked.focusPoint.x < 0 || asked.focusPoint.y < 0) return MoveCityShow();
  Locate(asked.focusPoint, asked.serverId);
}

// It is in his own kingdom, whichever the scene was entered for.
void WorldMapTerrain::MoveCityShow() {
  Locate(PlayerInfo::City(), 0);
}

void WorldMapTerrain::Locate(Vector2Int tile, int kingdom) {
  SceneParam& asked = SceneLoader::instance().sceneParam;
  if (WorldMapCamera* camera = WorldMapCamera::Instance) {
    const auto x = static_cast<float>(tile.x), y = static_cast<float>(tile.y);
    if (asked.focusCity) {
      camera->QuickLocateCity(x, y, kingdom);
    } else {
      camera->QuickLocatePoint(x, y, kingdom);
    }
  }
  asked.focusPoint = {-1, -1};
}

// ---- blocks

Vector2Int WorldMapTerrain::GetBlockIndex(int mapX, int mapY) {
  return {FloorDiv(mapX, kBlock), FloorDiv(mapY, kBlock)};
}

// The kingdom takes the digits from the ninth on, and the block's place in the kingdom the eight
// below. Block (2, 3) of kingdom 7 is 7 * 100000000 + 102 * 10000 + 103 = 701020103. At sea the
// kingdom is 0, so blocks in different empty places can share a number.
int64_t WorldMapTerrain::GetBlockNo(int worldX, int worldY) {
  const Vector2Int tile = WorldServerList::ResizeToMapPos(worldX, worldY),
                   block = GetBlockIndex(tile.x, tile.y);
  return Kingdoms().GetServerId(worldX, worldY) * kPerKingdom + (block.x + kMoved) * kPerRow +
         (block.y + kMoved);
}

Vector2Int WorldMapTerrain::GetMapIndex(int64_t blockNo) {
  // Undoes GetBlockNo without the kingdom: 701020103 leaves 1020103, which splits into 102 and 103
  // and so gives (2, 3). The constants must change together with those in GetBlockNo, and with the
  // divisor in GetMapServerId.
  const int64_t place = blockNo % kPerKingdom;
  return {static_cast<int>(place / kPerRow - kMoved), static_cast<int>(place % kPerRow - kMoved)};
}

std::vector<int64_t> WorldMapTerrain::ShownBlocks() const {
  std::vector<int64_t> numbers;
  for (const auto& [place, shown] : blocks) numbers.push_back(shown.number);
  return numbers;
}

void WorldMapTerrain::ShowTerrain(Vector2Int focus) {
  const int64_t before = Kingdoms().curFocusId;
  Kingdoms().curFocusId = Kingdoms().GetServerId(focus.x, focus.y);
  // 0 stands for no kingdom. The player is told only on a direct step from one kingdom to another,
  // not at the first view nor on the way out to sea or back from it.
  if (before != 0 && Kingdoms().curFocusId != before && Kingdoms().curFocusId != 0) {
    UIManager::Tell("world_enter_server", Kingdoms().curFocusId);
  }
  const bool isAnyNew = ShowBlocks(focus);
  // The server isn't asked for what a flight only passes over.
  const WorldMapCamera* camera = WorldMapCamera::Instance;
  // Without a camera this counts as not flying, but ShowPoints then does nothing anyway.
  ShowPoints(focus.x, focus.y, !camera || !camera->IsFlying());
  // Must follow ShowBlocks, since ShownBlocks reads what that has just laid. Blocks that only went
  // away don't bring the rim up to date.
  if (isAnyNew) rim.UpdateByPosition(ShownBlocks(), GetBlockNo(focus.x, focus.y));
}

// The blocks that the view overlaps, four at most. Returns whether one has come.
bool WorldMapTerrain::ShowBlocks(Vector2Int focus) {
  // CameraViewRange.x is the least reach. The camera's own is rounded up and gets 3 tiles more, so
  // 20.2 becomes 24 and counts if that is larger.
  int reach = WorldMapDef::CameraViewRange.x;
  if (WorldMapCamera* camera = WorldMapCamera::Instance) {
    reach = std::max(reach, static_cast<int>(std::ceil(camera->View().Reach())) + 3);
  }
  // World tiles go in here, not tiles within a kingdom, so these places count across all kingdoms
  // and can be negative. They are the keys of the map, as numbers aren't unique at sea.
  const Vector2Int low = GetBlockIndex(focus.x - reach, focus.y - reach),
                   high = GetBlockIndex(focus.x + reach, focus.y + reach);
  // Runs before new blocks are laid, so that what leaves the view on one side can be used again on
  // the other in the same call.
  std::erase_if(blocks, [&](auto& entry) {
    const auto& [place, shown] = entry;
    const bool isSeen =
        place.first >= low.x && place.first <= high.x && place.second >= low.y && place.second <= high.y;
    // A block in view stays. One out of view whose object is already gone is just forgotten, as
    // there is nothing to hide or to keep for later.
    if (isSeen || !shown.block) return !isSeen;
    shown.block->SetActive(false);
    spareBlocks.push_back(shown.block);
    Log::Info("#temp# ~~remove block:", shown.number);
    return true;
  });
  bool isAnyNew = false;
  for (int x = low.x; x <= high.x; ++x) {
    for (int y = low.y; y <= high.y; ++y) {
      if (blocks.contains({x, y})) continue;
      // The block's lowest tile stands for the whole block, both for its number and, in LayoutOf,
      // for its kingdom.
      const int64_t number = GetBlockNo(x * kBlock, y * kBlock);
      WorldMapBlock* block = TakeBlock();
      block->object->SetName(Concat("WorldMapBlock_", number));
      // A block from the spare ones still has its former layout and position, so both are set anew
      // each time.
      block->Show(LayoutOf({x, y}));
      block->UpdatePosition({x, y});
      blocks[{x, y}] = {number, block};
      isAnyNew = true;
      Log::Info("#temp# ~~new block pos:", number);
    }
  }
  return isAnyNew;
}

// Land is laid out by its place within its kingdom, so equal places in two kingdoms ask for the
// same layout. Sea gets one bit for each of its four sides that touches land: with land only at
// the left and above, the bits ShoreLeft and ShoreHigh are set. Corners aren't looked at.
const LandLayout& WorldMapTerrain::LayoutOf(Vector2Int block) {
  auto isLand = [&](int dx, int dy) {
    return Kingdoms().GetServerId((block.x + dx) * kBlock, (block.y + dy) * kBlock) > 0;
  };
  if (isLand(0, 0)) {
    const Vector2Int tile = WorldServerList::ResizeToMapPos(block.x * kBlock, block.y * kBlock);
    return LandLayout::At(tile.x, tile.y);
  }
  return LandLayout::Sea(isLand(-1, 0) << LandLayout::ShoreLeft | isLand(1, 0) << LandLayout::ShoreRight |
                         isLand(0, -1) << LandLayout::ShoreLow | isLand(0, 1) << LandLayout::ShoreHigh);
}

WorldMapBlock* WorldMapTerrain::TakeBlock() {
  // New blocks are made only when none is spare, so their number grows no further than the most
  // that were laid at once.
  if (spareBlocks.empty()) return SceneObject::Create("block", object)->Add<WorldMapBlock>();
  WorldMapBlock* block = spareBlocks.back();
  spareBlocks.pop_back();
  block->SetActive(true);
  return block;
}

// ---- what is on the ground

void WorldMapTerrain::ShowPoints(int /*worldX*/, int /*worldY*/, bool reqPoint) {
  if (WorldMapCamera* camera = WorldMapCamera::Instance) {
    // The tiles come from the camera's view and not from the arguments. Pieces and points get the
    // same list, but points are left out when reqPoint is false.
    const std::vector<Vector2Int> grids = camera->View().Grids(kTallest);
    WorldMapGridPiece::instance().Show(grids);
    if (reqPoint) WorldMapPoints::instance().ShowFocus(grids);
  }
}

void WorldMapTerrain::HideGrid(int worldX, int worldY) {
  WorldMapGridPiece::instance().HideGrid(worldX, worldY);
}
void WorldMapTerrain::ShowOneGrid(int worldX, int worldY) {
  WorldMapGridPiece::instance().ShowOneGrid(worldX, worldY);
}

GridClickInfo WorldMapTerrain::GetGridInfo(int worldX, int worldY) const {
  const WorldMapGridPiece::GridInfo land = WorldMapGridPiece::GetGridInfo(worldX, worldY);
  GridClickInfo info;
  // The ground's type goes in first, so that a point on the tile can put its own over it. The
  // coordinates and the kingdom go in last and are those of the tile asked for, whatever
  // GetPointInfo wrote.
  info.type = land.type;
  WorldMapPoints::instance().GetPointInfo(worldX, worldY, info);
  info.x = worldX;
  info.y = worldY;
  info.k = land.serverId;
  return info;
}

bool WorldMapTerrain::IsCityAndHavePieceShield(int worldX, int worldY) {
  if (!Instance) return false;
  const GridClickInfo tile = Instance->GetGridInfo(worldX, worldY);
  // Any point with a message counts, not only a city. The shield ends with its second: a
  // shieldtime of 1000 still holds at 999 and no longer at 1000.
  return tile.pointMsg && TimeUtils::GetCurrentTimeSec() < tile.pointMsg->shieldtime();
}

// ---- what the server tells

void WorldMapTerrain::OnPoints(const Message& message) {
  if (auto* points = MsgDef::MSG_WORLD_LOAD_POINTS.In(message))
    WorldMapPoints::instance().LoadWorldPoints(*points);
}

void WorldMapTerrain::OnPoint(const Message& message) {
  auto* point = MsgDef::MSG_SERVER_PUSH_POINT.In(message);
  if (!point) return;
  const bool isPlace = WorldMapUtils::IsInKingdom(point->point().x(), point->point().y());
  // Only an emptied tile or another beast can take a beast away here. Every other kind of point is
  // loaded at once.
  if (isPlace && (point->pointtype() == pb::WorldPointMsg::NONE || IsBeast(point->pointtype()))) {
    // The message counts tiles within its kingdom k, while GetGridInfo wants world tiles. If that
    // kingdom lies one to the right of the player's own, point (5, 7) becomes (5 + WorldMapSize.x,
    // 7).
    const Vector2Int kingdom = Kingdoms().GetMapOffset(point->point().k());
    const int x = point->point().x() + kingdom.x * WorldMapDef::WorldMapSize.x,
              y = point->point().y() + kingdom.y * WorldMapDef::WorldMapSize.y;
    const GridClickInfo before = GetGridInfo(x, y);
    // It lives until the army that fights it has struck.
    if (before.pointMsg && IsBeast(before.pointMsg->pointtype()) &&
        WorldMapFootManager::instance().HasAttackingFootPrint(x, y)) {
      // Returns before the point is loaded, so the beast's old data stays in place. Whoever
      // handles this message gets the new point with it.
      return MsgDef::MSG_WORLD_MONSTER_NEED_REMOVE.Send(*point);
    }
  }
  WorldMapPoints::instance().LoadWorldOnePoint(*point);
}

void WorldMapTerrain::OnSearched(const Message& message) {
  auto* found = MsgDef::MSG_WORLD_MONSTER_SEARCH.In(message);
  if (!found) return;
  // What the player looked at before slides away.
  UIManager::instance().CloseUI(UIConst::worldMapInfoPanel);
  UIManager::instance().CloseUI(UIConst::worldMapArmyPanel);
  WorldMapSearch::instance().SearchTarget(*found);
}

// What another panel covers isn't what the player looks at any more.
void WorldMapTerrain::OnPanelOpened(const Message& message) {
  auto* opened = MsgDef::MSG_OPENUI.In(message);
  if (!opened) return;
  // The last six come by themselves: with a slow answer, after a new login and when an army has struck.
  for (const UIDataInfo* panel :
       {&UIConst::worldMapInfoPanel, &UIConst::worldMapBackCityPanel, &UIConst::uiLogPanel,
        &UIConst::guidePanel, &UIConst::UIRecieveWaitPanel, &UIConst::waitingPanel, &UIConst::mainPanel,
        &UIConst::worldMapMarchStatePanel, &UIConst::BattleMessagePanel, &UIConst::UIResFlyPanel}) {
    // The info panel is in the list itself, or its own opening would close it again.
    if (opened->uIName == panel->uIName) return;
  }
  UIManager::instance().CloseUI(UIConst::worldMapInfoPanel);
}

void WorldMapTerrain::OnRelogin(const Message&) {
  if (!WorldMapCamera::Instance) return;
  // The old points go through Reload first, then those in view are asked for again, even during a
  // flight.
  WorldMapPoints::instance().Reload();
  const Vector2Int focus = WorldMapCamera::Instance->GetFocusPoint();
  ShowPoints(focus.x, focus.y, true);
}

// ---- ghosts

const std::vector<WorldMapTerrain::Ghost>& WorldMapTerrain::Ghosts() {
  // The order counts: ShownGhost returns the first one shown. A new kind of ghost needs a row
  // here, or it is neither found nor hidden with the others.
  static const std::vector<Ghost> ghosts = {
      {&WorldMapTerrain::cityMoving, "WorldMovingCity"},
      {&WorldMapTerrain::fortMoving, "WorldMovingFort"},
      {&WorldMapTerrain::flagMoving, "WorldMovingFlag"},
      {&WorldMapTerrain::resourceMoving, "WorldMovingResource"},
      {&WorldMapTerrain::hospitalMoving, "WorldMovingHospital"},
      {&WorldMapTerrain::bossMoving, "WorldMovingBoss"},
      {&WorldMapTerrain::warehouseMoving, "WorldMovingWarehouse"},
  };
  return ghosts;
}

WorldGhost* WorldMapTerrain::ShownGhost() const {
  for (const Ghost& ghost : Ghosts()) {
    if (this->*ghost.field && (this->*ghost.field)->IsShow()) return this->*ghost.field;
  }
  return nullptr;
}

bool WorldMapTerrain::IsGhost(std::string_view tag) {
  return std::ranges::count(Ghosts(), tag, &Ghost::tag) > 0;
}

void WorldMapTerrain::HideGhostsBut(std::string_view tag) {
  for (const Ghost& ghost : Ghosts()) {
    // A ghost that the scene lacks is null and is skipped. A tag that no ghost has hides them all.
    if (this->*ghost.field && (this->*ghost.field)->IsShow() && ghost.tag != tag)
      (this->*ghost.field)->Hide();
  }
}

void WorldMapTerrain::ShowMovingCity(int worldX, int worldY, bool isAlliance) {
  if (!cityMoving) return;
  cityMoving->Show(worldX, worldY, 1);
  UIManager::Open(CityToMove{cityMoving, isAlliance});
}

void WorldMapTerrain::ShowMovingBoss(int worldX, int worldY, int bossType, int difficult) {
  StartRoutine(ShowBossSoon(worldX, worldY, bossType, difficult));
}

Routine WorldMapTerrain::ShowBossSoon(int worldX, int worldY, int bossType, int difficult) {
  // The arguments are taken by value, so they outlast the wait. The ghost is looked at only
  // afterwards.
  co_await Seconds(0.2f);
  if (!bossMoving) co_return;
  bossMoving->Show(worldX, worldY, bossType);
  UIManager::Open(BossToCall{bossMoving, bossType, difficult});
}

void WorldMapTerrain::ShowMovingAllianceBuild(int worldX, int worldY, int buildId) {
  struct Building {
    int id;
    WorldGhost* WorldMapTerrain::*ghost;
  };
  // Four of the ids share the resource ghost. Show and the panel therefore get the id too, and not
  // just the ghost.
  constexpr Building kBuildings[] = {
      {1220100, &WorldMapTerrain::fortMoving},      {1220200, &WorldMapTerrain::flagMoving},
      {1220300, &WorldMapTerrain::resourceMoving},  {1220400, &WorldMapTerrain::resourceMoving},
      {1220500, &WorldMapTerrain::resourceMoving},  {1220600, &WorldMapTerrain::resourceMoving},
      {1220700, &WorldMapTerrain::warehouseMoving}, {1220800, &WorldMapTerrain::hospitalMoving},
  };
  for (const Building& building : kBuildings) {
    // Null for the rows of other buildings and for a ghost that the scene lacks. An id without a
    // row shows nothing, and the camera still travels to the tile below.
    WorldGhost* ghost = building.id == buildId ? this->*building.ghost : nullptr;
    if (!ghost) continue;
    ghost->Show(worldX, worldY, buildId);
    HideMovingCity();
    UIManager::Open(FortToBuild{ghost, buildId});
  }
  Travel::ToTile(worldX, worldY);
}
