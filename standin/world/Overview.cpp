// The mini map, with the player's alliance on it.
#include <algorithm>

#include "net/ProtoDef.h"
#include "proto/AllianceMsg.pb.h"
#include "standin/Requests.h"
#include "standin/world/Lands.h"
#include "standin/world/Map.h"

namespace {

constexpr int kFort = 1220100;

pb::PointMsg PointAt(const Player& player, int x, int y) {
  pb::PointMsg point;
  point.set_x(x);
  point.set_y(y);
  point.set_k(player.state.serverid());
  return point;
}

// The members live around the player; the first one found leads.
pb::WorldMiniMapResp MiniMap(Player& player, const pb::EmptyReq&) {
  pb::WorldMiniMapResp map;
  const int x = player.state.x(), y = player.state.y(), alliance = Lands::Own(player);
  map.set_serverid(player.state.serverid());
  *map.mutable_mypoint() = PointAt(player, x, y);
  // Without an alliance the answer ends here. With 0 the test in the loop would take a city whose
  // allianceid is unset for a member's.
  if (alliance == 0) return map;
  constexpr int kGrid = WorldMapRules::kGrid, kFar = 15 * kGrid, kMost = 50;
  for (int dx = -kFar; dx <= kFar; dx += kGrid) {
    // The limit is looked at before a grid is read, not for each city, so the last grid may carry
    // the list past 50. Once it is full, the remaining rounds of dx end without reading the map.
    for (int dy = -kFar; dy <= kFar && map.memberpoints_size() < kMost; dy += kGrid) {
      for (const pb::WorldPointMsg& point :
           WorldMapRules::Grid(player, player.state.serverid(), x + dx, y + dy)) {
        if (point.pointtype() != pb::WorldPointMsg::PLAYER_CITY || point.allianceid() != alliance) continue;
        *(map.has_leaderpoint() ? map.add_memberpoints() : map.mutable_leaderpoint()) = point.point();
      }
    }
  }
  const auto buildings = Lands::Buildings(player);
  auto fort = std::ranges::find_if(buildings, [&](const pb::PushAllianceBuild& building) {
    return building.aid() == alliance && building.buildid() == kFort;
  });
  // The point stays unset when the alliance has no such building. The iterator points into
  // buildings, so that list must live until here.
  if (fort != buildings.end()) *map.mutable_mainbuildingpoint() = PointAt(player, fort->x(), fort->y());
  return map;
}

const Requests requests{{ProtoDef::MINIMAP_REQ, MiniMap}};

}  // namespace
