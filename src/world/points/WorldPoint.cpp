#include "world/points/WorldPoint.h"

#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Looks.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/WorldTables.h"
#include "engine/models/Models.h"
#include "proto/WorldMsg.pb.h"

REGISTER_COMPONENT(WorldPointBase)

namespace {

using Point = pb::WorldPointMsg;

struct Look {
  std::string model;
  float size = 0;  // in tiles; 0: as the point's
  float degrees = 0;
};

// Castles grow with their level.
Look CityLook(const Point& point) {
  auto* skin = ConfigLoader::Get<ConfCastleSkin>().dict.TryGetValue(Looks::GetCastleSkinId(point.level()));
  return {skin ? std::string(skin->Texture) : "castle_1", 2.5f};
}

template<class Table>
std::string ModelOf(int id) {
  auto* row = ConfigLoader::Get<Table>().dict.TryGetValue(id);
  return row ? std::string(row->Model) : "";
}

// A figure looks to one side or the other, and keeps to it while it stands there.
float Facing(const Point& point) {
  return (point.point().x() * 7 + point.point().y() * 3) % 2 ? 180 : 90;
}

Look MonsterLook(const Point& point) {
  return {ModelOf<ConfMapMonster>(point.monsterid()), 1, Facing(point)};
}
Look VisitorLook(const Point& point) {
  return {ModelOf<ConfMapNpc>(point.monsterid()), 1, Facing(point)};
}

Look FieldLook(const Point& point) {
  constexpr const char* kModels[] = {"farm_1", "sawmill_1", "quarry_1", "mine_1"};
  constexpr int kFood = 1000001;
  auto* row = ConfigLoader::Get<ConfMapResource>().dict.TryGetValue(point.resourceid());
  const int kind = row ? row->Resource - kFood : 0;
  return {kModels[kind >= 0 && kind < 4 ? kind : 0], 1.7f};
}

template<const char* model>
Look Always(const Point&) {
  return {model};
}
constexpr char kCamp[] = "tent_1", kBandits[] = "outlaw_camp", kFort[] = "alliance_1", kFlag[] = "flag_1",
               kFarm[] = "farm_5", kSawmill[] = "sawmill_5", kQuarry[] = "quarry_5", kMine[] = "mine_5",
               kDepot[] = "depot_3", kHospital[] = "hospital_3", kThrone[] = "castle_10",
               kTower[] = "tower_5";

struct Kind {
  Point::WorldPointType type;
  Look (*look)(const Point&);
};
constexpr Kind kKinds[] = {
    {Point::PLAYER_CITY, CityLook},
    {Point::MONSTER, MonsterLook},
    {Point::ENCAMPMENT, Always<kCamp>},
    {Point::RESOURCE, FieldLook},
    {Point::NPC_VISIT, VisitorLook},
    {Point::DARKNESS, Always<kTower>},
    {Point::THRONE, Always<kThrone>},
    {Point::RALLY_BOSS, Always<kBandits>},
    {Point::ALLIANCE_TOWER, Always<kFort>},
    {Point::ALLIANCE_FLAG, Always<kFlag>},
    {Point::ALLIANCE_RESOURCE_FOOD, Always<kFarm>},
    {Point::ALLIANCE_RESOURCE_WOOD, Always<kSawmill>},
    {Point::ALLIANCE_RESOURCE_STONE, Always<kQuarry>},
    {Point::ALLIANCE_RESOURCE_ORE, Always<kMine>},
    {Point::ALLIANCE_DEPOT, Always<kDepot>},
    {Point::ALLIANCE_HOSPITAL, Always<kHospital>},
};

const Kind* KindOf(int type) {
  for (const Kind& kind : kKinds) {
    if (kind.type == type) return &kind;
  }
  return nullptr;
}

}  // namespace

bool IsShownOnMap(int pointType) {
  return KindOf(pointType) != nullptr;
}

int WorldPointBase::MonsterId() const {
  return pointMsg ? pointMsg->monsterid() : 0;
}

void WorldPointBase::Show() {
  const Kind* kind = pointMsg ? KindOf(pointMsg->pointtype()) : nullptr;
  if (!kind) return;
  const Look look = kind->look(*pointMsg);
  if (look.model.empty()) return Get<MapSprite>()->SetPicture(nullptr);
  const Mesh::Box& bounds = Models::Solid(look.model)->Bounds();
  const float wanted = look.size > 0 ? look.size : static_cast<float>(pointMsg->width());
  const float scale = wanted / (2 * std::max({bounds.half.x, bounds.half.z, 0.01f}));
  Get<MapSprite>()->SetPicture(MapPicture::Of(look.model, scale, look.degrees));
  ShowShield();
}

void WorldPointBase::ShowShield() {
  const int now = TimeUtils::GetCurrentTimeSec();
  const bool isCity = pointMsg->pointtype() == Point::PLAYER_CITY;
  const bool isShielded = isCity && now < pointMsg->shieldtime(),
             burns = isCity && now < pointMsg->firetime();
  if (isShielded && !shield) {
    shield = SceneObject::Create("shield", object)->Add<SpriteRenderer>();
    shield->SetSprite("glow");
    shield->color = Color{0.45f, 0.78f, 1, 0.75f};
    shield->size = {3.4f, 3};
    shield->offset = {0, 0.7f};
    shield->facesCamera = true;
    shield->SetSortingOrder(1);
  }
  if (burns && !fire) {
    fire = SceneObject::Create("fire", object)->Add<Particles>();
    fire->SetEffect("fire");
  }
  if (shield) shield->SetActive(isShielded);
  if (fire) fire->SetActive(burns);
}

void WorldPointBase::OnFrame() {
  const int now = TimeUtils::GetCurrentTimeSec();
  if (shield && shield->object->IsActiveSelf() && pointMsg->shieldtime() < now) shield->SetActive(false);
  if (fire && fire->object->IsActiveSelf() && pointMsg->firetime() < now) fire->SetActive(false);
}
