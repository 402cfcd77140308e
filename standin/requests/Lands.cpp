// The land of the alliances, as the world map asks for it.
#include "standin/world/Lands.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"

namespace {

pb::EmptyResp Tell(Player& player, const pb::EmptyReq&) {
  pb::WorldPushAllianceBuilds all;
  pb::AllianceRangePointsResp own;
  for (const pb::PushAllianceBuild& building : Lands::Buildings(player)) {
    *all.add_builds() = building;
    if (building.aid() != Lands::Own(player)) continue;
    constexpr int kFort = 1220100;
    pb::AllianceBuildingPointResp& range = *own.add_points();
    range.set_k(player.state.serverid());
    range.set_x(building.x());
    range.set_y(building.y());
    range.set_range(building.buildid() == kFort ? 7 : 6);
  }
  player.Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, all);
  player.Push(ProtoDef::PUSH_ALLIANCE_RANGE_POINTS, own);
  return {};
}

const Requests requests{{ProtoDef::ALLIANCE_FORT_LIST, Tell}};

}  // namespace
