/*
 * Turns a chosen tile or building into a march order and decides whether that order may go out.
 * March first asks for a free march, then lets Objection look for a reason against it, checks once
 * more that the troops are still at home, and leaves the filling in of the order to Send. Room
 * answers separately how many soldiers fit at the target, counting the marches already there. The
 * type of march steers nearly all of this, so a new type has to be sorted into the lists of
 * leaders and joiners.
 */
#include "world/panels/march/MarchGoal.h"

#include <algorithm>
#include <utility>

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/Parameters.h"
#include "data/tables/BuildingTables.h"
#include "data/tables/WorldTables.h"
#include "engine/text/Text.h"
#include "player/PlayerInfo.h"
#include "player/UserResource.h"
#include "proto/WorldMsg.pb.h"
#include "ui/UIManager.h"
#include "ui/dialogs/ConfirmPanel.h"
#include "world/WorldMap.h"
#include "world/WorldMapCamera.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/march/MarchForce.h"

namespace {

using Req = pb::WorldMarchReq;
using Seen = pb::WorldMarchResp;
using Kind = pb::WorldPointMsg;

bool IsOneOf(int type, std::initializer_list<int> types) {
  return std::ranges::count(types, type) > 0;
}

// Who begins a rally, and who joins one.
bool IsLeader(int type) {
  // For a type in this list Send writes the time and type of the rally into the order.
  return IsOneOf(type, {Req::ALLIANCE_RALLY_BATTLE, Req::RALLY_BOSS, Req::RALLY_KING_WAR,
                        Req::BOSS_CALL_PERSONAL_WAR, Req::BOSS_CALL_ALLIANCE_WAR,
                        Req::ROOKIE_BOSS_PERSONAL_WAR, Req::KING_CITY_LEADER_MARCH, Req::DESTORY_MONSTER});
}
bool IsJoiner(int type) {
  // For a type in this list Send names the team to join, and Room takes the soldiers already
  // assembled off the limit, except for RALLY_KING_WAR_JOINER and KING_JOIN_MARCH with rules of
  // their own below.
  return IsOneOf(type, {Req::ALLIANCE_RALLY_ASSEMBLY, Req::RALLY_BOSS_JOINER, Req::RALLY_KING_WAR_JOINER,
                        Req::BOSS_CALL_PERSONAL_WAR_JOINER, Req::BOSS_CALL_ALLIANCE_WAR_JOINER,
                        Req::ROOKIE_BOSS_PERSONAL_WAR_JOINER, Req::KING_JOIN_MARCH});
}

// Soldiers of the marches in sight that the filter takes.
template<class Filter>
int64_t TroopsOf(const Kind& target, Filter filter) {
  int64_t sum = 0;
  for (auto& [id, march] : WorldMapMarch::instance().GetMarchList()) {
    const Seen& record = march->Resp();
    // A march belongs to the target by its coordinates alone; what it does there is for the filter
    // to judge.
    const bool isThere =
        record.targetpoint().x() == target.point().x() && record.targetpoint().y() == target.point().y();
    if (isThere && filter(record)) sum += record.totalarmy();
  }
  return sum;
}

}  // namespace

MarchGoal MarchGoal::From(const Args& args) {
  // With "save" the march type stays 0 and only the formation's number is set, so nothing else
  // here describes a target.
  if (args[0].ToText() == "save") return {.formation = static_cast<int>(args[1].ToInt())};
  return {.marchType = static_cast<int>(args[0].ToInt()),
          .tile = args[1].Or(GridClickInfo()),
          .building = args[1].As<BaseBuilding>()};
}

int MarchGoal::PointType() const {
  return Point() ? Point()->pointtype() : Kind::NONE;
}

bool MarchGoal::IsInCity() const {
  return marchType == Req::DESTORY_MONSTER;
}

// A building comes before the tile. An id without a row in its table gives 0, which reads as
// unknown.
int64_t MarchGoal::FoePower() const {
  if (building) {
    auto* den = ConfigLoader::Row<ConfBuildingMonster>(building->buildingConfigID);
    return den ? den->FightValue : 0;
  }
  auto* beast =
      PointType() == Kind::MONSTER ? ConfigLoader::Row<ConfMapMonster>(Point()->monsterid()) : nullptr;
  return beast ? beast->FightValue : 0;
}

