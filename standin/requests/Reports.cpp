// What stands in an army, a garrison or a city: its players with their soldiers and heroes.
#include "data/tables/HeroTables.h"
#include "net/ProtoDef.h"
#include "proto/Report.pb.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/mail/Battles.h"
#include "standin/throne/Throne.h"
#include "standin/world/Guests.h"
#include "standin/world/Lands.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "standin/world/Sites.h"
#include "standin/world/Travellers.h"

namespace {

using March = pb::WorldMarchResp;

// Adds one march as one more player of the report. The player's own profile and buffs are set
// again with each call, so a report without marches lacks them too.
void Add(Player& player, const March& march, pb::ScoutReprot& report) {
  pb::ScoutReprotPlayerInfo& info = *report.add_playerinfos();
  *info.mutable_userprofile() = march.owner();
  *info.mutable_march() = march;
  const bool isOwn = march.owneruid() == player.state.gameuid();
  pb::ArmyInfo& troops = *info.mutable_armyinfo();
  *troops.mutable_armymsgs() = Sites::SoldiersOf(player, march);
  troops.set_totalnum(march.totalarmy());
  // The total grows with each march: 300 and then 200 soldiers make 500.
  report.set_alltotalnum(report.alltotalnum() + march.totalarmy());
  *info.mutable_buffs() = (isOwn ? Battles::Own(player, {}, {}) : Battles::Other(player, march, 0)).buffers();
  *report.mutable_selfplayerinfo()->mutable_userprofile() = WorldMapRules::OwnCity(player).owner();
  *report.mutable_selfplayerinfo()->mutable_buffs() = Battles::Own(player, {}, {}).buffers();
  for (int id : march.heroes()) {
    if (!ServerTable<ConfHero>().dict.TryGetValue(id)) continue;  // a face alone
    pb::HeroMsg& hero = *info.add_heroinfos();
    hero.set_heroid(id);
    hero.set_level(march.owner().level());
    hero.set_star(1);
    for (const pb::UserHeroMsg& own : player.state.userherolist().userherolist()) {
      // Another player's march may hold a hero that this player has as well, whose level and star
      // mustn't be shown there.
      if (!isOwn || own.heroid() != id) continue;
      hero.set_level(own.level());
      hero.set_star(own.herostar());
    }
  }
}

// With those who follow it in a rally. Empty once the march is home.
pb::ScoutReprot ReportMarch(Player& player, const pb::Int64Req& request) {
  pb::ScoutReprot report;
  // The team of a rally comes first; only if it yields nobody is the id looked up as a single
  // march.
  for (const March& march : Lookout::Team(player, request.param())) Add(player, march, report);
  if (report.playerinfos_size() > 0) return report;
  // The id is sought among the player's own marches, then the travellers, then the captains of the
  // throne, and the first find is taken. If none has it, the report stays empty.
  if (const March* own = Marches::Find(player, request.param())) {
    Add(player, *own, report);
  } else if (auto other = Travellers::Find(player, request.param())) {
    Add(player, *other, report);
  } else if (auto captain = Throne::Captain(player, request.param())) {
    Add(player, *captain, report);
  }
  return report;
}

pb::ScoutReprot ReportCity(Player& player, const pb::WorldScoutCityReq& request) {
  pb::ScoutReprot report;
  for (const March& march : player.state.marchs().marchs()) {
    // Counts the player's own reinforcements once they are encamped at the asked city, not while
    // they are still on the way.
    const bool helps = march.type() == March::ALLIANCE_REINFORCE && march.marchstate() == March::ENCAMPING &&
                       march.targetpointinfo().owner().uid() == request.uid();
    if (helps) Add(player, march, report);
  }
  // Guests are added only when the player asks about their own city.
  if (request.uid() == player.state.gameuid()) {
    for (const March& march : Guests::Of(player)) Add(player, march, report);
  }
  return report;
}

// Those who hold a building of the player's alliance. How firm it is, is told besides.
template<class Place>
pb::ScoutReprot ReportBuilding(Player& player, const Place& place) {
  const pb::PushAllianceBuild building = Lands::OwnAt(player, place.x(), place.y());
  pb::ScoutReprot report;
  auto point = WorldMapRules::At(player, player.state.serverid(), building.x(), building.y());
  // Without a point on the map the report is empty, and no strength is pushed either.
  if (!point) return report;
  for (const March& march : Sites::Garrison(player, *point)) Add(player, march, report);
  for (const March& march : player.state.marchs().marchs()) {
    // The player's own marches bound for this building are listed as well, though they haven't
    // arrived. Only those still marching count here.
    const bool isComing = march.type() == March::ALLIANCE_BUILDING && march.marchstate() == March::MARCHING &&
                          march.targetpointinfo().pointid() == building.pointid();
    if (isComing) Add(player, march, report);
  }
  pb::Int64Resp strength;
  strength.set_param(Sites::Describe(player, building).amount());
  // Sent as a message of its own, before the report is returned as the reply.
  player.Push(ProtoDef::ALLIANCE_TROOPS_HP, strength);
  return report;
}

const Requests requests{
    {ProtoDef::WORLD_SCOUT_ALLIANCE_BUILD_REQ, ReportBuilding<pb::WorldAllianceBuildingReq>},
    {ProtoDef::ALLIANCE_GATHER_SCOUT, ReportBuilding<pb::PointMsg>},
    {ProtoDef::WORLD_SCOUT_RALLY, ReportMarch},
    {ProtoDef::SCOUT_REINFORCE_CITY, ReportCity},
};

}  // namespace
