/*
 * Works out the marches of other players from the clock instead of storing them. WayOf makes at
 * most one way for a grid, from a city in it to a target near by, and keeps it for the thread; At
 * turns a way and a time into the march as it then stands, or into none. Near, Find, Apply and
 * Tell all build on these two, so they agree on ids and states for the same second. DriveOff takes
 * single marches out, and Watch sets the tile around which Tell reports changes.
 */
#include "standin/world/Travellers.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <set>
#include <utility>

#include "net/ProtoDef.h"
#include "proto/db.pb.h"
#include "standin/Requests.h"
#include "standin/world/Exiles.h"
#include "standin/world/Legs.h"
#include "standin/world/Map.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

constexpr int kGrid = WorldMapRules::kGrid, kGrids = WorldMapRules::kTiles / kGrid;
constexpr int kReach = 4;               // grids from a tile to the cities whose marches may pass it
// The point's part has to stay below this number, or the ids of two rounds could meet. Find takes
// the two parts apart again.
constexpr int64_t kPerRound = 2000000;  // an id is the round and the city's point

// One city's errand, repeated for ever: seconds is the time for one direction, stay the time at
// the target, which is 0 for a hunt, and rest the pause at home before the next round.
struct Way {
  Point from, to;
  March::MarchType type = March::ATTACK_MONSTER;
  int seconds = 0, stay = 0, rest = 0;
  int Round() const { return 2 * seconds + stay + rest; }
};

// An id holds its round, so a march driven off is missing for that round alone, and the city sends
// its next one as usual.
std::set<int64_t>& DrivenOff() {
  static thread_local std::set<int64_t> marches;
  return marches;
}

// A tile of this grid on which soldiers can stay.
std::optional<Point> GroundIn(Player& player, int kingdom, int gridX, int gridY) {
  constexpr int kMiddle = 4;
  const int x = gridX * kGrid + kMiddle, y = gridY * kGrid + kMiddle;
  if (kingdom != player.state.serverid() || !WorldMapRules::IsFree(player, x, y, 1)) return std::nullopt;
  // The grids around are searched as well, since a wide point may reach over the border from one
  // of them.
  for (int dx = -kGrid; dx <= kGrid; dx += kGrid) {
    for (int dy = -kGrid; dy <= kGrid; dy += kGrid) {
      for (const Point& near : WorldMapRules::Grid(player, kingdom, x + dx, y + dy)) {
        if (WorldMapRules::Covers(x, y, near)) return std::nullopt;  // his name would
      }
    }
  }
  Point ground;
  // Find and Watch use the same form of id: x times kTiles, plus y.
  ground.set_pointid(x * WorldMapRules::kTiles + y);
  ground.mutable_point()->set_x(x);
  ground.mutable_point()->set_y(y);
  ground.mutable_point()->set_k(kingdom);
  ground.set_k(kingdom);
  ground.set_width(1);
  ground.set_height(1);
  return ground;
}

