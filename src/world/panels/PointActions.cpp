/*
 * Decides which buttons a tapped tile offers, and with what caption and icon. Actions and kinds of
 * points register themselves in two shared lists while the program starts. For a tile, the kind of
 * its point picks a function, one for the own kingdom and one for others, which reads a PointState
 * and returns the names of buttons in order. PointActions::At then looks up each name and drops
 * those that have no panel to go to.
 */
#include "world/panels/PointActions.h"

#include <algorithm>
#include <deque>

#include "city/CityManager.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/AllianceTables.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "player/RoleData.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/PointHandlers.h"

namespace {

// Created on first use, so that registering objects in other source files may run before this
// one's. A deque keeps its elements in place when more are added at the end, so pointers to
// actions stay valid.
std::deque<PointAction>& Actions() {
  static std::deque<PointAction> actions;
  return actions;
}
// A vector may move its elements as it grows, so a pointer from PointKinds::Of holds just until
// further kinds are registered.
std::vector<PointKind>& Kinds() {
  static std::vector<PointKind> kinds;
  return kinds;
}

}  // namespace

// The constructor's work is to add to the shared list.
PointActions::PointActions(std::initializer_list<PointAction> actions) {
  Actions().insert(Actions().end(), actions);
}

PointKinds::PointKinds(std::initializer_list<PointKind> kinds) {
  Kinds().insert(Kinds().end(), kinds);
}

// Both ends of the range belong to the kind. Where ranges overlap, the one registered first wins;
// a type in no range gives nullptr.
const PointKind* PointKinds::Of(int pointType) {
  auto found = std::ranges::find_if(
      Kinds(), [&](const PointKind& kind) { return kind.first <= pointType && pointType <= kind.last; });
  return found == Kinds().end() ? nullptr : &*found;
}

