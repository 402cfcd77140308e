#include "standin/world/Search.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/world/Map.h"

namespace {

using Point = pb::WorldPointMsg;

// What is searched for: 1 a monster, 2 to 5 fields of the four resources, 6 a camp.
bool Fits(const Point& point, const pb::WorldSearchReq& request) {
  constexpr int kMonster = 1, kFarm = 2, kCamp = 6, kFood = 1000001;
  if (request.type() == kMonster) {
    if (point.pointtype() != Point::MONSTER) return false;
    auto* row = ServerTable<ConfMapMonster>().dict.TryGetValue(point.monsterid());
    return row && row->Level == request.level();
  }
  if (request.type() == kCamp) {
    if (point.pointtype() != Point::RALLY_BOSS) return false;
    auto* row = ServerTable<ConfMapBanditGroup>().dict.TryGetValue(point.monsterid());
    return row && row->Level == request.level();
  }
  if (point.pointtype() != Point::RESOURCE) return false;
  auto* row = ServerTable<ConfMapResource>().dict.TryGetValue(point.resourceid());
  // Quests lead to the search before the client has asked for the level that fits him.
  return row && row->Level == std::max(request.level(), 1) && row->Resource - kFood == request.type() - kFarm;
}

// Nobody stays there, and no own march is on its way: whoever followed it would find nothing.
bool IsLeft(const Player& player, const Point& point) {
  return point.marchid() == 0 &&
         std::ranges::none_of(player.state.marchs().marchs(), [&](const pb::WorldMarchResp& march) {
           return march.targetpoint().x() == point.point().x() &&
                  march.targetpoint().y() == point.point().y();
         });
}

const Requests requests{{ProtoDef::WORLD_MONSTER_SEARCH, SearchMap}};

}  // namespace

// Ring by ring of the map's grids, until whatever comes next is farther away.
pb::WorldSearchResp SearchMap(Player& player, const pb::WorldSearchReq& request) {
  constexpr int kFarthest = 25;
  pb::WorldSearchResp found;
  found.set_type(request.type());
  const int cityX = player.state.x(), cityY = player.state.y();
  double nearest = std::numeric_limits<double>::max();
  for (int ring = 0; ring <= kFarthest && (ring - 1) * WorldMapRules::kGrid < nearest; ++ring) {
    for (int x = -ring; x <= ring; ++x) {
      for (int y = -ring; y <= ring; ++y) {
        if (std::max(std::abs(x), std::abs(y)) != ring) continue;
        for (const Point& point :
             WorldMapRules::Grid(player, player.state.serverid(), cityX + x * WorldMapRules::kGrid,
                                 cityY + y * WorldMapRules::kGrid)) {
          const double distance = std::hypot(point.point().x() - cityX, point.point().y() - cityY);
          if (distance >= nearest || !Fits(point, request) || !IsLeft(player, point)) continue;
          nearest = distance;
          found.set_result(1);
          found.set_monsterid(point.monsterid());
          found.set_x(point.point().x());
          found.set_y(point.point().y());
          found.set_resarea(point.width() > 1 ? 0 : 1);
        }
      }
    }
  }
  return found;
}
