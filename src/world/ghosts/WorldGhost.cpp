/*
 * Moves a preview over the map and marks which of its tiles are blocked. Each kind's Show first
 * calls Become, which builds the parts and sets the side, and ends in WorldGhost::Show, which
 * places it through the virtual UpdatePosition. That asks the virtual IsBlocked about each tile,
 * so a kind adds rules by overriding it, and leaves the chosen tile in `curX` and `curY` and the
 * verdict in `occupy`.
 */
#include "world/ghosts/WorldGhost.h"

#include <algorithm>

#include "city/CityManager.h"
#include "data/ConfigLoader.h"
#include "data/tables/AllianceTables.h"
#include "engine/input/Physics.h"
#include "engine/models/Models.h"
#include "player/PlayerInfo.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/WorldMapTerrain.h"
#include "world/ghosts/WorldMapAllianceMovingLines.h"
#include "world/marches/WorldMapMarch.h"
#include "world/points/WorldPoint.h"
#include "world/territory/WorldMapAllianceTerritory.h"

REGISTER_COMPONENT(WorldGhost)
REGISTER_COMPONENT(WorldCityMoving)
REGISTER_COMPONENT(WorldBossMoving)
REGISTER_COMPONENT(WorldBuildingMoving)

namespace {

constexpr int kOrder = 6;  // above all that stands on the map
constexpr float kAboveGround = 0.01f;
constexpr float kCells = 1.36f;  // times as large as the tiles, or the building would hide them
constexpr Color kBlocked = Color::Rgb(0xFF9A90);

// A city covers two by two tiles from its first one: at 10, 20 it takes x 10 to 11 and y 20 to 21.
bool IsOwnCity(const GridClickInfo& tile) {
  const Vector2Int own = PlayerInfo::City();
  return tile.x >= own.x && tile.x <= own.x + 1 && tile.y >= own.y && tile.y <= own.y + 1;
}

}  // namespace

// ---- any of them

void WorldGhost::Become(int wantedSide, const pb::WorldPointMsg& look) {
  side = wantedSide;
  const float middle = static_cast<float>(side) / 2;
  // The parts are made once; a later call only fits them to the new side and look.
  if (!cityGrid) {
    cityGrid = SceneObject::Create("cells", object)->Add<WorldCityGrid>();
    picture = SceneObject::Create("picture", object)->Add<WorldPointBase>();
    picture->Get<MapSprite>()->SetSortingOrder(kOrder);
    touch = SceneObject::Create("touch", object);
    touch->SetLayer(LayerWorldPoint);
    body = SceneObject::Create("body", object);
    body->SetLayer(LayerWorldItem);
    for (SceneObject* place : {touch, body}) {
      place->tag = object->tag;
      place->Add<SolidCollider>();
    }
  }
  cityGrid->SetSide(side);
  cityGrid->object->SetLocalScale({kCells, 1, kCells});
  // Scaling works from the corner, so the grid is moved back by half of what it gained. At side 2
  // it is 2.72 wide and starts at -0.36, which keeps its middle at 1.
  cityGrid->object->SetLocalPosition({middle * (1 - kCells), 0, middle * (1 - kCells)});
  for (SceneObject* place : {touch, body}) AddCollider(place);
  picture->object->SetLocalPosition({middle, 0, middle});
  picture->SetData(std::make_shared<pb::WorldPointMsg>(look));
  picture->Show();
}

// Wider than its tiles, so that a finger finds it.
void WorldGhost::AddCollider(SceneObject* place) {
  constexpr float kRoom = 0.8f, kHeight = 1;
  const auto width = static_cast<float>(side);
  auto* box = place->Get<SolidCollider>();
  box->center = {width / 2, kHeight / 2, width / 2};
  // At side 2 the box is 2.8 wide around 1, so it reaches 0.4 beyond the tiles on each side.
  box->size = {width + kRoom, kHeight, width + kRoom};
}

// What stands around may have changed since it was there last.
void WorldGhost::Show(int worldX, int worldY, int) {
  SetActive(true);
  // Forgetting the old tile gets UpdatePosition past its early return when the ghost opens where
  // it stood before.
  curX = curY = -1;
  UpdatePosition(static_cast<float>(worldX), static_cast<float>(worldY));
}