namespace {

using Point = pb::WorldPointMsg;
using Names = PointKind::Names;

// The names are the keys by which the functions below ask for buttons; one that is spelled
// differently there is dropped without a message. The panel at the end is what HasPlaceToGo
// checks, and an entry without one needs no panel, apart from BtnExplain and BtnTroopsDetail.
const PointActions actions{
    {"BtnMyDetail", "lord", "point_my_lord", PointHandlers::MyDetail, &UIConst::generalSelfPanel},
    {"BtnIntoCity", "house", "point_into_city", PointHandlers::IntoCity},
    {"BtnBuffCity", "shield", "point_city_buffs", PointHandlers::BuffCity, &UIConst::mainCityEffectPanel},
    {"BtnLordDetail", "person", "point_lord", PointHandlers::LordDetail, &UIConst::generalOtherPanel},
    {"BtnAct", "attack", "point_attack", PointHandlers::Attack, &UIConst::worldMapMarchPanel},
    {"BtnOccupy", "attack", "point_occupy", PointHandlers::Occupy, &UIConst::worldMapMarchPanel},
    {"BtnQuarter", "tent", "worldmap_btn10", PointHandlers::Camp, &UIConst::worldMapMarchPanel},
    {"BtnGather", "gather", "point_gather", PointHandlers::Gather, &UIConst::worldMapMarchPanel},
    {"BtnBuild", "hammer", "moving_fort_btn", PointHandlers::Build, &UIConst::worldMapMarchPanel},
    {"BtnMass", "rally", "point_rally", PointHandlers::Rally, &UIConst::assemblyChooseTimePanel},
    {"BtnSpy", "binoculars", "point_scout", PointHandlers::Scout, &UIConst::worldMapSpyPanel},
    {"BtnReinforce", "help", "point_reinforce", PointHandlers::Reinforce, &UIConst::worldMapHelpPanel},
    {"BtnTransport", "wagon", "worldmap_btn24", PointHandlers::Transport,
     &UIConst::worldMapResTransportPanel},
    {"BtnMoveCity", "move", "point_move_city", PointHandlers::MoveCity, &UIConst::moveCityPanel},
    {"BtnBack", "return", "point_recall", PointHandlers::Return},
    {"BtnExplain", "info", "point_explain", PointHandlers::Explain},
    {"BtnGatherDetail", "list", "point_details", PointHandlers::GatherDetail,
     &UIConst::worldMapResourceDetailsPanel},
    {"BtnTroopsDetail", "troops", "point_troops", PointHandlers::TroopsDetail},
    {"BtnCheckSoldier", "troops", "point_troops", PointHandlers::CheckSoldier,
     &UIConst::worldMapTroopsDetailsPanel},
    {"BtnWarehouseSave", "warehouse", "point_store", PointHandlers::WarehouseSave,
     &UIConst::allianceWarehouseDetailPanel},
    {"BtnWarehouseOut", "goods", "point_fetch", PointHandlers::WarehouseOut,
     &UIConst::allianceWarehouseDetailPanel},
};

const PointAction* Find(std::string_view name) {
  auto found = std::ranges::find(Actions(), name, &PointAction::name);
  return found == Actions().end() ? nullptr : &*found;
}

// A panel by the kind of point decides only for these.
bool HasPlaceToGo(const PointAction& action, int pointType) {
  // A rally against a boss is let through without asking for the panel in the action's entry.
  if (action.name == "BtnMass" && pointType == Point::RALLY_BOSS) {
    return true;
  }
  if (action.name == "BtnExplain" || action.name == "BtnTroopsDetail") {
    // These two open different panels by the kind of point, so the panel is asked for here.
    // Without one for this kind the button is left out.
    const UIDataInfo* panel = action.name == "BtnExplain" ? PointHandlers::ExplainPanelOf(pointType)
                                                          : PointHandlers::TroopsPanelOf(pointType);
    return panel && UIManager::HasPanel(*panel);
  }
  return !action.panel || UIManager::HasPanel(*action.panel);
}

bool Has(int type) {
  return CityManager::instance().GetMaxBuildByType(type) != nullptr;
}

// ---- the player's own kingdom

Names City(const PointState& at) {
  // One soldier of a camping reinforcement is enough.
  const bool isReinforced = at.marches.GetReinforceArmyCount(at.point.point().x(), at.point.point().y()) >= 1;
  if (at.isMine) {
    if (isReinforced) return {"BtnMyDetail", "BtnIntoCity", "BtnCheckSoldier", "BtnBuffCity"};
    return {"BtnMyDetail", "BtnIntoCity", "BtnBuffCity"};
  }
  if (at.isAlly) {
    const bool hasMarket = Has(BuildingType::MARKET), isReinforcing = at.marches.isReinforce(at.tile);
    Names names{"BtnLordDetail"};
    // The count stays at three names at most. A city reinforced by others offers BtnCheckSoldier
    // and BtnReinforce to a player without a market; with a market BtnTransport takes the place of
    // BtnCheckSoldier. Whoever is reinforcing already can look at the troops but not send more.
    if (at.point.alliancebuild() >= 1) {
      if (isReinforcing || (isReinforced && !hasMarket)) names.push_back("BtnCheckSoldier");
      if (!isReinforcing) names.push_back("BtnReinforce");
    }
    if (hasMarket) names.push_back("BtnTransport");
    return names;
  }
  const int level = Parameters::Int("RallyMinLevel", 0);
  // The level must be above the minimum: with a RallyMinLevel of 5, a city of level 5 can't be
  // rallied against, one of level 6 can.
  if (at.canRally && at.point.level() > level) {
    return {"BtnLordDetail", "BtnMass", "BtnSpy", "BtnAct"};
  }
  return {"BtnLordDetail", "BtnAct", "BtnSpy"};
}

// For a stranger's camp BtnQuarter stands for an attack; CaptionAt and IconAt change its look to
// match.
Names Camp(const PointState& at) {
  if (at.isMine) return {"BtnTroopsDetail", "BtnBack"};
  if (at.isAlly) return {"BtnLordDetail"};
  return {"BtnSpy", "BtnQuarter"};
}

// A field without an owner is asked for first, as the other cases compare its owner with the
// player.
Names Resource(const PointState& at) {
  if (!at.point.has_owner()) return {"BtnExplain", "BtnGather"};
  if (at.isMine) return {"BtnGatherDetail", "BtnBack"};
  if (at.isAlly) return {"BtnExplain", "BtnLordDetail"};
  return {"BtnExplain", "BtnOccupy", "BtnLordDetail", "BtnSpy"};
}

Names RallyBoss(const PointState&) {
  return {"BtnExplain", "BtnMass"};
}

// The order of the cases matters: an own march in place comes before all else, then whose fort it
// is, then who holds it. The later lines rely on the earlier ones having returned.
Names Fort(const PointState& at) {
  if (at.IsStationed()) return {"BtnExplain", "BtnBack", "BtnTroopsDetail"};
  auto garrison = at.marches.GetMarchResp(at.point.marchid());
  // The garrison may be null when no march is known for the point, and then nobody's troops count
  // as being there.
  const bool isOurs = garrison && at.alliance > 0 && garrison->allianceid() == at.alliance;
  // Another alliance's fort that the player's own alliance holds is neither scouted nor attacked.
  if (!at.IsOfMyAlliance()) {
    if (isOurs) return {"BtnExplain", "BtnTroopsDetail"};
    return at.canRally ? Names{"BtnExplain", "BtnSpy", "BtnMass"} : Names{"BtnExplain", "BtnSpy"};
  }
  // The fort is the alliance's but foreign troops hold it, so it has to be won back before anyone
  // can build.
  if (garrison && !isOurs) {
    return at.canRally ? Names{"BtnExplain", "BtnAct", "BtnSpy", "BtnMass"}
                       : Names{"BtnExplain", "BtnAct", "BtnSpy"};
  }
  // IsFull alone won't do: with a rallymaxtroop of 0 it holds for an empty fort as well (0 >= 0),
  // and BtnBuild would vanish.
  if (garrison && at.IsFull()) return {"BtnExplain", "BtnTroopsDetail"};
  return {"BtnExplain", "BtnBuild", "BtnTroopsDetail"};
}

// An alliance's building that is no fort, while it is being built.
Names BuildingSite(const PointState& at) {
  if (at.IsStationed()) return {"BtnExplain", "BtnBack", "BtnTroopsDetail"};
  // As with a fort, a garrison must be known before IsFull may take BtnBuild away.
  if (at.marches.GetMarchResp(at.point.marchid()) && at.IsFull()) return {"BtnExplain", "BtnTroopsDetail"};
  return {"BtnExplain", "BtnBuild", "BtnTroopsDetail"};
}

Names AllianceField(const PointState& at) {
  if (!at.IsOfMyAlliance()) return {"BtnExplain"};
  // Level 0 means that the building isn't finished, so nothing can be gathered yet.
  if (at.point.level() == 0) return BuildingSite(at);
  return at.IsStationed() ? Names{"BtnExplain", "BtnBack", "BtnGatherDetail"}
                          : Names{"BtnExplain", "BtnGather"};
}

Names Depot(const PointState& at) {
  if (!at.IsOfMyAlliance()) return {"BtnExplain"};
  if (at.point.level() == 0) return BuildingSite(at);
  constexpr int kStoredGoods = 35;
  // With less than 1 in store there is nothing to fetch, and BtnWarehouseOut is left out.
  if (RoleData::instance().GetValue(kStoredGoods) < 1) {
    return {"BtnExplain", "BtnWarehouseSave", "BtnTroopsDetail"};
  }
  return {"BtnExplain", "BtnWarehouseSave", "BtnTroopsDetail", "BtnWarehouseOut"};
}

// Once it is built, the hospital offers its explanation and no more, to its own alliance too.
Names Hospital(const PointState& at) {
  return at.IsOfMyAlliance() && at.point.level() == 0 ? BuildingSite(at) : Names{"BtnExplain"};
}

// ---- other kingdoms

Names OnlyLord(const PointState&) {
  return {"BtnLordDetail"};
}
Names OnlyExplain(const PointState&) {
  return {"BtnExplain"};
}
UIDataInfo* const kGarrison = &UIConst::allianceTroopsDetailPanel;
// Each row gives the first and last type it covers, then the functions for the own and for other
// kingdoms. A null function means no buttons: camps have none in other kingdoms, and the range in
// the last row has none in the own one.
const PointKinds kinds{
    {Point::PLAYER_CITY, Point::PLAYER_CITY, City, OnlyLord},
    {Point::ENCAMPMENT, Point::ENCAMPMENT, Camp, nullptr},
    {Point::RESOURCE, Point::RESOURCE, Resource, OnlyExplain},
    {Point::RALLY_BOSS, Point::RALLY_BOSS, RallyBoss, OnlyExplain},
    {Point::ALLIANCE_TOWER, Point::ALLIANCE_TOWER, Fort, OnlyExplain, kGarrison, 1220100},
    {Point::ALLIANCE_FLAG, Point::ALLIANCE_FLAG, Fort, OnlyExplain, kGarrison, 1220200},
    {Point::ALLIANCE_RESOURCE_FOOD, Point::ALLIANCE_RESOURCE_FOOD, AllianceField, OnlyExplain, kGarrison,
     1220300},
    {Point::ALLIANCE_RESOURCE_WOOD, Point::ALLIANCE_RESOURCE_WOOD, AllianceField, OnlyExplain, kGarrison,
     1220400},
    {Point::ALLIANCE_RESOURCE_STONE, Point::ALLIANCE_RESOURCE_STONE, AllianceField, OnlyExplain, kGarrison,
     1220500},
    {Point::ALLIANCE_RESOURCE_ORE, Point::ALLIANCE_RESOURCE_ORE, AllianceField, OnlyExplain, kGarrison,
     1220600},
    {Point::ALLIANCE_DEPOT, Point::ALLIANCE_DEPOT, Depot, OnlyExplain, kGarrison, 1220700},
    {Point::ALLIANCE_HOSPITAL, Point::ALLIANCE_HOSPITAL, Hospital, OnlyExplain, kGarrison, 1220800},
    {Point::ALLIANCE_TECHNOLOGY_SCHOOL, Point::ALLIANCE_TRANSFER_DOOR, nullptr, OnlyExplain},
};

// Empty ground offers moving the city and camping, but just in the own kingdom. A point of an
// unregistered kind offers nothing.
Names NamesAt(const GridClickInfo& tile) {
  const bool isOwn = WorldServerList::IsMyMap(tile.k);
  if (!tile.pointMsg) return isOwn ? Names{"BtnMoveCity", "BtnQuarter"} : Names{};
  const PointKind* kind = PointKinds::Of(tile.pointMsg->pointtype());
  auto* names = !kind ? nullptr : isOwn ? kind->own : kind->other;
  // PointState reads the point message, so it is made here, after the tile is known to have one.
  return names ? names(PointState(tile)) : Names{};
}

// Doesn't test the owner. That is enough for its callers, since Camp gives BtnQuarter just for
// camps that are neither the player's nor an ally's.
bool IsForeignCamp(const GridClickInfo& tile) {
  return tile.pointMsg && tile.pointMsg->pointtype() == Point::ENCAMPMENT;
}

}  // namespace

