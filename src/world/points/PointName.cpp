/*
 * Finds the name that is shown for a tile. Of takes it from the owner, from a config row or from
 * the throne's tower, depending on the type, and falls back to the fixed names in kNames.
 * WithLevel adds the level to the same name. An unknown type or a missing row gives an empty text.
 */
#include "world/points/PointName.h"

#include "core/text/NameAndLevel.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "features/throne/war/ThroneTower.h"
#include "proto/WorldMsg.pb.h"

namespace {

using Point = pb::WorldPointMsg;

// For types whose name depends on nothing else. A type that Of handles before its loop would have
// no effect here.
constexpr struct {
  int pointType;
  const char* name;
} kNames[] = {
    {Point::NONE, "collect_input_value1"},
    {Point::THRONE, "worldmap_throne_label"},
    {Point::RALLY_BOSS, "worldmap_collect_camp_name"},
    {Point::ALLIANCE_TOWER, "alliance_fort_name"},
    {Point::ALLIANCE_FLAG, "alliance_btn_alliance_flag"},
    {Point::ALLIANCE_RESOURCE_FOOD, "alliance_resource_name"},
    {Point::ALLIANCE_RESOURCE_WOOD, "alliance_resource_name"},
    {Point::ALLIANCE_RESOURCE_STONE, "alliance_resource_name"},
    {Point::ALLIANCE_RESOURCE_ORE, "alliance_resource_name"},
    {Point::ALLIANCE_DEPOT, "alliance_depot_name"},
    {Point::ALLIANCE_HOSPITAL, "alliance_building_hospital"},
};

template<class Table>
std::string NameIn(int id) {
  auto* row = ConfigLoader::Row<Table>(id);
  return row ? Language::GetLang(row->Name) : "";
}

int LevelOf(const Point& point) {
  // The type isn't checked: a row for the monster's id wins, then one for the resource's id, and 0
  // means neither exists.
  if (auto* beast = ConfigLoader::Row<ConfMapMonster>(point.monsterid())) return beast->Level;
  auto* field = ConfigLoader::Row<ConfMapResource>(point.resourceid());
  return field ? field->Level : 0;
}

}  // namespace

std::string PointName::Of(const GridClickInfo& tile) {
  // A tile without a message counts as NONE, so the branches below may use pointMsg unchecked, and
  // the loop still finds a name.
  const int type = tile.pointMsg ? tile.pointMsg->pointtype() : Point::NONE;
  if (type == Point::PLAYER_CITY || type == Point::ENCAMPMENT) return tile.pointMsg->owner().name();
  if (type == Point::MONSTER) return NameIn<ConfMapMonster>(tile.pointMsg->monsterid());
  if (type == Point::RESOURCE) return NameIn<ConfMapResource>(tile.pointMsg->resourceid());
  if (type == Point::ALLIANCE_BOSS) {
    return NameIn<ConfEventBossAlliance>(tile.pointMsg->expandinfo().allianceboss().itemid());
  }
  if (type == Point::ROOKIE_BOSS) {
    return NameIn<ConfEventBossNewPlayer>(tile.pointMsg->expandinfo().rookieboss().itemid());
  }
  if (type == Point::DARKNESS) {
    auto* tower = ThroneTower::At(tile);
    return tower ? Language::GetLang(tower->name) : "";
  }
  for (auto& known : kNames) {
    if (known.pointType == type) return Language::GetLang(known.name);
  }
  return "";
}

std::string PointName::WithLevel(const GridClickInfo& tile) {
  return NameAndLevel(Of(tile), tile.pointMsg ? LevelOf(*tile.pointMsg) : 0);
}
