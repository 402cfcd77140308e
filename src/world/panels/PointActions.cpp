#include "world/panels/PointActions.h"

#include <algorithm>

#include "city/CityManager.h"
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/AllianceTables.h"
#include "engine/text/Text.h"
#include "features/throne/KingBattleManager.h"
#include "player/PlayerInfo.h"
#include "player/RoleData.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/PointHandlers.h"

namespace {

using Point = pb::WorldPointMsg;
using Names = std::vector<std::string_view>;
using War = KingBattleManager::KingBattleState;

const PointAction kActions[] = {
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
    {"BtnRanking", "ranking", "worldmap_btn25", PointHandlers::Ranking, &UIConst::worldMapThroneRankingPanel},
    {"BtnWarehouseSave", "warehouse", "point_store", PointHandlers::WarehouseSave,
     &UIConst::allianceWarehouseDetailPanel},
    {"BtnWarehouseOut", "goods", "point_fetch", PointHandlers::WarehouseOut,
     &UIConst::allianceWarehouseDetailPanel},
    {"BtnTowerDetail", "tower", "point_details", PointHandlers::TowerDetail, &UIConst::kingBattleTowerPanel},
    {"BtnGarrisonGain", "power", "worldmap_btn27", PointHandlers::GarrisonGain,
     &UIConst::kingBattleBuffsPanel},
    {"BtnThroneTime", "clock", "point_throne", PointHandlers::ThroneState, &UIConst::KingBattleWaitingPanel},
    {"BtnThroneState", "throne", "point_throne", PointHandlers::ThroneState,
     &UIConst::KingBattleWaitingPanel},
    {"BtnKingHall", "crown", "point_king", PointHandlers::KingHall, &UIConst::KingBattleHallPanel},
    {"BtnActivityDetail", "scroll", "point_rules", PointHandlers::ActivityDetail,
     &UIConst::KingBattleIntroUIPanel},
};

const PointAction* Find(std::string_view name) {
  auto found = std::ranges::find(kActions, name, &PointAction::name);
  return found == std::end(kActions) ? nullptr : found;
}

// A panel by the kind of point decides only for these.
bool HasPlaceToGo(const PointAction& action, int pointType) {
  if (action.name == "BtnMass" && pointType == Point::RALLY_BOSS) {
    return true;
  }
  if (action.name == "BtnExplain" || action.name == "BtnTroopsDetail") {
    const UIDataInfo* panel = action.name == "BtnExplain" ? PointHandlers::ExplainPanelOf(pointType)
                                                          : PointHandlers::TroopsPanelOf(pointType);
    return panel && UIManager::HasPanel(*panel);
  }
  return !action.panel || UIManager::HasPanel(*action.panel);
}

// What the rules ask about a tile.
struct Facts {
  const GridClickInfo& tile;
  const Point& point;
  const WorldMapMarch& marches = WorldMapMarch::instance();
  int64_t alliance = PlayerInfo::AllianceId();
  bool isMine = point.owner().uid() != 0 && point.owner().uid() == PlayerInfo::Uid();
  bool isAlly = !isMine && alliance > 0 && point.owner().aid() == alliance;
  bool canRally = PointActions::CanRally();