int64_t MarchGoal::Room(int64_t led) const {
  const auto* point = Point();
  const WorldMapMarch& marches = WorldMapMarch::instance();
  // This comes before the test for a point, since the limit was handed in with the goal and needs
  // no tile.
  if (marchType == Req::ALLIANCE_REINFORCE) return std::min(reinforceRoom, led);
  if (!point) return led;
  const bool joinsRally = IsJoiner(marchType) && marchType != Req::RALLY_KING_WAR_JOINER;
  if (joinsRally || marchType == Req::KING_REINFORCE) {
    const int64_t leader = marches.curLeader ? marches.curLeader->marchid() : 0;
    // The rest may fall below zero and is passed on like that. With a limit of 100000, 70000
    // assembled and 50000 led, 30000 may go; with 110000 assembled the result is -10000.
    return std::min(point->rallymaxarmy() - TroopsOf(*point,
                                                     [&](const Seen& march) {
                                                       return march.marchstate() == Seen::RALLY_ASSEMBLING &&
                                                              march.teamid() == leader;
                                                     }),
                    led);
  }
  auto encamped = [](const Seen& march) { return march.marchstate() == Seen::ENCAMPING; };
  if (marchType == Req::RALLY_KING_WAR_JOINER && point->marchid() > 0) {
    return std::min(point->rallymaxarmy() - TroopsOf(*point, encamped), led);
  }
  const bool isField =
      PointType() >= Kind::ALLIANCE_RESOURCE_FOOD && PointType() <= Kind::ALLIANCE_RESOURCE_ORE;
  // Fields of the alliance and buildings without a limit of their own skip this and take all who
  // can be led.
  if (marchType == Req::ALLIANCE_BUILDING && !isField && point->rallymaxarmy() >= 1) {
    const int64_t alliance = PlayerInfo::AllianceId();
    auto garrison = marches.GetMarchResp(point->marchid());
    if (alliance == point->allianceid() && garrison && garrison->allianceid() == alliance) {
      // The march that holds the building is left out of the sum, so only the others use up its
      // limit. Here the rest stops at 0 instead of turning negative.
      const int64_t others = TroopsOf(
          *point, [&](const Seen& march) { return encamped(march) && march.marchid() != point->marchid(); });
      return std::min(std::max<int64_t>(point->rallymaxarmy() - others, 0), led);
    }
  }
  return led;
}

bool MarchGoal::IsFullFort() const {
  // Asking for a single soldier is enough: the result is 1 if at least one fits in, and less if
  // none does.
  return marchType == Req::ALLIANCE_BUILDING && Room(1) < 1;
}

int MarchGoal::Pace() const {
  if (marchType != Req::ATTACK_MONSTER && marchType != Req::ALLIANCE_REINFORCE) return 100;
  return Parameters::Int("MapMonsterMarchParam", 100);
}

// ---- setting out

const char* MarchGoal::Objection(const MarchForce& force) const {
  // The first reason found wins, so the order of the tests decides which text the player reads.
  // Null means that nothing speaks against the march.
  const WorldMapMarch& marches = WorldMapMarch::instance();
  const bool isTower = PointType() == Kind::ALLIANCE_TOWER;
  if (force.Count() > force.Capacity()) return "march_tips2";
  // isTower implies a point, because PointType gives NONE without one; so Point() can be used
  // below. A caravan of the player's bound for this same tower is no obstacle.
  if (isTower && marches.CheckFortMarch(tile, WorldMapMarch::OnItsWay)) {
    auto caravan = marches.GetMarketMarchResp();
    const auto& place = Point()->point();
    const bool isCaravan =
        caravan && caravan->targetpoint().x() == place.x() && caravan->targetpoint().y() == place.y();
    if (!isCaravan) return "march_tips1";
  }
  if (marchType == Req::ALLIANCE_REINFORCE && Point()) {
    const int64_t alliance = PlayerInfo::AllianceId();
    const auto& place = Point()->point();
    // Without the test for 0, two players without an alliance would count as friends.
    const bool isFriend = alliance != 0 && Point()->owner().aid() == alliance;
    // Reckoned anew from the point and the marches under way, not taken from reinforceRoom.
    const int64_t room = Point()->reinforcemaxarmy() - marches.GetReinforceArmyCount(place.x(), place.y());
    if (isFriend && room < force.Count()) return "march_tips3";
  }
  if (marchType == Req::ALLIANCE_RALLY_ASSEMBLY &&
      marches.CheckFortMarch(tile, WorldMapMarch::WithTheRally)) {
    return "march_tips4";
  }
  if (marchType == Req::ALLIANCE_BUILDING && isTower &&
      marches.CheckFortMarch(tile, WorldMapMarch::JoinsTheRally)) {
    return "march_tips5";
  }
  const bool canBeFull =
      IsOneOf(marchType, {Req::ALLIANCE_RALLY_ASSEMBLY, Req::RALLY_BOSS_JOINER, Req::RALLY_KING_WAR_JOINER});
  return canBeFull && marches.CheckRallyIsFull(tile) ? "march_panel_tips" : nullptr;
}

