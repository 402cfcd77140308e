// The player's bookmarks on the world map.
#include <algorithm>

#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/world/Map.h"

namespace {

using Bookmarks = pb::WorldCollectListResp;
using Bookmark = pb::PBPointCollect;

bool IsSamePlace(const Bookmark& one, const Bookmark& other) {
  return one.k() == other.k() && one.x() == other.x() && one.y() == other.y();
}

Bookmarks List(Player& player, const pb::EmptyReq&) {
  return player.Kept<Bookmarks>();
}

// Serves both adding and updating: a bookmark at the same place is overwritten, so no place is
// listed twice.
Bookmark Save(Player& player, const Bookmark& wanted) {
  Bookmarks& bookmarks = player.Kept<Bookmarks>();
  auto& points = *bookmarks.mutable_points();
  auto found = std::ranges::find_if(points, [&](auto& one) { return IsSamePlace(one, wanted); });
  Bookmark* known = found == points.end() ? bookmarks.add_points() : &*found;
  *known = wanted;
  // Set after the copy, which would otherwise bring in the client's own id and time. The id joins
  // both coordinates in one number: x 3 and y 5 make 3 * kTiles + 5.
  known->set_pointid(wanted.x() * WorldMapRules::kTiles + wanted.y());
  known->set_time(static_cast<int32_t>(player.now));
  return *known;
}

Bookmark Delete(Player& player, const pb::WorldCollectDeleteReq& request) {
  auto& points = *player.Kept<Bookmarks>().mutable_points();
  // The reply has room for one bookmark, so it carries the last one deleted, or an empty one if
  // none matched. Places that aren't known are skipped.
  Bookmark last;
  for (const Bookmark& wanted : request.points()) {
    auto known = std::ranges::find_if(points, [&](auto& one) { return IsSamePlace(one, wanted); });
    if (known == points.end()) continue;
    last = *known;
    points.erase(known);
  }
  return last;
}

const Requests requests{{ProtoDef::COLLECT_REP, List},
                        {ProtoDef::COLLECT_ADD, Save},
                        {ProtoDef::COLLECT_UPDATE, Save},
                        {ProtoDef::COLLECT_DELETE, Delete}};

}  // namespace
