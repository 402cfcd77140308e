// The player's bookmarks on the world map, and the search for monsters and fields.
#include <algorithm>

#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/world/Map.h"

namespace {

using Bookmarks = pb::WorldCollectListResp;
using Bookmark = pb::PBPointCollect;
using Point = pb::WorldPointMsg;

bool IsSamePlace(const Bookmark& one, const Bookmark& other) {
  return one.k() == other.k() && one.x() == other.x() && one.y() == other.y();
}

Bookmarks List(Player& player, const pb::EmptyReq&) {
  return player.Kept<Bookmarks>();
}

Bookmark Save(Player& player, const Bookmark& wanted) {
  Bookmarks& bookmarks = player.Kept<Bookmarks>();
  auto& points = *bookmarks.mutable_points();
  auto found = std::ranges::find_if(points, [&](auto& one) { return IsSamePlace(one, wanted); });
  Bookmark* known = found == points.end() ? bookmarks.add_points() : &*found;
  *known = wanted;
  known->set_pointid(wanted.x() * WorldMapRules::kTiles + wanted.y());
  known->set_time(static_cast<int32_t>(player.now));
  return *known;
}

Bookmark Delete(Player& player, const pb::WorldCollectDeleteReq& request) {
  auto& points = *player.Kept<Bookmarks>().mutable_points();
  Bookmark last;
  for (const Bookmark& wanted : request.points()) {
    auto known = std::ranges::find_if(points, [&](auto& one) { return IsSamePlace(one, wanted); });
    if (known == points.end()) continue;
    last = *known;
    points.erase(known);
  }
  return last;
}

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

// The nearest to the player's city, ring by ring of the map's grids.
pb::WorldSearchResp Search(Player& player, const pb::WorldSearchReq& request) {
  constexpr int kFarthest = 25;
  pb::WorldSearchResp found;
  found.set_type(request.type());
  const int cityX = player.state.x(), cityY = player.state.y();
  for (int ring = 0; ring <= kFarthest; ++ring) {
    for (int x = -ring; x <= ring; ++x) {
      for (int y = -ring; y <= ring; ++y) {
        if (std::max(std::abs(x), std::abs(y)) != ring) continue;
        for (const Point& point :
             WorldMapRules::Grid(player, player.state.serverid(), cityX + x * WorldMapRules::kGrid,
                                 cityY + y * WorldMapRules::kGrid)) {
          if (!Fits(point, request)) continue;
          found.set_result(1);
          found.set_monsterid(point.monsterid());
          found.set_x(point.point().x());
          found.set_y(point.point().y());
          found.set_resarea(point.width() > 1 ? 0 : 1);
          return found;
        }
      }
    }
  }
  return found;
}

const Requests requests{{ProtoDef::COLLECT_REP, List},
                        {ProtoDef::COLLECT_ADD, Save},
                        {ProtoDef::COLLECT_UPDATE, Save},
                        {ProtoDef::COLLECT_DELETE, Delete},
                        {ProtoDef::WORLD_MONSTER_SEARCH, Search}};

}  // namespace