// When no march is free, or an objection is told, `done` doesn't run, so the caller's panel can
// stay open.
void MarchGoal::March(const MarchForce& force, std::function<void()> done) const {
  if (WorldMapMarch::instance().CheckMarchCount()) return;
  if (const char* objection = Objection(force)) return UIManager::Tell(objection);
  // Goal and force are copied because the question below may be answered long after this method
  // has returned.
  auto send = [goal = *this, force, done = std::move(done)] {
    for (const MarchForce::Row& row : force.rows) {
      auto* owned = UserResource::instance().Armys().TryGetValue(row.army->Id);
      // A kind that is gone altogether counts as 0 at home, which still suffices for a row with
      // nobody chosen. One row that falls short stops the whole march.
      if ((owned ? owned->freeCount : 0) >= row.num) continue;
      UIManager::Tell("march_tip3");
      return done();
    }
    goal.Send(force);
    done();
  };
  auto* monster = marchType == Req::ATTACK_MONSTER && Point()
                      ? ConfigLoader::Row<ConfMapMonster>(Point()->monsterid())
                      : nullptr;
  // Only a monster at least as strong as the force needs a confirmation: 5000 against 5000 asks,
  // 5000 against 5001 sets out at once.
  if (!monster || monster->FightValue < force.Power()) return send();
  ConfirmPanel::OpenConfirmPanel(send, Language::GetLang("corfirm_1"), Language::GetLang("monster_des1"),
                                 Language::GetLang("button_confirm"));
}

void MarchGoal::Send(const MarchForce& force) const {
  Req order;
  order.set_marchtype(static_cast<Req::MarchType>(marchType));
  // The point's own coordinates go before those of the tile, which serve only when there is no
  // point.
  order.mutable_targetpoint()->set_x(Point() ? Point()->point().x() : tile.x);
  order.mutable_targetpoint()->set_y(Point() ? Point()->point().y() : tile.y);
  force.Write(order);
  if (building) order.set_ydbuildingid(building->id);
  if (IsLeader(marchType)) {
    order.set_rallytime(rallyTime);
    order.set_rallytype(rallyType);
    if (marchType == Req::RALLY_BOSS) order.set_rallybossid(rallyBossId);
  }
  if (IsJoiner(marchType)) {
    // A leader given in the goal goes first, then the march that holds the point. With neither the
    // team is 0.
    order.set_teamid(leaderMarchId != 0 || !Point() ? leaderMarchId : Point()->marchid());
  }
  // This type is a joiner, so the block for leaders above hasn't set its rally type.
  if (marchType == Req::RALLY_KING_WAR_JOINER) order.set_rallytype(rallyType);
  WorldMap::instance().SendReqMarch(order);
  WorldMapCamera* camera = WorldMapCamera::Instance;
  if (camera && marchType == Req::ATTACK_MONSTER) camera->HideTargetMarks();
  UIManager::instance().CloseUI(UIConst::newWorldMapCampPanel);
  UIManager::instance().CloseUI(UIConst::allianceTroopsDetailPanel);
}