// What the marches of the city in this grid go for, if there are any.
std::optional<Way> MakeWay(Player& player, int kingdom, int gridX, int gridY) {
  auto points = [&](int x, int y) { return WorldMapRules::Grid(player, kingdom, x * kGrid, y * kGrid); };
  const int64_t own = player.state.gameuid();
  const std::vector<Point> here = points(gridX, gridY);
  auto city = std::ranges::find_if(here, [=](const Point& point) {
    return point.pointtype() == Point::PLAYER_CITY && point.owner().uid() != own;
  });
  if (city == here.end()) return std::nullopt;
  // Never straight along the grids, where the ways of neighbours would lie on each other.
  constexpr std::array<std::array<int, 2>, 8> kAround = {
      {{1, 1}, {-1, 1}, {1, -2}, {2, 1}, {-1, -1}, {-1, 2}, {-2, -1}, {1, -1}}};
  // All variety comes from the city's point id, so the same land gives the same way whenever it is
  // made. Id 1003 has speed 73, rests 33 seconds, would gather for 223, and begins its search with
  // {2, 1}, the entry at index 3.
  const int turn = city->pointid(), speed = 70 + turn % 40;
  constexpr int kCampers = 5, kStay = 900;  // one in so many cities, and seconds
  // Grid 2, 4 gives 10 and so is a camper, whose ground is sought at {-1, -1}, the entry at index
  // 4. If nobody can stay there, the city goes on to the search below like the others.
  if ((gridX * 3 + gridY) % kCampers == 0) {
    const auto [dx, dy] = kAround[static_cast<size_t>(gridY) % kAround.size()];
    if (auto ground = GroundIn(player, kingdom, gridX + dx, gridY + dy)) {
      const int seconds = Leg::Between(PlaceOf(*city), PlaceOf(*ground)).Seconds(speed);
      return Way{*city, *ground, March::ENCAMPMENT, seconds, kStay, 20 + turn % 90};
    }
  }
  for (size_t i = 0; i < kAround.size(); ++i) {
    const auto [dx, dy] = kAround[(i + static_cast<size_t>(turn)) % kAround.size()];
    for (const Point& target : points(gridX + dx, gridY + dy)) {
      const bool isBeast = target.pointtype() == Point::MONSTER;
      if (!isBeast && target.pointtype() != Point::RESOURCE) continue;
      // What stands near the player's city is left to him.
      constexpr int kHome = 16;
      if (std::hypot(target.point().x() - player.state.x(), target.point().y() - player.state.y()) < kHome)
        continue;
      return Way{*city,
                 target,
                 isBeast ? March::ATTACK_MONSTER : March::GATHER_RESOURCE,
                 Leg::Between(PlaceOf(*city), PlaceOf(target)).Seconds(speed),
                 isBeast ? 0 : 120 + turn % 300,
                 20 + turn % 90};
    }
  }
  return std::nullopt;
}

// While this is set Apply returns at once, so that making one way does not ask for the ways of the
// grids around, whose making could in turn ask for this one.
thread_local bool isMaking = false;  // a way, which is made from the land without those who travel

const std::optional<Way>& WayOf(Player& player, int kingdom, int gridX, int gridY) {
  // A std::map does not move its entries and none is erased here, so the references handed out
  // stay good. A grid without a way is kept too, as an empty value, and is not searched again.
  static thread_local std::map<std::array<int, 3>, std::optional<Way>> ways;
  auto [way, isNew] = ways.try_emplace({kingdom, gridX, gridY});
  if (isNew) {
    // The old value is put back afterwards, not simply false, so that an inner call does not end
    // the making of an outer one.
    const bool wasMaking = std::exchange(isMaking, true);
    way->second = MakeWay(player, kingdom, gridX, gridY);
    isMaking = wasMaking;
  }
  static const std::optional<Way> none;
  // This is asked on each call and not kept with the way, since a city can be exiled after its way
  // was made. Once it stands at another point, the old way no longer counts.
  const Point* exile = way->second ? Exiles::Find(player, way->second->from.owner().uid()) : nullptr;
  return exile && exile->pointid() != way->second->from.pointid() ? none : way->second;
}