// The tile must have a point message. Members are set up in the order of their declaration, so
// point, alliance and isMine have to be declared before isAlly, which reads them. The test for uid
// 0 keeps points without an owner from being taken for the player's.
PointState::PointState(const GridClickInfo& tile)
    : tile(tile),
      point(*tile.pointMsg),
      marches(WorldMapMarch::instance()),
      alliance(PlayerInfo::AllianceId()),
      isMine(point.owner().uid() != 0 && point.owner().uid() == PlayerInfo::Uid()),
      isAlly(!isMine && alliance > 0 && point.owner().aid() == alliance),
      canRally(PointActions::CanRally()) {}

// Asks for the alliance of the point itself, whereas isAlly asks for that of its owner. Without an
// alliance it is false, even where both numbers are 0.
bool PointState::IsOfMyAlliance() const {
  return alliance > 0 && point.allianceid() == alliance;
}
// True when an own march gathers or camps here; one still on its way doesn't count.
bool PointState::IsStationed() const {
  return marches.CheckFortMarch(tile, WorldMapMarch::InPlace);
}
bool PointState::IsGarrisoned() const {
  return marches.CheckFortMarch(tile, WorldMapMarch::OfMyAlliance);
}
// IsShowBuildBtn is true when there is no room left, so it is passed on without a negation.
bool PointState::IsFull() const {
  return marches.IsShowBuildBtn(tile);
}

