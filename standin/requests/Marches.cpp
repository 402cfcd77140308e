// Orders to marches, saved formations, and questions about routes.
#include "standin/world/Marches.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/requests/Shield.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Travellers.h"

namespace {

// Whoever threatens others isn't protected any longer.
pb::WorldMarchReq Send(Player& player, const pb::WorldMarchReq& order) {
  Marches::Send(player, order);
  constexpr int kHostile[] = {pb::WorldMarchReq::SCOUT,
                              pb::WorldMarchReq::BATTLE,
                              pb::WorldMarchReq::GATHER_RESOURCE,
                              pb::WorldMarchReq::ENCAMPMENT,
                              pb::WorldMarchReq::ALLIANCE_RALLY_BATTLE,
                              pb::WorldMarchReq::ALLIANCE_RALLY_ASSEMBLY};
  const pb::WorldPointMsg& target = player.state.marchs().marchs().rbegin()->targetpointinfo();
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

pb::WorldMarchTimeResp Measure(Player& player, const pb::WorldMarchTimeReq& request) {
  pb::MarchPoint there;
  there.set_x(request.x());
  there.set_y(request.y());
  there.set_width(1);
  there.set_height(1);
  if (auto point = WorldMapRules::At(player, player.state.serverid(), request.x(), request.y())) {
    there = PlaceOf(*point);
  }
  const Leg leg = Leg::Between(PlaceOf(WorldMapRules::OwnCity(player)), there);
  pb::WorldMarchTimeResp lengths;
  lengths.set_one(leg.one);
  lengths.set_heitu(leg.black);
  lengths.set_two(leg.two);
  return lengths;
}

pb::WorldMarchResp Find(Player& player, const pb::Int64Req& request) {
  if (const pb::WorldMarchResp* own = Marches::Find(player, request.param())) return *own;
  if (auto seen = Lookout::Find(player, request.param())) return *seen;
  auto other = Travellers::Find(player, request.param());
  if (!other) throw Refusal("no such march");
  return *other;
}

pb::ValidateMyMarchResp Allow(Player&, const pb::ValidateMyMarchMsg& request) {
  pb::ValidateMyMarchResp answer;
  answer.set_marchtype(request.marchtype());
  answer.set_result(true);
  return answer;
}

pb::WorldCampTemplatesResp Formations(Player& player, const pb::EmptyReq&) {
  return player.Kept<pb::WorldCampTemplatesResp>();
}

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
