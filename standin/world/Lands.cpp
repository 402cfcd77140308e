/*
 * Knows which alliance buildings stand where and what land they claim. A fixed set is laid out
 * once from shapes and places; each question about the present then adds what the player's
 * alliance has built and drops what Sites reports as gone. Map points, ranges and free places all
 * come from that merged list. Build and TearDown therefore change only the player's saved data and
 * Sites, and tell the client afterwards.
 */
#include "standin/world/Lands.h"

#include <algorithm>
#include <iterator>
#include <map>

#include "data/tables/AllianceTables.h"
#include "data/tables/WorldTables.h"
#include "net/ProtoDef.h"
#include "proto/AllianceMsg.pb.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/world/Map.h"
#include "standin/world/Sites.h"

namespace {

constexpr int kFort = 1220100, kFlag = 1220200, kFood = 1000001;
constexpr int kFortRange = 7, kFlagRange = 6;  // tiles around them that are the alliance's

// In kShapes x and y are steps from the first building; where ToMessage takes one they are tiles
// of the map.
struct Building {
  int x, y, buildId;
};

// Lands of several shapes, by the places of their buildings around the first.
const std::vector<std::vector<Building>> kShapes{
    // A broad one with all kinds of buildings.
    {{0, 0, kFort},
     {14, 1, kFlag},
     {27, -1, kFlag},
     {12, 14, kFlag},
     {-13, 2, kFlag},
     {-1, 14, kFlag},
     {-13, -11, kFlag},
     {2, -13, kFlag},
     {15, -12, kFlag},
     {25, 12, kFlag},
     {14, 27, kFlag},
     {20, 5, 1220300},
     {19, -5, 1220400},
     {-7, -6, 1220500},
     {21, 20, 1220600},
     {9, -7, 1220700},
     {-7, 7, 1220800}},
    // A ring around free land.
    {{0, 0, kFort},
     {14, 0, kFlag},
     {27, 1, kFlag},
     {27, 14, kFlag},
     {26, 27, kFlag},
     {13, 27, kFlag},
     {0, 26, kFlag},
     {0, 13, kFlag},
     {-5, 6, 1220300},
     {32, 8, 1220500}},
    // Two parts that don't touch.
    {{0, 0, kFort}, {14, 3, kFlag}, {-13, -2, kFlag}, {1, 14, kFlag}, {30, 24, kFlag}, {42, 28, kFlag}},
};

// Here shape is an index into kShapes, and x and y are the tile of its first building. Shape 0 at
// 373, 427 puts its first flag, which is 14, 1 away, on 387, 428.
struct Place {
  int alliance, shape, x, y;
};
// The player's city stands on free land. The first ones begin right beside it, where neighbours meet. The Old
// Oaks haven't built anything yet.
constexpr Place kPlaces[] = {
    {9001, 0, 373, 427}, {9004, 0, 336, 338}, {9003, 0, 318, 442}, {9011, 1, 262, 352}, {9001, 2, 400, 360},
    {9003, 2, 240, 470}, {9012, 0, 430, 475}, {9013, 2, 210, 300}, {9014, 1, 160, 620}, {9015, 0, 820, 300},
    {9016, 0, 880, 640}, {9011, 1, 640, 880}, {9012, 0, 380, 900}, {9013, 1, 930, 920}, {9014, 2, 600, 180},
    {9015, 0, 120, 140}, {9016, 2, 1000, 480}};

pb::PushAllianceBuild ToMessage(int alliance, const Building& building, int time) {
  pb::PushAllianceBuild message;
  message.set_x(building.x);
  message.set_y(building.y);
  message.set_buildid(building.buildId);
  message.set_time(time);
  message.set_aid(alliance);
  // One number for each tile, made the same way as for other points of the map. Sites and TearDown
  // recognise a building by it, so the formula can't change in one place alone.
  message.set_pointid(building.x * WorldMapRules::kTiles + building.y);
  return message;
}

// Whose land it is. The player's own may have another tag and flag by now.
pb::AllianceBasicInfo OwnerOf(Player& player, int alliance) {
  if (alliance == Alliances::OwnId(player)) return Alliances::Own(player);
  // An unknown alliance gives an empty message. Points sees the empty tag and leaves the building
  // out.
  return Alliances::Known(alliance).value_or(pb::AllianceBasicInfo());
}

// What an alliance has, by kinds of buildings.
using Counts = std::map<int, int>;

// At this level, and beside what it has.
bool MayAdd(int buildId, int level, const Counts& counts) {
  const auto& kinds = ServerTable<ConfAllianceBuilding>().dict;
  auto* kind = kinds.TryGetValue(buildId);
  auto* allowed = ServerTable<ConfAllianceBuildingAmount>().dict.TryGetValue(level);
  // Without a row for the building or for the level nothing may be added.
  if (!kind || !allowed) return false;
  for (const auto& [other, count] : counts) {
    auto* row = kinds.TryGetValue(other);
    // Buildings of one group exclude each other. The building's own kind is among the counts too,
    // so one that has a group can stand only once. Group 0 means that it has none.
    if (row && count > 0 && kind->Group > 0 && row->Group == kind->Group) return false;
  }
  auto own = counts.find(buildId);
  for (const auto& [id, most] : allowed->BuildNum) {
    // The count must still be below the limit: with 3 allowed, a third may be added and a fourth
    // may not. A kind that the level doesn't list can't be built at all.
    if (id == buildId) return (own == counts.end() ? 0 : own->second) < most;
  }
  return false;
}

// All that stands without the player's doing. Where an alliance can't have another fort, its next land has a
// flag.
std::vector<pb::PushAllianceBuild> Found() {
  std::vector<pb::PushAllianceBuild> buildings;
  std::map<int, Counts> counts;
  // Rises by one for each building, so that no two of them share a time.
  int time = 1'600'000'000;
  for (const Place& place : kPlaces) {
    // Counted by alliance and not by place, so a second land uses up the same limits as the first.
    // The order of kPlaces thus decides which land gets the fort.
    Counts& own = counts[place.alliance];
    // Each alliance in kPlaces must be known to Alliances, otherwise value() throws here.
    const int level = Alliances::Known(place.alliance).value().level();
    for (Building building : kShapes[static_cast<size_t>(place.shape)]) {
      if (building.buildId == kFort && !MayAdd(kFort, level, own)) building.buildId = kFlag;
      // Asked again after the exchange, as flags have a limit as well. What goes beyond it is left
      // out, and the land stays smaller.
      if (!MayAdd(building.buildId, level, own)) continue;
      ++own[building.buildId];
      // A wide one never stands over the edge of a grid.
      auto fit = [&](int at) {
        // Only the last tile of a grid matters: there the second tile of a wide building would lie
        // in the next grid, so it moves back by one. Both tiles then belong to the grid under
        // which BuildingsIn files it.
        const bool isOver =
            building.buildId != kFlag && at % WorldMapRules::kGrid == WorldMapRules::kGrid - 1;
        return isOver ? at - 1 : at;
      };
      buildings.push_back(ToMessage(
          place.alliance, {fit(place.x + building.x), fit(place.y + building.y), building.buildId}, ++time));
    }
  }
  return buildings;
}

// An alliance's field has as much as the best of the others, and never runs out.
void FillField(pb::WorldPointMsg& point, int resource) {
  const ConfMapResource::Item* best = nullptr;
  for (const auto& row : ServerTable<ConfMapResource>().dict) {
    // Among rows of the same level the first one wins.
    if (row.Resource == resource && (!best || row.Level > best->Level)) best = &row;
  }
  // Without any row for this resource the point stays as it was.
  if (!best) return;
  point.set_resourceid(best->Id);
  point.set_amount(best->Capacity);
}

std::pair<int, int> GridOf(int x, int y) {
  return {x / WorldMapRules::kGrid, y / WorldMapRules::kGrid};
}

// With what the player's alliance has built, and without what it has torn down.
std::vector<pb::PushAllianceBuild> AsTheyAre(Player& player, std::vector<pb::PushAllianceBuild> buildings) {
  // The list came by value, so that the shared fixed set stays untouched while this player's
  // changes go in.
  const auto& added = player.Kept<pb::WorldPushAllianceBuilds>().builds();
  buildings.insert(buildings.end(), added.begin(), added.end());
  std::erase_if(buildings, [&](const pb::PushAllianceBuild& building) {
    return Sites::IsGone(player, building.pointid());
  });
  return buildings;
}

std::vector<pb::PushAllianceBuild> BuildingsIn(Player& player, std::pair<int, int> grid) {
  // Sorted by grid once for all players, as the fixed set is the same for each of them.
  static const auto found = [] {
    std::map<std::pair<int, int>, std::vector<pb::PushAllianceBuild>> grids;
    for (pb::PushAllianceBuild& building : Found()) {
      grids[GridOf(building.x(), building.y())].push_back(building);
    }
    return grids;
  }();
  auto known = found.find(grid);
  auto buildings = AsTheyAre(player, known == found.end() ? decltype(known->second)() : known->second);
  // What the player has added comes from all over the map, so it must be sifted by grid here,
  // after the merge.
  std::erase_if(buildings, [&](const pb::PushAllianceBuild& building) {
    return GridOf(building.x(), building.y()) != grid;
  });
  return buildings;
}

}  // namespace

