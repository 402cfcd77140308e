// Orders to marches, saved formations, and questions about routes.
#include <cmath>

#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/requests/Shield.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "standin/world/Travellers.h"

namespace {

// Whoever threatens others isn't protected any longer.
pb::WorldMarchReq Send(Player& player, const pb::WorldMarchReq& order) {
  // Has to come first: the target is read below from the last march in the list, which is taken to
  // be the one just sent. If this throws, the shield stays as it was.
  Marches::Send(player, order);
  constexpr int kHostile[] = {pb::WorldMarchReq::SCOUT,
                              pb::WorldMarchReq::BATTLE,
                              pb::WorldMarchReq::GATHER_RESOURCE,
                              pb::WorldMarchReq::ENCAMPMENT,
                              pb::WorldMarchReq::ALLIANCE_RALLY_BATTLE,
                              pb::WorldMarchReq::ALLIANCE_RALLY_ASSEMBLY,
                              pb::WorldMarchReq::KING_CITY_ATTACK_MARCH,
                              pb::WorldMarchReq::KING_CITY_LEADER_MARCH,
                              pb::WorldMarchReq::KING_JOIN_MARCH,
                              pb::WorldMarchReq::KING_REINFORCE};
  const pb::WorldPointMsg& target = player.state.marchs().marchs().rbegin()->targetpointinfo();
  // Gathering or camping is on the list above, yet it ends the shield just where the target has an
  // owner or belongs to an alliance. On a free field the player stays protected.
  const bool isAgainstSomebody = target.has_owner() || target.allianceid() > 0;
  if (isAgainstSomebody && std::ranges::count(kHostile, order.marchtype()) > 0) Shield::End(player);
  return order;
}

pb::EmptyResp CallBack(Player& player, const pb::WorldMarchSpeedUp& request) {
  Marches::CallBack(player, request);
  return {};
}
pb::EmptyResp SpeedUp(Player& player, const pb::WorldMarchSpeedUp& request) {
  Marches::SpeedUp(player, request);
  return {};
}

// Answers with the three lengths of the way as Marches::WayTo splits it, not with a time.
pb::WorldMarchTimeResp Measure(Player& player, const pb::WorldMarchTimeReq& request) {
  pb::WorldPointMsg there;
  there.mutable_point()->set_x(request.x());
  there.mutable_point()->set_y(request.y());
  // What stands on the tile replaces the bare point, so that the way is measured to the real
  // target. An empty tile keeps the coordinates alone. The map is asked for the player's own
  // kingdom.
  if (auto point = WorldMapRules::At(player, player.state.serverid(), request.x(), request.y())) {
    there = *point;
  }
  const Leg leg = Marches::WayTo(player, there);
  pb::WorldMarchTimeResp lengths;
  lengths.set_one(leg.one);
  lengths.set_heitu(leg.black);
  lengths.set_two(leg.two);
  return lengths;
}

// Looks among the player's own marches first, then among those his lookout sees, and last among
// other travellers. An id known to none of them is refused.
pb::WorldMarchResp Find(Player& player, const pb::Int64Req& request) {
  if (const pb::WorldMarchResp* own = Marches::Find(player, request.param())) return *own;
  if (auto seen = Lookout::Find(player, request.param())) return *seen;
  auto other = Travellers::Find(player, request.param());
  if (!other) throw Refusal("no such march");
  return *other;
}

// Agrees to any march and repeats its type; the player's state isn't looked at.
pb::ValidateMyMarchResp Allow(Player&, const pb::ValidateMyMarchMsg& request) {
  pb::ValidateMyMarchResp answer;
  answer.set_marchtype(request.marchtype());
  answer.set_result(true);
  return answer;
}

pb::WorldCampTemplatesResp Formations(Player& player, const pb::EmptyReq&) {
  return player.Kept<pb::WorldCampTemplatesResp>();
}

// A formation with a known id replaces the old one, a new id is appended, so ids stay unique. The
// answer is the whole list, not just the saved one.
pb::WorldCampTemplatesResp SaveFormation(Player& player, const pb::CampTemplate& formation) {
  auto& all = *player.Kept<pb::WorldCampTemplatesResp>().mutable_templates();
  auto known = std::ranges::find(all, formation.id(), &pb::CampTemplate::id);
  (known == all.end() ? *all.Add() : *known) = formation;
  return player.Kept<pb::WorldCampTemplatesResp>();
}

const Requests requests{
    {ProtoDef::WORLDMAP_MARCH, Send},
    {ProtoDef::WORLDMAP_MARCH_INT64REQ, CallBack},
    {ProtoDef::WORLDMAP_MARCH_SPEEDUP, SpeedUp},
    {ProtoDef::WORLDMAP_MARCH_TIME, Measure},
    {ProtoDef::RALLY_MARCH_REQ, Find},
    {ProtoDef::CHECK_MYMARCH_ISOK, Allow},
    {ProtoDef::CAMP_TEMPLATE_REQ, Formations},
    {ProtoDef::CAMP_TEMPLATE, SaveFormation},
};

}  // namespace