  bool IsOfMyAlliance() const { return alliance > 0 && point.allianceid() == alliance; }
  bool IsStationed() const { return marches.CheckFortMarch(tile, WorldMapMarch::InPlace); }
  bool IsGarrisoned() const { return marches.CheckFortMarch(tile, WorldMapMarch::OfMyAlliance); }
  bool IsFull() const { return marches.IsShowBuildBtn(tile); }
};

bool Has(int type) {
  return CityManager::instance().GetMaxBuildByType(type) != nullptr;
}

// ---- the player's own kingdom

Names City(const Facts& at) {
  const bool isReinforced = at.marches.GetReinforceArmyCount(at.point.point().x(), at.point.point().y()) >= 1;
  if (at.isMine) {
    if (isReinforced) return {"BtnMyDetail", "BtnIntoCity", "BtnCheckSoldier", "BtnBuffCity"};
    return {"BtnMyDetail", "BtnIntoCity", "BtnBuffCity"};
  }
  if (at.isAlly) {
    const bool hasMarket = Has(BuildingType::MARKET), isReinforcing = at.marches.isReinforce(at.tile);
    Names names{"BtnLordDetail"};
    if (at.point.alliancebuild() >= 1) {
      if (isReinforcing || (isReinforced && !hasMarket)) names.push_back("BtnCheckSoldier");
      if (!isReinforcing) names.push_back("BtnReinforce");
    }
    if (hasMarket) names.push_back("BtnTransport");
    return names;
  }
  const int level = Parameters::Int("RallyMinLevel", 0);
  if (at.canRally && at.point.level() > level) {
    return {"BtnLordDetail", "BtnMass", "BtnSpy", "BtnAct"};
  }
  return {"BtnLordDetail", "BtnAct", "BtnSpy"};
}

Names Camp(const Facts& at) {
  if (at.isMine) return {"BtnTroopsDetail", "BtnBack"};
  if (at.isAlly) return {"BtnLordDetail"};
  return {"BtnSpy", "BtnQuarter"};
}

Names Resource(const Facts& at) {
  if (!at.point.has_owner()) return {"BtnExplain", "BtnGather"};
  if (at.isMine) return {"BtnGatherDetail", "BtnBack"};
  if (at.isAlly) return {"BtnExplain", "BtnLordDetail"};
  return {"BtnExplain", "BtnOccupy", "BtnLordDetail", "BtnSpy"};
}

Names SmallWarTower(const Facts& at) {
  if (at.point.shieldtime() >= TimeUtils::GetCurrentTimeSec()) return {"BtnRanking"};
  if (at.IsStationed()) return {"BtnTroopsDetail", "BtnBack", "BtnRanking"};
  if (at.IsGarrisoned()) return {"BtnTroopsDetail", "BtnReinforce", "BtnRanking"};
  const bool isHeld = at.point.allianceid() >= 1;
  if (!at.canRally) return isHeld ? Names{"BtnSpy", "BtnRanking"} : Names{"BtnRanking"};
  return isHeld ? Names{"BtnSpy", "BtnMass", "BtnRanking"} : Names{"BtnRanking", "BtnMass"};
}

Names Tower(const Facts& at) {
  const War war = KingBattleManager::instance().CurState();
  if (war == War::SmallBattle) return SmallWarTower(at);
  if (war == War::OnBigBattle) return {"BtnTowerDetail"};
  if (at.point.shieldtime() >= TimeUtils::GetCurrentTimeSec()) return {"BtnTowerDetail"};
  const bool isStationed = at.IsStationed();
  if (isStationed || at.IsGarrisoned()) {
    Names names = isStationed ? Names{"BtnTroopsDetail", "BtnBack", "BtnTowerDetail"}
                              : Names{"BtnTowerDetail", "BtnTroopsDetail", "BtnReinforce"};
    if (at.point.expandinfo().currtowerbufflevel() > 1) names.push_back("BtnGarrisonGain");
    return names;
  }
  const bool isHeld = at.point.allianceid() > 0;
  if (!at.canRally) return isHeld ? Names{"BtnSpy", "BtnTowerDetail"} : Names{"BtnTowerDetail"};
  return isHeld ? Names{"BtnTowerDetail", "BtnMass", "BtnSpy"} : Names{"BtnTowerDetail", "BtnMass"};
}

Names Throne(const Facts& at) {
  const War war = KingBattleManager::instance().CurState();
  if (war == War::KingSetting) return {"BtnThroneState", "BtnRanking"};
  if (war == War::King) return {"BtnThroneState", "BtnKingHall", "BtnRanking"};
  if (war != War::BigBattle) return {"BtnThroneTime"};
  if (at.IsStationed()) {
    return {"BtnTroopsDetail", "BtnBack", "BtnThroneState", "BtnActivityDetail", "BtnRanking"};
  }
  if (at.IsGarrisoned()) {
    return {"BtnTroopsDetail", "BtnReinforce", "BtnThroneState", "BtnActivityDetail", "BtnRanking"};
  }
  const bool isHeld = at.point.allianceid() >= 1;
  if (!at.canRally) {
    return isHeld ? Names{"BtnThroneState", "BtnSpy", "BtnActivityDetail", "BtnRanking"}
                  : Names{"BtnThroneState", "BtnActivityDetail", "BtnRanking"};
  }
  return isHeld ? Names{"BtnThroneState", "BtnSpy", "BtnMass", "BtnRanking"}
                : Names{"BtnThroneState", "BtnMass", "BtnActivityDetail", "BtnRanking"};
}

Names RallyBoss(const Facts&) {
  return {"BtnExplain", "BtnMass"};
}

Names Fort(const Facts& at) {
  if (at.IsStationed()) return {"BtnExplain", "BtnBack", "BtnTroopsDetail"};
  auto garrison = at.marches.GetMarchResp(at.point.marchid());
  const bool isOurs = garrison && at.alliance > 0 && garrison->allianceid() == at.alliance;
  if (!at.IsOfMyAlliance()) {
    if (isOurs) return {"BtnExplain", "BtnTroopsDetail"};
    return at.canRally ? Names{"BtnExplain", "BtnSpy", "BtnMass"} : Names{"BtnExplain", "BtnSpy"};
  }
  if (garrison && !isOurs) {
    return at.canRally ? Names{"BtnExplain", "BtnAct", "BtnSpy", "BtnMass"}
                       : Names{"BtnExplain", "BtnAct", "BtnSpy"};
  }
  if (garrison && at.IsFull()) return {"BtnExplain", "BtnTroopsDetail"};
  return {"BtnExplain", "BtnBuild", "BtnTroopsDetail"};
}

// An alliance's building that is no fort, while it is being built.
Names BuildingSite(const Facts& at) {
  if (at.IsStationed()) return {"BtnExplain", "BtnBack", "BtnTroopsDetail"};
  if (at.marches.GetMarchResp(at.point.marchid()) && at.IsFull()) return {"BtnExplain", "BtnTroopsDetail"};
  return {"BtnExplain", "BtnBuild", "BtnTroopsDetail"};
}

Names AllianceField(const Facts& at) {
  if (!at.IsOfMyAlliance()) return {"BtnExplain"};
  if (at.point.level() == 0) return BuildingSite(at);
  return at.IsStationed() ? Names{"BtnExplain", "BtnBack", "BtnGatherDetail"}
                          : Names{"BtnExplain", "BtnGather"};
}

Names Depot(const Facts& at) {
  if (!at.IsOfMyAlliance()) return {"BtnExplain"};
  if (at.point.level() == 0) return BuildingSite(at);
  constexpr int kStoredGoods = 35;
  if (RoleData::instance().GetValue(kStoredGoods) < 1) {
    return {"BtnExplain", "BtnWarehouseSave", "BtnTroopsDetail"};
  }
  return {"BtnExplain", "BtnWarehouseSave", "BtnTroopsDetail", "BtnWarehouseOut"};
}

Names Hospital(const Facts& at) {
  return at.IsOfMyAlliance() && at.point.level() == 0 ? BuildingSite(at) : Names{"BtnExplain"};
}

// ---- other kingdoms

Names OnlyLord(const Facts&) {
  return {"BtnLordDetail"};
}
Names OnlyExplain(const Facts&) {
  return {"BtnExplain"};
}
Names ForeignTower(const Facts& at) {
  Facts alone = at;
  alone.canRally = false;
  return Tower(alone);
}

struct Rule {
  int first, last;  // types of points
  Names (*own)(const Facts&);
  Names (*other)(const Facts&);
};
constexpr Rule kRules[] = {
    {Point::PLAYER_CITY, Point::PLAYER_CITY, City, OnlyLord},
    {Point::ENCAMPMENT, Point::ENCAMPMENT, Camp, nullptr},
    {Point::RESOURCE, Point::RESOURCE, Resource, OnlyExplain},
    {Point::DARKNESS, Point::DARKNESS, Tower, ForeignTower},
    {Point::THRONE, Point::THRONE, Throne, Throne},
    {Point::RALLY_BOSS, Point::RALLY_BOSS, RallyBoss, OnlyExplain},
    {Point::ALLIANCE_TOWER, Point::ALLIANCE_FLAG, Fort, OnlyExplain},
    {Point::ALLIANCE_RESOURCE_FOOD, Point::ALLIANCE_RESOURCE_ORE, AllianceField, OnlyExplain},
    {Point::ALLIANCE_DEPOT, Point::ALLIANCE_DEPOT, Depot, OnlyExplain},
    {Point::ALLIANCE_HOSPITAL, Point::ALLIANCE_HOSPITAL, Hospital, OnlyExplain},
    {Point::ALLIANCE_TECHNOLOGY_SCHOOL, Point::ALLIANCE_TRANSFER_DOOR, nullptr, OnlyExplain},
};

Names NamesAt(const GridClickInfo& tile) {
  const bool isOwn = WorldServerList::IsMyMap(tile.k);
  if (!tile.pointMsg) return isOwn ? Names{"BtnMoveCity", "BtnQuarter"} : Names{};
  const int type = tile.pointMsg->pointtype();
  for (const Rule& rule : kRules) {
    if (type < rule.first || type > rule.last) continue;
    auto* names = isOwn ? rule.own : rule.other;
    return names ? names({tile, *tile.pointMsg}) : Names{};
  }
  return {};
}

bool IsForeignCamp(const GridClickInfo& tile) {
  return tile.pointMsg && tile.pointMsg->pointtype() == Point::ENCAMPMENT;
}

}  // namespace

bool PointActions::CanRally() {
  return PlayerInfo::AllianceId() >= 1 && Has(BuildingType::HORN_TOWER);
}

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
  if (action.name == "BtnBuild" && tile.pointMsg && tile.pointMsg->level() == 1) {
    auto* building = ConfigLoader::Row<ConfAllianceBuilding>(tile.pointMsg->abuildid());
    const bool isDamaged = building && tile.pointMsg->amount() < building->MaxHp;
    return Language::GetLang(isDamaged ? "wall_repair" : "alliance_fort_garrison");
  }
  return Language::GetLang(std::string(action.caption));
}

std::string_view PointActions::IconAt(const PointAction& action, const GridClickInfo& tile) {
  return action.name == "BtnQuarter" && IsForeignCamp(tile) ? "attack" : action.icon;
}