const std::vector<Lands::Alliance>& Lands::Alliances() {
  static const std::vector<Alliance> alliances{{9001, "RED", "Red Canyon"},
                                               {9002, "OAK", "Old Oaks"},
                                               {9003, "SUN", "Sundown Riders"},
                                               {9004, "FOX", "Foxes of the North"}};
  return alliances;
}

const std::vector<pb::PushAllianceBuild>& Lands::FirstBuildings() {
  static const std::vector<pb::PushAllianceBuild> found = Found();
  return found;
}

std::vector<pb::PushAllianceBuild> Lands::Buildings(Player& player) {
  return AsTheyAre(player, FirstBuildings());
}

pb::PushAllianceBuild Lands::OwnAt(Player& player, int x, int y) {
  for (const pb::PushAllianceBuild& building : Buildings(player)) {
    // Only the tile at which the building is registered counts; the second tile of a wide one
    // doesn't find it.
    if (building.x() == x && building.y() == y && building.aid() == Own(player)) return building;
  }
  throw Refusal("no building of the alliance stands there");
}

std::vector<pb::WorldPointMsg> Lands::Points(Player& player, int kingdom, int x, int y) {
  std::vector<pb::WorldPointMsg> points;
  // Alliances build only in the player's own kingdom, so any other shows none of this.
  if (kingdom != player.state.serverid()) return points;
  for (const pb::PushAllianceBuild& building : BuildingsIn(player, GridOf(x, y))) {
    auto* row = ServerTable<ConfAllianceBuilding>().dict.TryGetValue(building.buildid());
    const pb::AllianceBasicInfo owner = OwnerOf(player, building.aid());
    if (!row || owner.tag().empty()) continue;
    pb::WorldPointMsg& point = points.emplace_back();
    const int side = building.buildid() == kFlag ? 1 : 2;
    point.set_pointid(building.pointid());
    point.mutable_point()->set_x(building.x());
    point.mutable_point()->set_y(building.y());
    point.mutable_point()->set_k(kingdom);
    point.set_k(kingdom);
    point.set_pointtype(static_cast<pb::WorldPointMsg::WorldPointType>(row->PointType));
    point.set_width(side);
    point.set_height(side);
    point.set_allianceid(building.aid());
    point.set_atag(owner.tag());
    point.mutable_expandinfo()->set_allianceflag(owner.flag());
    point.set_abuildid(building.buildid());
    point.set_level(1);
    point.set_amount(row->MaxHp);
    // Comes after the defaults, since it works on the finished point, and before the field is
    // filled, which looks at the level once more.
    Sites::Apply(player, point);
    // Resource types count from 1, so that type 1 gives kFood itself and type 2 the number after
    // it.
    if (row->ResourceType > 0 && point.level() > 0) FillField(point, kFood - 1 + row->ResourceType);
  }
  return points;
}