GridClickInfo WorldGhost::TileAt(int x, int y) {
  return WorldMapTerrain::Instance ? WorldMapTerrain::Instance->GetGridInfo(x, y) : GridClickInfo{};
}

bool WorldGhost::IsBlocked(const GridClickInfo& tile) const {
  return tile.pointMsg || tile.type == ToolWorld::LAKE || tile.type == ToolWorld::MOUNTAIN;
}

bool WorldGhost::IsTaken() const {
  bool isTaken = false;
  ForEachCell([&](int, int x, int y) {
    const GridClickInfo tile = TileAt(x, y);
    // Names the base version on purpose: the overrides also refuse black land or foreign
    // territory, which would be reported as taken here.
    isTaken |= WorldGhost::IsBlocked(tile) || IsOwnCity(tile);
  });
  return isTaken;
}

bool WorldGhost::IsOnBlackLand() const {
  bool isBlack = false;
  ForEachCell([&](int, int x, int y) { isBlack |= WorldMapMarch::IsBlackPoint(x, y); });
  return isBlack;
}

void WorldGhost::UpdatePosition(float x, float y) {
  const Vector2Int tile = WorldMapUtils::PositionToPoint({x, 0, y});
  // A drag within one tile changes nothing, so the tiles are asked about only when the ghost
  // enters another.
  if (tile == Vector2Int{curX, curY}) return;
  curX = tile.x;
  curY = tile.y;
  object->SetLocalPosition({static_cast<float>(curX), kAboveGround, static_cast<float>(curY)});
  // ForEachCell counts from `curX` and `curY`, so both are set by now. One blocked tile is enough
  // to block the whole ghost.
  occupy = false;
  ForEachCell([this](int cell, int cellX, int cellY) {
    const bool isBlocked = IsBlocked(TileAt(cellX, cellY));
    cityGrid->Set(cell, isBlocked);
    occupy |= isBlocked;
  });
  picture->Get<MapSprite>()->color = occupy ? kBlocked : Color();
}

// ---- the city

void WorldCityMoving::Show(int worldX, int worldY, int isMove) {
  pb::WorldPointMsg city;
  city.set_pointtype(pb::WorldPointMsg::PLAYER_CITY);
  city.set_level(CityManager::instance().GetBuildingLevel(BuildingType::CASTLE));
  city.set_width(2);
  city.set_height(2);
  // Has to come before WorldGhost::Show, which already paints the grid and the picture that this
  // creates.
  Become(2, city);
  // Without `touch` a drag finds nothing to take hold of, so the city stays where it was shown.
  touch->SetActive(isMove != 0);
  WorldGhost::Show(worldX, worldY, isMove);
}

void WorldCityMoving::Hide() {
  UIManager& panels = UIManager::instance();
  if (panels.Opening(UIConst::moveCityPanel)) panels.CloseUI(UIConst::moveCityPanel);
  WorldGhost::Hide();
}

bool WorldCityMoving::IsBlocked(const GridClickInfo& tile) const {
  return WorldGhost::IsBlocked(tile) || WorldMapMarch::IsBlackPoint(tile.x, tile.y);
}

// Repaints the grid under the stricter rule and returns the verdict, but leaves `occupy` alone.
// The next tile that UpdatePosition enters is painted by IsBlocked only, so this has to be called
// again after a move.
bool WorldCityMoving::IsOccupiedByMove() {
  // Flags reach as far both ways, the wider forts one tile farther up.
  auto reaches = [](const pb::AllianceBuildingPointResp& from, int x, int y) {
    // A flag is told by its range alone. A fort at x 10 with range 5 gets low 4 and covers x 6 to
    // 15.
    const int low = from.range() == WorldMapDef::WorldAllianceFlagRange ? from.range() : from.range() - 1;
    return x >= from.x() - low && x <= from.x() + from.range() && y >= from.y() - low &&
           y <= from.y() + from.range();
  };
  const auto& ranges = WorldMap::instance().allianceBuildingPoints;
  bool isAnyBlocked = false;
  ForEachCell([&](int cell, int x, int y) {
    // One building in reach is enough, but it may be a different one for each tile. With no
    // buildings at all, every tile is blocked.
    const bool isInside = std::ranges::any_of(ranges, [&](auto& from) { return reaches(from, x, y); });
    const bool isBlocked = !isInside || IsBlocked(TileAt(x, y));
    cityGrid->Set(cell, isBlocked);
    isAnyBlocked |= isBlocked;
  });
  return isAnyBlocked;
}

