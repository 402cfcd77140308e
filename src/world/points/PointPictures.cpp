/*
 * Asks for the pictures of the map's points ahead of their use, by making up a message for each
 * kind with just a few fields set. Places go through the Picture function of their look; figures
 * are asked for at each angle they may take. The results aren't kept here.
 */
#include "world/points/PointPictures.h"

#include "data/ConfigLoader.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/WorldTables.h"
#include "proto/WorldMsg.pb.h"
#include "world/points/WorldPoint.h"

namespace {

using Point = pb::WorldPointMsg;

WorldPointLook LookOf(const Point& point) {
  return WorldPointKind::Of(point.pointtype())->look(point);
}

Point PointOf(Point::WorldPointType type) {
  Point point;
  point.set_pointtype(type);
  return point;
}

void DrawPlace(const Point& point) {
  LookOf(point).Picture(point);
}

// As it looks around, from either side to which it may stand (WorldPointNpc).
void DrawFigure(const Point& point) {
  const WorldPointLook look = LookOf(point);
  // Ten angles: 330, 345, 0, 15, 30 and 60 to 120. The step of 15 equals kTurnStep in MapFigure,
  // which rounds its turns to it.
  for (int side : {0, 90}) {
    for (int turn = -30; turn <= 30; turn += 15)
      MapPicture::Of(look.model, -look.size, static_cast<float>((side + turn + 360) % 360));
  }
}

}  // namespace

void PointPictures::Draw() {
  constexpr int kHighestCastle = 30;
  Point city = PointOf(Point::PLAYER_CITY);
  for (int level = 1; level <= kHighestCastle; ++level) {
    city.set_level(level);
    DrawPlace(city);
  }
  // The city keeps level 30 from the loop above.
  for (const auto& row : ConfigLoader::Get<ConfPlayerSkin>().dict) {
    auto& skin = *city.mutable_expandinfo()->add_userskinequiplist();
    skin.set_skinid(row.Id);
    // A negative end time means that the skin doesn't run out, as PointSkins::Worn reads it.
    skin.set_end_time(-1);
    DrawPlace(city);
    // Otherwise the skins would pile up, and Worn takes the first that fits.
    city.clear_expandinfo();
  }
  Point field = PointOf(Point::RESOURCE);
  for (const auto& row : ConfigLoader::Get<ConfMapResource>().dict) {
    field.set_resourceid(row.Id);
    DrawPlace(field);
  }
  for (const char* flag : {"gatherflag_1", "gatherflag_2", "gatherflag_3"}) MapPicture::Of(flag);
  // The second number is the width of the point.
  constexpr std::pair<Point::WorldPointType, int> kPlaces[] = {
      {Point::ENCAMPMENT, 1},
      {Point::RALLY_BOSS, 2},
      {Point::ALLIANCE_FLAG, 1},
      {Point::ALLIANCE_TOWER, 2},
      {Point::ALLIANCE_RESOURCE_FOOD, 2},
      {Point::ALLIANCE_RESOURCE_WOOD, 2},
      {Point::ALLIANCE_RESOURCE_STONE, 2},
      {Point::ALLIANCE_RESOURCE_ORE, 2},
      {Point::ALLIANCE_DEPOT, 2},
      {Point::ALLIANCE_HOSPITAL, 2},
  };
  for (auto [type, width] : kPlaces) {
    Point place = PointOf(type);
    place.set_width(width);
    DrawPlace(place);
  }
  DrawFigure(PointOf(Point::ROOKIE_BOSS));
  Point monster = PointOf(Point::MONSTER), visitor = PointOf(Point::NPC_VISIT);
  for (const auto& row : ConfigLoader::Get<ConfMapMonster>().dict) {
    monster.set_monsterid(row.Id);
    DrawFigure(monster);
  }
  for (const auto& row : ConfigLoader::Get<ConfMapNpc>().dict) {
    // Visitors carry their ConfMapNpc id in monsterid, where WorldMapBuildingItem::ShowVisitor
    // also looks for it.
    visitor.set_monsterid(row.Id);
    DrawPlace(visitor);
  }
}