// ---- the tester's commands

namespace {

// To the nearest monster, field or city, with so many of each kind of soldier.
std::string March(Player& player, std::istringstream& words) {
  using Point = pb::WorldPointMsg;
  using Order = pb::WorldMarchReq;
  // The march type to order, and the type of point to look for. Raid and rally both look for
  // cities and differ just in the order; scout goes to a resource field.
  static const std::map<std::string, std::pair<Order::MarchType, Point::WorldPointType>> errands{
      {"hunt", {Order::ATTACK_MONSTER, Point::MONSTER}},
      {"gather", {Order::GATHER_RESOURCE, Point::RESOURCE}},
      {"raid", {Order::BATTLE, Point::PLAYER_CITY}},
      {"rally", {Order::ALLIANCE_RALLY_BATTLE, Point::PLAYER_CITY}},
      {"scout", {Order::SCOUT, Point::RESOURCE}}};
  std::string name;
  // Stays 0 if no number is typed, and then no soldiers are added to the order.
  int64_t soldiers = 0;
  words >> name >> soldiers;
  auto errand = errands.find(name);
  if (errand == errands.end()) return "no such errand";
  const pb::WorldPointMsg own = WorldMapRules::OwnCity(player);
  const Point* target = nullptr;
  std::vector<Point> near;
  // Three grids to either side of the city, so 7 by 7 or 49 grids are searched.
  constexpr int kReach = 3;
  for (int x = -kReach; x <= kReach; ++x) {
    for (int y = -kReach; y <= kReach; ++y) {
      for (Point& point : WorldMapRules::Grid(player, own.k(), player.state.x() + x * WorldMapRules::kGrid,
                                              player.state.y() + y * WorldMapRules::kGrid)) {
        // The player's own city is a city too, so without the second test a raid would find it at
        // distance 0.
        const bool fits = point.pointtype() == errand->second.second && point.pointid() != own.pointid();
        // A point whose shield still runs is left out; one that has none passes, as its time is 0.
        if (fits && point.shieldtime() <= player.now) near.push_back(std::move(point));
      }
    }
  }
  // The straight line in tiles, not the length of the route that Measure tells.
  auto distance = [&](const Point& point) {
    return std::hypot(point.point().x() - player.state.x(), point.point().y() - player.state.y());
  };
  for (const Point& point : near) {
    // The pointer goes into the vector, so this has to wait until the vector is full: a later
    // push_back could move the points away. Of two equally near points the first is kept.
    if (!target || distance(point) < distance(*target)) target = &point;
  }
  if (!target) return "nothing is near";
  Order order;
  *order.mutable_targetpoint() = target->point();
  order.set_marchtype(errand->second.first);
  for (const pb::UserArmyMsg& army : player.state.armylist().armylist()) {
    // A kind with too few free soldiers is left out, not sent in part. For 100, a kind with 250
    // free sends 100 and one with 80 sends none.
    if (soldiers < 1 || army.freecount() < soldiers) continue;
    order.add_army()->set_armyid(army.armyid());
    order.mutable_army()->rbegin()->set_armynum(soldiers);
  }
  // Calls the marches directly and not the request's Send above, so the test there that ends the
  // shield doesn't run.
  Marches::Send(player, order);
  return "ok";
}

const Command marchCommand{
    "march", "march hunt 100: sends that many of each kind; or gather, raid, rally, scout", March};

}  // namespace