// None while it rests at home.
std::optional<March> At(const Way& way, int64_t now) {
  // The shift keeps cities from all setting out in the same second. With a round of 600 seconds,
  // point 1003 is shifted by 403: time 10000 becomes 10403, which is round 17 and 203 seconds into
  // it, so the start was 9797 and the id is 34001003.
  const int64_t shifted = now + way.from.pointid() % way.Round();
  const int64_t round = shifted / way.Round(), passed = shifted % way.Round(), start = now - passed;
  March march;
  march.set_marchid(round * kPerRound + way.from.pointid());
  if (DrivenOff().contains(march.marchid())) return std::nullopt;
  *march.mutable_owner() = way.from.owner();
  march.set_owneruid(way.from.owner().uid());
  march.set_ownername(way.from.owner().name());
  march.set_allianceid(way.from.owner().aid());
  march.set_type(way.type);
  *march.mutable_targetpointinfo() = way.to;
  march.add_heroes(way.from.owner().head());
  constexpr int kTroopLooks[] = {1620003, 1620004, 1620009};
  if (way.from.pointid() % 4 == 0) march.set_armyskinid(kTroopLooks[way.from.pointid() / 4 % 3]);
  int64_t soldiers = 0;
  for (int kind = 1; kind <= 4; ++kind) {
    // Point 1004 can be divided by 2 and by 4, so kinds 1 and 3 are left out. At level 10 there
    // remain 2400 of kind 2 and 4800 of kind 4, together 7200.
    if (way.from.pointid() % (kind + 1) == 0) continue;
    pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
    troop.set_type(kind);
    troop.set_num(way.from.level() * 120 * kind);
    soldiers += troop.num();
  }
  march.set_totalarmy(soldiers);
  const pb::MarchPoint home = PlaceOf(way.from), there = PlaceOf(way.to);
  SetOut(march, March::MARCHING, home, there, start, way.seconds);
  // With a way of 100 seconds, a stay of 300 and a rest of 50, the march goes out until 100, stays
  // until 400, returns until 500 and is at home until 550. With a stay of 0 neither of the next
  // two tests can hold, and it turns back at once.
  if (passed < way.seconds) return march;
  if (passed < way.seconds + way.stay && way.type == March::ENCAMPMENT) {
    march.set_marchstate(March::ENCAMPING);
    march.set_arrivaltime(march.endtime());
    return march;
  }
  if (passed < way.seconds + way.stay) {
    march.set_marchstate(March::GATHERING);
    march.set_gatherspeed(3000);
    march.set_gatherstarttime(march.endtime());
    march.set_initgatherstarttime(march.endtime());
    march.set_gatherendtime(march.endtime() + way.stay);
    return march;
  }
  if (passed >= 2 * way.seconds + way.stay) return std::nullopt;
  SetOut(march, March::RETURNING, there, home, start + way.seconds + way.stay, way.seconds);
  march.set_strokes(way.type == March::GATHER_RESOURCE);
  return march;
}

template<class Use>
void ForEachWay(Player& player, int kingdom, int x, int y, Use&& use) {
  // Nine grids by nine, less those beyond the edge of the map.
  for (int gridX = x / kGrid - kReach; gridX <= x / kGrid + kReach; ++gridX) {
    for (int gridY = y / kGrid - kReach; gridY <= y / kGrid + kReach; ++gridY) {
      if (gridX < 0 || gridY < 0 || gridX >= kGrids || gridY >= kGrids) continue;
      if (const std::optional<Way>& way = WayOf(player, kingdom, gridX, gridY)) use(*way);
    }
  }
}

// The place that the client looks at, and until when it has been told of it.
pb::DBKey2ValueTime& Watched(Player& player) {
  return player.Kept<pb::DBKey2ValueTime>();
}

// The ends and beginnings of their legs since the last time.
void Tell(Player& player) {
  pb::DBKey2ValueTime& watched = Watched(player);
  const int64_t before = watched.time(), kingdom = watched.data().value();
  // Kingdom 0 stands for no watched place, and within the same second there is nothing new to
  // compare.
  if (kingdom == 0 || before == player.now) return;
  // This comes before the pause is judged, so that after a long one the next call compares from
  // here on.
  watched.set_time(player.now);
  constexpr int kMissed = 10;  // seconds; after a longer pause the client asks anew
  if (player.now < before || player.now - before > kMissed) return;
  const int id = watched.data().key();
  ForEachWay(player, static_cast<int>(kingdom), id / WorldMapRules::kTiles, id % WorldMapRules::kTiles,
             [&](const Way& way) {
               // Both moments are worked out afresh, so the state last told need not be kept
               // anywhere.
               auto last = At(way, before), now = At(way, player.now);
               if (now && (!last || last->marchstate() != now->marchstate())) {
                 player.Push(ProtoDef::PUSH_WORLDMARCHRESP, *now);
               } else if (last && !now) {
                 last->set_marchstate(March::ARRIVED_HOME);
                 player.Push(ProtoDef::PUSH_WORLDMARCHRESP, *last);
               }
             });
}