// Looks for a place in two rounds, first for one that covers no neighbour on the screen and then
// for any that is allowed. It only proposes: nothing is stored, and Build checks the order on its
// own.
pb::BuildPositionResp Lands::PlaceFor(Player& player, int buildId) {
  const int side = buildId == kFlag ? 1 : 2;
  std::vector<pb::PushAllianceBuild> own = Buildings(player);
  std::erase_if(own, [&](const pb::PushAllianceBuild& building) { return building.aid() != Own(player); });
  // What others hold stays theirs where a new fort's land reaches into it.
  const std::vector<pb::PushAllianceBuild> all = Buildings(player);
  auto isOthers = [&](int x, int y) {
    return std::ranges::any_of(all, [&](const pb::PushAllianceBuild& one) {
      // A wide building also covers the next tile, so the forbidden strip grows by one: 7 + 2 - 1
      // = 8 around a fort, while a flag beside a flag keeps 6.
      const int reach = (one.buildid() == kFort ? kFortRange : kFlagRange) + side - 1;
      return one.aid() != Own(player) && std::abs(x - one.x()) <= reach && std::abs(y - one.y()) <= reach;
    });
  };
  // A fort begins new land, everything else stands on the alliance's. Its wide name covers no other.
  auto fits = [&](int x, int y) {
    constexpr int kRoom = 10, kBeside = 6;
    // Both distances are added up. From a city at 400, 400 the tile 404, 405 is 9 away, which is
    // less than kRoom and therefore too near.
    auto away = [&](int fromX, int fromY) { return std::abs(x - fromX) + std::abs(y - fromY); };
    return away(player.state.x(), player.state.y()) >= kRoom &&
           std::ranges::all_of(own, [&](auto& one) { return away(one.x(), one.y()) >= kBeside; }) &&
           (buildId == kFort ||
            (!isOthers(x, y) && IsOwnLand(player, x, y) && IsOwnLand(player, x + side - 1, y + side - 1)));
  };
  // Best is one that hides no neighbour.
  constexpr int kGrids = 4;
  // Gathered once before the search, 9 by 9 = 81 grids around the city, because the check below
  // goes through all of it for each tile it is asked about.
  std::vector<pb::WorldPointMsg> near;
  for (int dx = -kGrids; dx <= kGrids; ++dx) {
    for (int dy = -kGrids; dy <= kGrids; ++dy) {
      std::ranges::move(
          WorldMapRules::Grid(player, player.state.serverid(), player.state.x() + dx * WorldMapRules::kGrid,
                              player.state.y() + dy * WorldMapRules::kGrid),
          std::back_inserter(near));
    }
  }
  auto hidesNobody = [&](int x, int y) {
    return fits(x, y) &&
           std::ranges::none_of(near, [&](auto& point) { return WorldMapRules::Covers(x, y, point); });
  };
  auto place = WorldMapRules::FreeNear(player, player.state.x(), player.state.y(), side, hidesNobody);
  if (!place) place = WorldMapRules::FreeNear(player, player.state.x(), player.state.y(), side, fits);
  if (!place) throw Refusal("there is no free place near the city");
  pb::BuildPositionResp proposed;
  proposed.set_buildid(buildId);
  *proposed.mutable_point() = *place;
  return proposed;
}

