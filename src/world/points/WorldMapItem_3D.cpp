#include "core/MsgDef.h"
#include "core/flow/Login.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "proto/LoginMsg.pb.h"
#include "proto/WorldMsg.pb.h"
#include "world/points/WorldPoint.h"

REGISTER_COMPONENT(WorldMapItem_3D)

namespace {

using Point = pb::WorldPointMsg;

constexpr Color kOwn = Color::Rgb(0xFFEB04), kFriend = Color::Rgb(0x7DE05A), kFree = Color::Rgb(0xFFFFFF),
                kFoe = Color::Rgb(0xFF7A66);

struct BuildingName {
  Point::WorldPointType type;
  const char* key;
};
constexpr BuildingName kBuildings[] = {
    {Point::ALLIANCE_TOWER, "alliance_fort_name"},
    {Point::ALLIANCE_FLAG, "alliance_btn_alliance_flag"},
    {Point::ALLIANCE_RESOURCE_FOOD, "alliance_building_farm"},
    {Point::ALLIANCE_RESOURCE_WOOD, "alliance_building_wood"},
    {Point::ALLIANCE_RESOURCE_STONE, "alliance_building_stone"},
    {Point::ALLIANCE_RESOURCE_ORE, "alliance_building_iron"},
    {Point::ALLIANCE_DEPOT, "alliance_depot_name"},
    {Point::ALLIANCE_HOSPITAL, "alliance_building_hospital"},
};

bool IsMine(const Point& point) {
  return point.has_owner() && point.owner().uid() == Login::instance().loginMsg().gameuid();
}

template<class Table>
int LevelOf(int id) {
  auto* row = ConfigLoader::Get<Table>().dict.TryGetValue(id);
  return row ? row->Level : 0;
}

}  // namespace

void WorldMapItem_3D::OnCreate() {
  Listen(MsgDef::MSG_LANGUAGE_CHANGE, &WorldMapItem_3D::OnUpdateLanguage);
}

void WorldMapItem_3D::OnUpdateLanguage(const Message&) {
  if (point && point->has_owner()) ShowOwner();
}

void WorldMapItem_3D::Init(SceneObject* target, const Value& data) {
  ClearAll();
  if (auto* info = data.As<PointInfo>()) {
    point = info->pointMsg;
    ShowPoint();
  }
  BaseItem_3D::Init(target, data);
}

void WorldMapItem_3D::ClearAll() {
  for (SceneObject* group : {level_name_fixed, levelCenter, onlyName, keyLabel->object})
    group->SetActive(false);
}

void WorldMapItem_3D::ShowPoint() {
  switch (point->pointtype()) {
    case Point::PLAYER_CITY:
    case Point::ENCAMPMENT:
      return ShowOwner();
    case Point::MONSTER:
      return ShowLevel(LevelOf<ConfMapMonster>(point->monsterid()), -30);
    case Point::RESOURCE:
      return ShowLevel(LevelOf<ConfMapResource>(point->resourceid()), -38);
    case Point::RALLY_BOSS:
      return ShowLevel(LevelOf<ConfMapBanditGroup>(point->monsterid()), -60);
    case Point::NPC_VISIT:
      if (auto* npc = ConfigLoader::Get<ConfMapNpc>().dict.TryGetValue(point->monsterid())) {
        keyLabel->SetActive(true);
        keyLabel->SetText(Language::GetLang(npc->Name));
      }
      return;
    case Point::THRONE:
      return ShowBuilding("worldmap_throne_label");
    case Point::DARKNESS:
      return ShowBuilding(Concat(2440000 + point->abuildid()));
    default:
      break;
  }
  for (auto [type, key] : kBuildings) {
    if (type == point->pointtype()) ShowBuilding(key);
  }
}

// Names are shown as their owners wrote them.
void WorldMapItem_3D::ShowOwner() {
  const pb::SimpleUserProfileResp& owner = point->owner();
  const bool hasAlliance = owner.aid() > 0 && !owner.tag().empty();
  SetPlayerName(IsMine(*point) && point->pointtype() == Point::PLAYER_CITY
                    ? Language::GetLang("worldmap_mycity_name")
                : hasAlliance ? Concat('[', owner.tag(), ']', owner.name())
                              : owner.name());
  const int64_t mine = PlayerInfo::hooks.allianceId();
  fixedNameLabel->SetColor(IsMine(*point)                    ? kOwn
                           : mine > 0 && owner.aid() == mine ? kFriend
                           : owner.aid() < 1                 ? kFree
                                                             : kFoe);
}

void WorldMapItem_3D::SetPlayerName(const std::string& text) {
  level_name_fixed->SetActive(true);
  fixedNameLabel->SetText(text);
  fixedLevelNameLabel->SetText(Concat(point->level()));
}

void WorldMapItem_3D::ShowLevel(int level, float y) {
  if (level < 1) return;
  levelCenter->SetActive(true);
  levelCenter->SetLocalPosition({0, y, 0});
  centerLevelLabel->SetText(Concat(level));
}

void WorldMapItem_3D::ShowBuilding(std::string_view key) {
  onlyName->SetActive(true);
  const std::string name = Language::GetLang(key);
  onlyNameLabel->SetText(point->atag().empty() ? name : Concat('[', point->atag(), "] ", name));
}