// ---- bosses

void WorldBossMoving::Show(int worldX, int worldY, int bossType) {
  Become(2, {});
  constexpr const char* kModels[] = {"boss_03", "boss_01",
                                     "boss_02"};  // the newcomer's, the own, the alliance's
  if (bossType >= 0 && bossType < 3) {
    constexpr float kWidth = 2.2f;
    const char* model = kModels[bossType];
    const Vector3 half = Models::Solid(model)->Bounds().half;
    if (!boss) boss = SceneObject::Create("boss", object);
    // The middle of the two by two tiles.
    boss->SetLocalPosition({1, 0, 1});
    auto* sprite = boss->GetOrAdd<MapSprite>();
    sprite->SetSortingOrder(kOrder);
    // Scales the model so that its wider side measures 2.2 tiles: a half width of 0.55 gives a
    // factor of 2. The floor of 0.01 keeps a flat or empty model from dividing by zero.
    sprite->SetPicture(MapPicture::Of(model, kWidth / (2 * std::max({half.x, half.z, 0.01f})), 90));
  }
  WorldGhost::Show(worldX, worldY, bossType);
}

void WorldBossMoving::Hide() {
  UIManager& panels = UIManager::instance();
  if (panels.Opening(UIConst::moveBossPanel)) panels.CloseUI(UIConst::moveBossPanel);
  WorldGhost::Hide();
}

// ---- buildings of the alliance

bool WorldBuildingMoving::IsFort() const {
  return buildId == AllianceBuildId::ALLIANCE_FORT;
}
bool WorldBuildingMoving::IsFlag() const {
  return buildId == AllianceBuildId::ALLIANCE_FLAG;
}

void WorldBuildingMoving::Show(int worldX, int worldY, int building) {
  // Set first, because IsFlag, IsFort and IsBlocked all go by it.
  buildId = building;
  const int width = IsFlag() ? WorldMapDef::WorldAllianceFlagSize : WorldMapDef::WorldAllianceFortSize;
  pb::WorldPointMsg look;
  if (auto* row = ConfigLoader::Row<ConfAllianceBuilding>(buildId)) {
    look.set_pointtype(static_cast<pb::WorldPointMsg::WorldPointType>(row->PointType));
  }
  look.set_width(width);
  look.set_height(width);
  Become(width, look);
  SetActive(true);
  if (WorldMapCamera::Instance) WorldMapCamera::Instance->LocateMyCity();
  if (IsFort() || IsFlag()) {
    // Made before WorldGhost::Show, whose call of UpdatePosition then puts the border in its place
    // too.
    if (!movingLines) movingLines = SceneObject::Create("border", object)->Add<WorldMapAllianceMovingLines>();
    const int reach = IsFlag() ? WorldMapDef::WorldAllianceFlagRange : WorldMapDef::WorldAllianceFortRange;
    movingLines->SetLineData(reach, width);
  }
  WorldGhost::Show(worldX, worldY, building);
}

void WorldBuildingMoving::UpdatePosition(float x, float y) {
  // Goes first, since it renews `curX`, `curY` and `occupy`, which the border takes over below.
  // When it returns early within a tile, a fort's border still moves on.
  WorldGhost::UpdatePosition(x, y);
  if (!movingLines) return;
  // A fort's border follows the finger, a flag's goes from tile to tile.
  const Vector2 place =
      IsFort() ? Vector2(x, y) : Vector2(static_cast<float>(curX), static_cast<float>(curY));
  movingLines->UpdatePosition({place.x, 0, place.y}, occupy);
}

bool WorldBuildingMoving::IsBlocked(const GridClickInfo& tile) const {
  return WorldGhost::IsBlocked(tile) || IsOwnCity(tile) ||
         !WorldMapAllianceTerritory::instance().IsPosConstructValid(tile.x, tile.y, buildId);
}