namespace {

// Whatever stands around is seen as it is now.
void ShowAround(Player& player, int x, int y) {
  // Steps of a whole grid reach the grid of the building and the eight around it, each of them
  // once.
  for (int dx = -1; dx <= 1; ++dx) {
    for (int dy = -1; dy <= 1; ++dy) {
      pb::PointMsg tile;
      tile.set_x(x + dx * WorldMapRules::kGrid);
      tile.set_y(y + dy * WorldMapRules::kGrid);
      tile.set_k(player.state.serverid());
      WorldMapRules::Show(player, tile);
    }
  }
}

}  // namespace

void Lands::Build(Player& player, const pb::WorldAllianceBuildingReq& order) {
  // All that can refuse comes before the first change, so that a refused order leaves nothing half
  // built.
  Alliances::NeedManager(player);
  const int side = order.buildid() == kFlag ? 1 : 2;
  Counts counts;
  // An order for a fort passes by itself. For anything else the alliance needs a fort that is
  // already complete; one still being built isn't enough.
  bool hasFort = order.buildid() == kFort;
  for (const pb::PushAllianceBuild& building : Buildings(player)) {
    if (building.aid() != Own(player)) continue;
    // Unfinished buildings count as well, so the limits can't be passed by placing several at
    // once.
    ++counts[building.buildid()];
    hasFort |= building.buildid() == kFort && Sites::IsComplete(player, building.pointid());
  }
  if (!hasFort) throw Refusal("the fort comes first");
  if (!MayAdd(order.buildid(), Alliances::Own(player).level(), counts)) throw Refusal("no more of these yet");
  if (!WorldMapRules::IsFree(player, order.x(), order.y(), side)) {
    throw Refusal("something stands there", Refusal::NoRoom);
  }
  // Holds just the new building. MergeFrom appends it to those kept, and the same message later
  // tells the client what has been added.
  pb::WorldPushAllianceBuilds added;
  *added.add_builds() =
      ToMessage(Own(player), {order.x(), order.y(), order.buildid()}, static_cast<int>(player.now));
  player.Kept<pb::WorldPushAllianceBuilds>().MergeFrom(added);
  Sites::Begin(player, added.builds(0));
  constexpr int kPlaced = 4;
  pb::AllianceEventLog event;
  event.set_type(kPlaced);
  event.set_whoname(player.state.general().name());
  event.set_buildeid(order.buildid());
  event.set_buildex(order.x());
  event.set_buildey(order.y());
  Alliances::Note(player, std::move(event));
  player.Push(ProtoDef::PUSH_ALLIANCE_BUILD_LIST, added);
  player.Push(ProtoDef::PUSH_ALLIANCE_BUILDING_LIST_UPDATE, pb::EmptyResp());
  // This and the next call read the merged list, so they have to come after the building is
  // stored.
  TellRanges(player);
  ShowAround(player, order.x(), order.y());
}