const Due tell(Tell);

}  // namespace

std::vector<pb::WorldMarchResp> Travellers::Near(Player& player, int kingdom, int x, int y) {
  std::vector<March> marches;
  ForEachWay(player, kingdom, x, y, [&](const Way& way) {
    if (auto march = At(way, player.now)) marches.push_back(*std::move(march));
  });
  return marches;
}

std::optional<pb::WorldMarchResp> Travellers::Find(Player& player, int64_t id) {
  // The id leads to the city's tile, the tile to its grid and the grid to its way. At the end the
  // whole id is compared, so that one from an earlier round, or of a city from which no way
  // starts, finds nothing.
  const auto point = static_cast<int>(id % kPerRound);
  const int x = point / WorldMapRules::kTiles, y = point % WorldMapRules::kTiles;
  if (id < kPerRound || x >= WorldMapRules::kTiles) return std::nullopt;
  const std::optional<Way>& way = WayOf(player, player.state.serverid(), x / kGrid, y / kGrid);
  auto march = way ? At(*way, player.now) : std::nullopt;
  return march && march->marchid() == id ? march : std::nullopt;
}

// After this Tell finds the march at neither of its two moments and has no change to report, so
// its end has to be pushed from here.
void Travellers::DriveOff(Player& player, const March& march) {
  DrivenOff().insert(march.marchid());
  March gone = march;
  gone.set_marchstate(March::ARRIVED_HOME);
  player.Push(ProtoDef::PUSH_WORLDMARCHRESP, gone);
}

void Travellers::Apply(Player& player, int gridX, int gridY, std::vector<Point>& points) {
  if (isMaking) return;
  // This equals the longest step in kAround; a longer step there needs a larger number here, or
  // some who stay would not be seen.
  constexpr int kFar = 2;  // grids from a city to what its marches go for
  const int kingdom = player.state.serverid();
  for (int x = std::max(gridX - kFar, 0); x <= std::min(gridX + kFar, kGrids - 1); ++x) {
    for (int y = std::max(gridY - kFar, 0); y <= std::min(gridY + kFar, kGrids - 1); ++y) {
      const std::optional<Way>& way = WayOf(player, kingdom, x, y);
      // Hunts have no stay, so they do not mark a point.
      if (!way || way->stay == 0) continue;
      const pb::PointMsg& tile = way->to.point();
      if (tile.x() / kGrid != gridX || tile.y() / kGrid != gridY) continue;
      const auto march = At(*way, player.now);
      const bool stays =
          march && (march->marchstate() == March::GATHERING || march->marchstate() == March::ENCAMPING);
      if (!stays) continue;
      auto point = std::ranges::find(points, way->to.pointid(), &Point::pointid);
      if (way->type == March::ENCAMPMENT) {
        if (point != points.end()) continue;
        point = points.insert(points.end(), way->to);
        point->set_pointtype(Point::ENCAMPMENT);
        point->set_level(way->from.level());
      }
      // A gatherer's field may be gone from the list, and a point that has a march already keeps
      // it.
      if (point == points.end() || point->marchid() > 0) continue;
      point->set_marchid(march->marchid());
      *point->mutable_owner() = march->owner();
    }
  }
}

void Travellers::Watch(Player& player, int kingdom, int x, int y) {
  pb::DBKey2ValueTime& watched = Watched(player);
  watched.mutable_data()->set_key(x * WorldMapRules::kTiles + y);
  watched.mutable_data()->set_value(kingdom);
  // Marches already under way are not pushed here; Tell sends what changes after this second.
  watched.set_time(player.now);
}
