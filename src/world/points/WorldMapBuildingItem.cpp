/*
 * Writes the labels below alliance buildings and visitors on the world map. ShowPoint hides all
 * groups, then switches on those that suit the type of the point and sets their colours. SecUpdate
 * repeats just the part that changes with marches and time: the line of state, the super
 * encampment and the size of the box.
 */
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/AllianceTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "features/alliance/AllianceFlag.h"
#include "proto/WorldMsg.pb.h"
#include "world/marches/WorldMapMarch.h"
#include "world/points/WorldMapOverlay.h"
#include "world/points/WorldPoint.h"

REGISTER_COMPONENT(WorldMapBuildingItem)

namespace {

using Point = pb::WorldPointMsg;

constexpr Color kOwn = Color::Rgb(0xFFEB04), kFoe = Color::Rgb(0xFF0000);

struct BuildingName {
  Point::WorldPointType type;
  const char* key;
};
// A type that isn't listed here gets no label from ShowPoint. Unlike in PointName, each kind of
// resource has its own name.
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

}  // namespace

// Counts on the four resource types standing together in the enum, from FOOD to ORE, with nothing
// else between.
bool WorldMapBuildingItem::IsField() const {
  return point->pointtype() >= Point::ALLIANCE_RESOURCE_FOOD &&
         point->pointtype() <= Point::ALLIANCE_RESOURCE_ORE;
}

void WorldMapBuildingItem::ShowPoint() {
  // What follows mostly switches groups on, so what an earlier point has left must go first.
  for (SceneObject* group :
       {onlyName->object, visitorLabel->object, resource_go, superEncamp, allianceFlag->object})
    group->SetActive(false);
  // A width of 0 is taken as one tile.
  lines->SetLocalPosition({0, BelowFoot(static_cast<float>(std::max(point->width(), 1))) + 15, 0});
  if (point->pointtype() == Point::NPC_VISIT) return ShowVisitor();
  const Color color = IsOfMyAlliance() ? kOwn : kFoe;
  for (auto [type, key] : kBuildings) {
    if (type != point->pointtype()) continue;
    onlyName->SetActive(true);
    onlyNameLabel->SetText(Concat('[', point->atag(), "] ", Language::GetLang(key)));
    onlyNameLabel->SetColor(color);
    keyLabel->SetColor(color);
    if (type == Point::ALLIANCE_FLAG && !point->expandinfo().allianceflag().empty()) {
      allianceFlag->SetActive(true);
      allianceFlag->SetData(point->expandinfo().allianceflag());
    }
    if (IsField()) ResourceLoad();
    UpdateKeyLabelByAlliance();
  }
}

void WorldMapBuildingItem::ShowVisitor() {
  // The visitor's id comes in monsterid; without a row for it the label stays hidden.
  auto* npc = ConfigLoader::Row<ConfMapNpc>(point->monsterid());
  visitorLabel->SetActive(npc != nullptr);
  visitorLabel->object->SetLocalPosition({0, BelowFoot(1), 0});
  if (npc) visitorLabel->SetText(Language::GetLang(npc->Name));
}

// ---- what happens in an alliance's building

void WorldMapBuildingItem::UpdateKeyLabelByAlliance() {
  auto march = MarchOn(*point);
  const bool isBuilt = point->level() == 1, isDepot = point->pointtype() == Point::ALLIANCE_DEPOT;
  // A finished field or hospital without a march has nothing to tell, so its second line is left
  // out.
  const bool isQuiet = !march && isBuilt && (IsField() || point->pointtype() == Point::ALLIANCE_HOSPITAL);
  const std::string_view empty =
      isBuilt && isDepot ? "alliance_warehouse_4" : "alliance_build_state_no_garrisoned";
  keyLabel->SetActive(!isQuiet);
  keyLabel->SetText(Language::GetLang(march ? StateOf(*march) : empty));
  UpdateSuperEncamp(march != nullptr);
  constexpr int kOneLine = 30, kTwoLines = 52, kRoom = 24;
  // Measured after the text is set, as the width depends on it. A name of 120 and a state of 90
  // give 144 by 52; a quiet building with that name gets 144 by 30.
  onlyName->SetSize(std::max(onlyNameLabel->Width(), isQuiet ? 0 : keyLabel->Width()) + kRoom,
                    isQuiet ? kOneLine : kTwoLines);
}

std::string_view WorldMapBuildingItem::StateOf(const pb::WorldMarchResp& march) const {
  // Compares the march with the building's owners, not with the player, so the state reads the
  // same for everybody.
  const bool isOwners = march.allianceid() == point->allianceid();
  if (isOwners && point->level() == 0) return "alliance_build_state_building";
  // Level 0 with the owners' march is already handled, so this leaves strangers at any level and
  // owners at a level other than 0 and 1. Below it the building is finished and the march is its
  // owners'.
  if (!isOwners || point->level() != 1) return "alliance_build_state_dismantling";
  if (IsField()) return "time_item_state1";
  auto* row = ConfigLoader::Row<ConfAllianceBuilding>(point->abuildid());
  // Without a config row the full health is unknown, and the building counts as garrisoned.
  return row && point->amount() < row->MaxHp ? "alliance_build_state_repairing"
                                             : "alliance_build_state_garrisoned";
}

// How many march from or to the field, and whether the player is among them.
void WorldMapBuildingItem::ResourceLoad() {
  // The group stays hidden, as ShowPoint has left it. SecUpdate doesn't come here, so the count
  // changes only with the next ShowPoint.
  if (point->marchcount() < 1 || point->level() != 1) return;
  resource_go->SetActive(true);
  resourceLabel->SetText(Concat(point->marchcount()));
  GridClickInfo building;
  building.pointMsg = point;
  const bool isThere = WorldMapMarch::instance().CheckFortMarch(building, WorldMapMarch::InPlace);
  resource_sign->SetSprite(!IsOfMyAlliance() ? "sign_others" : isThere ? "sign_own" : "sign_friend");
}

void WorldMapBuildingItem::UpdateSuperEncamp(bool hasMarch) {
  // Seconds until the end; at 0 or below the group is hidden by the next update.
  const int left = point->superencamptime() - TimeUtils::GetCurrentTimeSec();
  superEncamp->SetActive(hasMarch && left > 0);
  if (!superEncamp->IsActiveSelf()) return;
  encampLabel->SetText(
      Text::Format(Language::GetLang("active_super_garrison_desc4"), TimeUtils::GetDDHHMMSS(left)));
}

// The march that stands there may become known later than the building.
void WorldMapBuildingItem::SecUpdate() {
  // There may be no point yet, and a visitor has no line of state.
  if (point && point->pointtype() != Point::NPC_VISIT) UpdateKeyLabelByAlliance();
}