void Lands::TearDown(Player& player, int x, int y) {
  if (Alliances::RankOf(player) != Alliances::Leader) throw Refusal("only the leader can do that");
  // A copy, taken while the building is still in the list; both Sites and the client need it after
  // the erasing. OwnAt refuses when the tile holds none of the player's alliance.
  pb::WorldPushAllianceBuilds gone;
  *gone.add_builds() = OwnAt(player, x, y);
  auto& added = *player.Kept<pb::WorldPushAllianceBuilds>().mutable_builds();
  const int id = gone.builds(0).pointid();
  // A building of the fixed set isn't in this list, so nothing is erased for it. It can leave the
  // merged list only through Sites.
  added.erase(std::remove_if(added.begin(), added.end(), [=](auto& one) { return one.pointid() == id; }),
              added.end());
  Sites::End(player, gone.builds(0));
  player.Push(ProtoDef::PUSH_REMOVE_ALLIANCE_BUILD, gone);
  player.Push(ProtoDef::PUSH_ALLIANCE_BUILDING_LIST_UPDATE, pb::EmptyResp());
  TellRanges(player);
  ShowAround(player, x, y);
}

std::vector<pb::AllianceBuildingPointResp> Lands::Ranges(Player& player) {
  std::vector<pb::AllianceBuildingPointResp> ranges;
  for (const pb::PushAllianceBuild& building : Buildings(player)) {
    if (building.aid() != Own(player)) continue;
    pb::AllianceBuildingPointResp& range = ranges.emplace_back();
    range.set_k(player.state.serverid());
    range.set_x(building.x());
    range.set_y(building.y());
    // Every building other than the fort claims as much land as a flag.
    range.set_range(building.buildid() == kFort ? kFortRange : kFlagRange);
  }
  return ranges;
}

bool Lands::IsOwnLand(Player& player, int x, int y) {
  // A fort is two tiles wide, so that its land begins one nearer below it.
  auto isInside = [](int at, int from, int range) {
    // A fort at 100 covers 94 to 107, a flag there 94 to 106. The fort is recognised by its range
    // alone, so kFortRange and kFlagRange must stay different.
    return at >= from - (range == kFortRange ? range - 1 : range) && at <= from + range;
  };
  return std::ranges::any_of(Ranges(player), [=](const pb::AllianceBuildingPointResp& land) {
    return isInside(x, land.x(), land.range()) && isInside(y, land.y(), land.range());
  });
}

void Lands::TellRanges(Player& player) {
  pb::AllianceRangePointsResp own;
  // The client gets the full list each time, not just the change.
  for (const pb::AllianceBuildingPointResp& range : Ranges(player)) *own.add_points() = range;
  player.Push(ProtoDef::PUSH_ALLIANCE_RANGE_POINTS, own);
}

int Lands::Own(Player& player) {
  return Alliances::OwnId(player);
}
