// What the player sees of the world as a whole: his alliance on the mini map, and how long alliances have
// held the throne and its towers.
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
  if (alliance == 0) return map;
  constexpr int kGrid = WorldMapRules::kGrid, kFar = 15 * kGrid, kMost = 50;
  for (int dx = -kFar; dx <= kFar; dx += kGrid) {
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
  if (fort != buildings.end()) *map.mutable_mainbuildingpoint() = PointAt(player, fort->x(), fort->y());
  return map;
}

pb::KingWarRankListResp Ranking(Player& player, const pb::PointMsg& place) {
  constexpr int kHour = 3600;
  pb::KingWarRankListResp ranking;
  *ranking.mutable_point() = place;
  int hours = 0;
  for (const Lands::Alliance& known : Lands::Alliances()) {
    pb::KingWarRankListItem& item = *ranking.add_ranklist();
    item.mutable_alliance()->set_allianceid(known.id);
    item.mutable_alliance()->set_name(known.name);
    item.mutable_alliance()->set_tag(known.tag);
    item.mutable_alliance()->set_flag(std::to_string(known.id % 10) + "|1|" + std::to_string(known.id % 7) +
                                      "|3");
    item.set_rank(++hours);
    item.set_occupytime(hours * kHour + known.id % 100);
  }
  *ranking.mutable_curroccuoy() = ranking.ranklist(0);
  ranking.mutable_curroccuoy()->set_occupytime(static_cast<int32_t>(player.now) - kHour / 2);
  return ranking;
}

// In the little war the ranking travels as a push.
pb::EmptyResp TellRanking(Player& player, const pb::PointMsg& place) {
  player.Push(ProtoDef::PUSH_LITTLE_THRONE_RANK, Ranking(player, place));
  return {};
}

const Requests requests{{ProtoDef::MINIMAP_REQ, MiniMap},
                        {ProtoDef::KING_BATTLE_OPEN_RANK_UI, Ranking},
                        {ProtoDef::THRONE_OCCUPY_RANK, TellRanking}};

}  // namespace