// Needs both an alliance and a horn tower in the city.
bool PointActions::CanRally() {
  return PlayerInfo::AllianceId() >= 1 && Has(BuildingType::HORN_TOWER);
}

// Keeps the order of the names. A name that isn't registered or an action without a panel to go to
// is dropped, so the result may be empty. The pointers lead into the shared list.
std::vector<const PointAction*> PointActions::At(const GridClickInfo& tile) {
  const int type = tile.pointMsg ? tile.pointMsg->pointtype() : Point::NONE;
  std::vector<const PointAction*> actions;
  for (std::string_view name : NamesAt(tile)) {
    const PointAction* action = Find(name);
    if (action && HasPlaceToGo(*action, type)) actions.push_back(action);
  }
  return actions;
}

std::string PointActions::CaptionAt(const PointAction& action, const GridClickInfo& tile) {
  if (action.name == "BtnQuarter" && IsForeignCamp(tile)) return Language::GetLang("tower_4");
  // At level 1 the same button repairs or garrisons. With a MaxHp of 5000, an amount of 4999 is
  // captioned as a repair and 5000 as a garrison; a building without a row counts as undamaged. At
  // other levels the action's own caption stays.
  if (action.name == "BtnBuild" && tile.pointMsg && tile.pointMsg->level() == 1) {
    auto* building = ConfigLoader::Row<ConfAllianceBuilding>(tile.pointMsg->abuildid());
    const bool isDamaged = building && tile.pointMsg->amount() < building->MaxHp;
    return Language::GetLang(isDamaged ? "wall_repair" : "alliance_fort_garrison");
  }
  return Language::GetLang(std::string(action.caption));
}

// Has to follow the same condition as the caption, or a stranger's camp would show a tent beside
// the words for an attack.
std::string_view PointActions::IconAt(const PointAction& action, const GridClickInfo& tile) {
  return action.name == "BtnQuarter" && IsForeignCamp(tile) ? "attack" : action.icon;
}
