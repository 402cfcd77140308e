// Every kind of point that is drawn on the world map: its class, what floats over it and how it looks.
#include "data/ConfigLoader.h"
#include "data/Looks.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "engine/models/Models.h"
#include "proto/WorldMsg.pb.h"
#include "world/points/WorldPointBuilding.h"
#include "world/points/WorldPointNpc.h"
#include "world/points/WorldPointPlaces.h"

namespace {

using Point = pb::WorldPointMsg;
using Look = WorldPointLook;

// Models of figures are made as many times as large.
constexpr float kMonster = 0.0125f, kVisitor = 0.16f, kBoss = 0.02f;

// A missing row gives an empty name, for which WorldPointLook::Picture returns no picture.
template<class Table>
std::string ModelOf(int id) {
  auto* row = ConfigLoader::Row<Table>(id);
  return row ? std::string(row->Model) : "";
}

// The minus makes it a scale instead of a width in tiles: the monster is drawn at 0.0125 of its
// model's size, whatever the point's width.
Look MonsterLook(const Point& point) {
  return {ModelOf<ConfMapMonster>(point.monsterid()), -kMonster};
}
// The record's monsterid is looked up in ConfMapNpc here, not in ConfMapMonster.
Look VisitorLook(const Point& point) {
  return {ModelOf<ConfMapNpc>(point.monsterid()), -kVisitor};
}
// The boss is named in the record's expandinfo; its monsterid isn't used.
Look AllianceBossLook(const Point& point) {
  return {WorldPointNpc::GetModelNameByBossId(point.expandinfo().allianceboss().bossid()), -kBoss};
}
// Takes the first row of the table whatever the record holds, and no model if the table is empty.
Look RookieBossLook(const Point&) {
  const auto& rows = ConfigLoader::Get<ConfEventBossNewPlayer>().dict;
  return {rows.empty() ? "" : std::string(rows.begin()->Model), -kBoss};
}

Look FieldLook(const Point& point) {
  constexpr const char* kModels[] = {"farm_1", "sawmill_1", "quarry_1", "mine_1"};
  constexpr int kFood = 1000001;
  auto* row = ConfigLoader::Row<ConfMapResource>(point.resourceid());
  // The resource's distance from 1000001 is the index: 1000003 gives 2, the quarry. A missing row
  // or a resource outside the four falls back to the farm.
  const int kind = row ? row->Resource - kFood : 0;
  return {kModels[kind >= 0 && kind < 4 ? kind : 0], 1.8f};
}

Look AllianceFieldLook(const Point& point) {
  constexpr const char* kModels[] = {"farm_5", "sawmill_5", "quarry_5", "mine_5"};
  // Counts from ALLIANCE_RESOURCE_FOOD, so a type 2 above it picks quarry_5, and the clamp keeps
  // the index within the list. The types must keep following one another in this order. No size is
  // given, so the field is as wide as its record says.
  return {kModels[std::clamp(point.pointtype() - Point::ALLIANCE_RESOURCE_FOOD, 0, 3)]};
}

// The table holds plain function pointers, which can't carry a model's name along. As a template
// argument the name yields a function of its own for each model.
template<const char* model>
Look Always(const Point&) {
  return {model};
}
// Named arrays because a string literal can't be a template argument.
constexpr char kBandits[] = "outlaw_camp", kFort[] = "fort_3", kFlag[] = "flag_1", kDepot[] = "depot_3",
               kHospital[] = "hospital_3", kThrone[] = "throne_1";

// A fixed 1.8 tiles, independent of the width in the record.
Look CampLook(const Point&) {
  return {"tent_1", 1.8f};
}

// It towers above all that surrounds it.
Look ThroneLook(const Point&) {
  return {kThrone, 5.2f};
}

// Slender, so that the throne can be seen behind them.
Look TowerLook(const Point&) {
  return {"tower_5", 1.5f};
}

// Gives each class a function of the same signature, which the table can store as a pointer.
template<class T>
WorldPointBase* Make(SceneObject* object) {
  return object->Add<T>();
}

// A layout is chosen by what it has to tell: the throne and its towers share kWar, the two bosses
// kBossBar.
constexpr char kNames[] = "WorldMapItem_3D", kLevel[] = "WorldMapItem_3D_1",
               kBossBar[] = "WorldMapItem_3D_boss", kBuilding[] = "WorldMapBuildingItem",
               kWar[] = "WorldMapThroneItem";

// One row for each type, since Of takes the first that matches. Rows made with WorldPointNpc need
// a look with a negative size, because its Show hands the negated value to the figure as a scale.
// A new type stays invisible until it has a row here.
constexpr WorldPointKind kKinds[] = {
    {Point::PLAYER_CITY, Make<WorldPointBuilding>, kNames, WorldPointBuilding::Look},
    {Point::MONSTER, Make<WorldPointNpc>, kLevel, MonsterLook},
    {Point::ENCAMPMENT, Make<WorldPointBase>, kNames, CampLook},
    {Point::RESOURCE, Make<WorldPointResource>, kLevel, FieldLook},
    {Point::NPC_VISIT, Make<WorldPointBase>, kBuilding, VisitorLook},
    {Point::DARKNESS, Make<WorldPointTower>, kWar, TowerLook},
    {Point::THRONE, Make<WorldPointThrone>, kWar, ThroneLook},
    {Point::RALLY_BOSS, Make<WorldPointBase>, kLevel, Always<kBandits>},
    {Point::ALLIANCE_TOWER, Make<WorldPointFort>, kBuilding, Always<kFort>},
    {Point::ALLIANCE_FLAG, Make<WorldAllianceBuilding>, kBuilding, Always<kFlag>},
    {Point::ALLIANCE_RESOURCE_FOOD, Make<WorldAllianceBuilding>, kBuilding, AllianceFieldLook},
    {Point::ALLIANCE_RESOURCE_WOOD, Make<WorldAllianceBuilding>, kBuilding, AllianceFieldLook},
    {Point::ALLIANCE_RESOURCE_STONE, Make<WorldAllianceBuilding>, kBuilding, AllianceFieldLook},
    {Point::ALLIANCE_RESOURCE_ORE, Make<WorldAllianceBuilding>, kBuilding, AllianceFieldLook},
    {Point::ALLIANCE_DEPOT, Make<WorldAllianceBuilding>, kBuilding, Always<kDepot>},
    {Point::ALLIANCE_HOSPITAL, Make<WorldAllianceBuilding>, kBuilding, Always<kHospital>},
    {Point::ALLIANCE_BOSS, Make<WorldPointNpc>, kBossBar, AllianceBossLook},
    {Point::ROOKIE_BOSS, Make<WorldPointNpc>, kBossBar, RookieBossLook},
};

}  // namespace

// The result points into the constant table, so it stays valid and nobody has to free it. Callers
// must expect null.
const WorldPointKind* WorldPointKind::Of(int type) {
  for (const WorldPointKind& kind : kKinds) {
    if (kind.type == type) return &kind;
  }
  return nullptr;
}
