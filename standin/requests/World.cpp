// The world map: what stands on it.
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/world/Map.h"

namespace {

pb::EmptyResp Load(Player& player, const pb::WorldPointLoadReq& request) {
  const pb::PointMsg& at = request.point();
  if (request.pushpoint()) {
    pb::WorldPointLoadResp points;
    *points.mutable_reqpoint() = at;
    for (pb::WorldPointMsg& point : WorldMapRules::Grid(player, at.k(), at.x(), at.y())) {
      *points.add_worldpoints() = std::move(point);
    }
    player.Push(ProtoDef::PUSH_MAP_LAOD_WORLDPOINTS, points);
  }
  return {};
}

const Requests requests{{ProtoDef::WORLDMAP_LOADPOINT, Load}};

}  // namespace
