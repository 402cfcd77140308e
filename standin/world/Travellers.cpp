#include "standin/world/Travellers.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <map>

#include "net/ProtoDef.h"
#include "proto/db.pb.h"
#include "standin/Requests.h"
#include "standin/world/Legs.h"
#include "standin/world/Map.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

constexpr int kGrid = WorldMapRules::kGrid, kGrids = WorldMapRules::kTiles / kGrid;
constexpr int kReach = 4;               // grids from a tile to the cities whose marches may pass it
constexpr int64_t kPerRound = 2000000;  // an id is the round and the city's point

struct Way {
  Point from, to;
  int seconds = 0, stay = 0, rest = 0;
  int Round() const { return 2 * seconds + stay + rest; }
};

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
  const int turn = city->pointid();
  for (size_t i = 0; i < kAround.size(); ++i) {
    const auto [dx, dy] = kAround[(i + static_cast<size_t>(turn)) % kAround.size()];
    for (const Point& target : points(gridX + dx, gridY + dy)) {
      const bool isBeast = target.pointtype() == Point::MONSTER;
      if (!isBeast && target.pointtype() != Point::RESOURCE) continue;
      // What stands near the player's city is left to him.
      constexpr int kHome = 16;
      if (std::hypot(target.point().x() - player.state.x(), target.point().y() - player.state.y()) < kHome)
        continue;
      const int speed = 70 + turn % 40;
      return Way{*city, target, Leg::Between(PlaceOf(*city), PlaceOf(target)).Seconds(speed),
                 isBeast ? 0 : 120 + turn % 300, 20 + turn % 90};
    }
  }
  return std::nullopt;
}

const std::optional<Way>& WayOf(Player& player, int kingdom, int gridX, int gridY) {
  static thread_local std::map<std::array<int, 3>, std::optional<Way>> ways;
  auto [way, isNew] = ways.try_emplace({kingdom, gridX, gridY});
  if (isNew) way->second = MakeWay(player, kingdom, gridX, gridY);
  return way->second;
}

// None while it rests at home.
std::optional<March> At(const Way& way, int64_t now) {
  const int64_t shifted = now + way.from.pointid() % way.Round();
  const int64_t round = shifted / way.Round(), passed = shifted % way.Round(), start = now - passed;
  March march;
  march.set_marchid(round * kPerRound + way.from.pointid());
  *march.mutable_owner() = way.from.owner();
  march.set_owneruid(way.from.owner().uid());
  march.set_ownername(way.from.owner().name());
  march.set_allianceid(way.from.owner().aid());
  march.set_type(way.stay > 0 ? March::GATHER_RESOURCE : March::ATTACK_MONSTER);
  *march.mutable_targetpointinfo() = way.to;
  march.add_heroes(way.from.owner().head());
  constexpr int kTroopLooks[] = {1620003, 1620004, 1620009};
  if (way.from.pointid() % 4 == 0) march.set_armyskinid(kTroopLooks[way.from.pointid() / 4 % 3]);
  int64_t soldiers = 0;
  for (int kind = 1; kind <= 4; ++kind) {
    if (way.from.pointid() % (kind + 1) == 0) continue;
    pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
    troop.set_type(kind);
    troop.set_num(way.from.level() * 120 * kind);
    soldiers += troop.num();
  }
  march.set_totalarmy(soldiers);
  const pb::MarchPoint home = PlaceOf(way.from), there = PlaceOf(way.to);
  SetOut(march, March::MARCHING, home, there, start, way.seconds);
  if (passed < way.seconds) return march;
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
  march.set_strokes(way.stay > 0);
  return march;
}

template<class Use>
void ForEachWay(Player& player, int kingdom, int x, int y, Use&& use) {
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
  if (kingdom == 0 || before == player.now) return;
  watched.set_time(player.now);
  constexpr int kMissed = 10;  // seconds; after a longer pause the client asks anew
  if (player.now < before || player.now - before > kMissed) return;
  const int id = watched.data().key();
  ForEachWay(player, static_cast<int>(kingdom), id / WorldMapRules::kTiles, id % WorldMapRules::kTiles,
             [&](const Way& way) {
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
  const auto point = static_cast<int>(id % kPerRound);
  const int x = point / WorldMapRules::kTiles, y = point % WorldMapRules::kTiles;
  if (id < kPerRound || x >= WorldMapRules::kTiles) return std::nullopt;
  const std::optional<Way>& way = WayOf(player, player.state.serverid(), x / kGrid, y / kGrid);
  auto march = way ? At(*way, player.now) : std::nullopt;
  return march && march->marchid() == id ? march : std::nullopt;
}

void Travellers::Watch(Player& player, int kingdom, int x, int y) {
  pb::DBKey2ValueTime& watched = Watched(player);
  watched.mutable_data()->set_key(x * WorldMapRules::kTiles + y);
  watched.mutable_data()->set_value(kingdom);
  watched.set_time(player.now);
}
