/*
 * Works out the wars around the player from the clock and from the cities near him. Near reads the
 * neighbourhood and keeps it for the thread, SidesOf parts its unshielded cities into friends and
 * foes, and the Add functions derive from the time which marches are under way between them. Look
 * gathers those marches, and History uses the same sides for battles of the past. In the player's
 * kept data are the battles that Remember adds and the buildings last told of, which TellBuildings
 * compares with the present state.
 */
#include "standin/world/Wars.h"

#include <algorithm>
#include <array>

#include "data/tables/AllianceTables.h"
#include "data/tables/EventWarTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/alliance/Alliances.h"
#include "standin/world/Exiles.h"
#include "standin/world/Lands.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Rallies.h"
#include "standin/world/Sites.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

constexpr int kMinute = 60;
constexpr int64_t kFirstId = int64_t{1} << 50;  // above those of all other marches

// ---- who fights

// Of others, and of bandits.
struct Neighbours {
  std::vector<Point> cities, camps;
};

// Reading 81 grids is costly, so the result is kept until the city's place or the point of the
// last exile changes. The list is one for the whole thread, and the next reading replaces it.
const Neighbours& Near(Player& player) {
  static thread_local Neighbours near;
  static thread_local std::array<int, 4> around{};
  const Point own = WorldMapRules::OwnCity(player);
  const auto& exiles = Exiles::All(player);
  const int lastExile = exiles.empty() ? 0 : exiles.rbegin()->pointid();
  const std::array here{own.k(), own.point().x(), own.point().y(), lastExile};
  // The new key is stored and the old one compared in the same step, so the reading below happens
  // once for each change.
  if (std::exchange(around, here) == here) return near;
  near = {};
  constexpr int kReach = 4;
  for (int x = -kReach; x <= kReach; ++x) {
    for (int y = -kReach; y <= kReach; ++y) {
      for (Point& point : WorldMapRules::Grid(player, own.k(), own.point().x() + x * WorldMapRules::kGrid,
                                              own.point().y() + y * WorldMapRules::kGrid)) {
        const bool isOther =
            point.pointtype() == Point::PLAYER_CITY && point.owner().uid() != own.owner().uid();
        if (isOther) {
          near.cities.push_back(std::move(point));
        } else if (point.pointtype() == Point::RALLY_BOSS) {
          near.camps.push_back(std::move(point));
        }
      }
    }
  }
  return near;
}

// Any number fits, since it wraps around: with three friends, number 5 is the one at index 2. An
// empty side would mean a division by zero, so callers have to test both lists first.
struct Sides {
  std::vector<Point> friends, foes;
  const Point& Friend(size_t number) const { return friends[number % friends.size()]; }
  const Point& Foe(size_t number) const { return foes[number % foes.size()]; }
};

// Without an alliance, or without members near, there is no war.
Sides SidesOf(Player& player) {
  Sides sides;
  const int own = Lands::Own(player);
  if (own == 0) return sides;
  // Whoever is in another alliance, or in none, counts as a foe. The cities are copied, so the
  // sides stay good when the kept list is read anew.
  for (const Point& city : Wars::CitiesNear(player)) {
    if (city.shieldtime() > player.now) continue;  // neither attacks nor can be attacked
    (city.owner().aid() == own ? sides.friends : sides.foes).push_back(city);
  }
  return sides;
}

// ---- what happens

// Number `place` of what goes on at this time, begun at `start`.
March Make(int64_t start, int place, March::MarchType type, const Point& from, const Point& to, int seconds) {
  constexpr int kPlaces = 100, kSoldiers = 1500;
  March march;
  // The same start and place give the same id, so a march can be built anew at each look and still
  // be known as the same one. The place has to stay below 100, or it would run into the ids of the
  // next second; the highest here is 94, the rally at 88 with six members.
  march.set_marchid(kFirstId + start * kPlaces + place);
  march.set_type(type);
  *march.mutable_owner() = from.owner();
  march.set_owneruid(from.owner().uid());
  march.set_ownername(from.owner().name());
  march.set_allianceid(from.owner().aid());
  march.set_targetuid(to.owner().uid());
  *march.mutable_targetpointinfo() = to;
  march.add_heroes(from.owner().head());
  pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
  // Place 20, for example, has 2900 soldiers of type 1.
  troop.set_type(1 + place % 4);
  troop.set_num(kSoldiers + place * 70);
  march.set_totalarmy(troop.num());
  SetOut(march, March::MARCHING, PlaceOf(from), PlaceOf(to), start, seconds);
  return march;
}

// Single marches: each sets out again after its period.
struct Errand {
  March::MarchType type;
  bool isFoes, isAtFoes;
  size_t from, to;  // their numbers on their sides
  int seconds, period;
};
constexpr Errand kErrands[] = {
    {March::BATTLE, true, false, 0, 0, 4 * kMinute, 9 * kMinute},
    {March::SCOUT, false, true, 1, 1, 2 * kMinute, 7 * kMinute},
    {March::ALLIANCE_REINFORCE, false, false, 2, 0, 4 * kMinute, 8 * kMinute},
};

void AddErrands(int64_t now, const Sides& sides, Lookout::Marches& seen) {
  int place = 0;
  for (const Errand& errand : kErrands) {
    // Counted before the tests, so that each errand keeps its number, and with it its id, whether
    // or not the others are under way.
    ++place;
    // The battle fills 240 of every 540 seconds: at time 1200 it is 120 seconds in and began at
    // 1080, while at 1000 the count is 460 and there is none.
    const int64_t passed = now % errand.period;
    if (passed >= errand.seconds) continue;
    const Point& from = errand.isFoes ? sides.Foe(errand.from) : sides.Friend(errand.from);
    const Point& to = errand.isAtFoes ? sides.Foe(errand.to) : sides.Friend(errand.to);
    // The reinforcement goes from friend 2 to friend 0, which are the same city when there are
    // only one or two friends.
    if (from.pointid() == to.pointid()) continue;
    seen.push_back(Make(now - passed, place, errand.type, from, to, errand.seconds));
  }
}

// Barbarians come from the wild.
void AddBarbarians(int64_t now, const Sides& sides, Lookout::Marches& seen) {
  constexpr int kSeconds = 6 * kMinute, kPeriod = 10 * kMinute, kPlace = 10, kFar = 25;
  const auto& rows = ServerTable<ConfEventGangMonster>().dict;
  const int64_t passed = now % kPeriod, start = now - passed;
  if (passed >= kSeconds || rows.empty()) return;
  // The number of the period picks both the row and the target, so neither changes during the
  // march. Time 6100 is in period 10: of four rows that takes the one at index 2, and of three
  // friends the one at index 1.
  const auto& row = *(rows.begin() + static_cast<int>(now / kPeriod % static_cast<int64_t>(rows.size())));
  const Point& target = sides.Friend(static_cast<size_t>(now / kPeriod));
  // This point is made up for the march alone: a place 25 tiles towards lower x, but not below 0,
  // and the row's id as its owner.
  Point camp;
  camp.mutable_point()->set_x(std::max(target.point().x() - kFar, 0));
  camp.mutable_point()->set_y(target.point().y());
  camp.mutable_owner()->set_uid(row.Id);
  March march = Make(start, kPlace, March::RALLY_BOSS_ATTACK, camp, target, kSeconds);
  // Make added the head of the owner as a hero, and this owner has none.
  march.clear_heroes();
  seen.push_back(march);
}

// Soldiers of a type that the army has already are added to its entry, others get a new one. The
// rally at place 20 has 2900 of type 1 and its member at place 24 brings 3180 of the same, which
// makes one entry of 6080.
void Unite(March& army, const March& other) {
  for (const pb::WorldMarchThumbnail& troop : other.thumbnail()) {
    auto same = std::ranges::find(*army.mutable_thumbnail(), troop.type(), &pb::WorldMarchThumbnail::type);
    same == army.thumbnail().end() ? void(*army.add_thumbnail() = troop)
                                   : same->set_num(same->num() + troop.num());
  }
  army.set_totalarmy(army.totalarmy() + other.totalarmy());
}

constexpr int kSuperRally = 76;  // the number of one that takes in troops on its way

// A rally gathers, one member a minute, and then marches as one army. Friends of its target come to help him.
void AddRally(int64_t now, int place, const Point& leader, const Point& target,
              const std::vector<Point>& others, const std::vector<Point>& helpers, Lookout::Marches& seen) {
  constexpr int kGathers = 10 * kMinute, kMarches = 3 * kMinute, kPeriod = 16 * kMinute;
  constexpr size_t kMost = 6;
  // Three minutes for each place set the rallies apart. When the time is a multiple of 960, the
  // one at place 20 is 720 seconds in and marches, while the one at 76 is 240 seconds in and still
  // gathers.
  const int64_t shifted = now + place * 3 * kMinute, passed = shifted % kPeriod, start = now - passed;
  if (passed > kGathers + kMarches) return;  // the moment of the fight belongs to it
  const bool isGathering = passed < kGathers;
  const bool isAtCamp = target.pointtype() == Point::RALLY_BOSS;
  March rally = Make(isGathering ? start : start + kGathers, place,
                     isAtCamp ? March::RALLY_BOSS : March::ALLIANCE_RALLY_BATTLE, leader, target,
                     isGathering ? kGathers : kMarches);
  rally.set_rallytype(place == kSuperRally ? 1 : 0);
  if (isAtCamp && target.rallybossidlist_size() > 0) rally.set_rallybossid(target.rallybossidlist(0));
  // Once the rally marches, Make has built its id from the later start. This goes back to the
  // first start, so that the id stays the same through both parts, and it has to happen before the
  // members take it as their team.
  rally.set_marchid(kFirstId + start * 100 + place);
  Rallies::SetTimes(rally, start, start + kGathers);
  // They set out a minute apart, at most six, and each is timed to arrive when the gathering ends.
  // After 200 seconds there are three, begun at 60, 120 and 180, with ways of 540, 480 and 420
  // seconds.
  auto comes = [&](const std::vector<Point>& from, const Point& except, March::MarchType type,
                   March::MarchState state, const Point& to, int64_t team) {
    Lookout::Marches members;
    size_t count = 0;
    for (const Point& city : from) {
      if (city.pointid() == except.pointid()) continue;
      const int64_t since = start + static_cast<int64_t>(++count) * kMinute;
      if (count > kMost || since > now) break;
      members.push_back(Make(since, ++place, type, city, to, static_cast<int>(start + kGathers - since)));
      members.back().set_marchstate(state);
      members.back().set_teamid(team);
    }
    return members;
  };
  const Lookout::Marches members =
      comes(others, leader, isAtCamp ? March::RALLY_BOSS_JOINER : March::ALLIANCE_RALLY_ASSEMBLY,
            March::RALLY_ASSEMBLING, leader, rally.marchid());
  // The last member sets out after six minutes and the gathering takes ten, so the members are
  // complete here. They become part of the army and are no longer listed by themselves.
  if (!isGathering) {
    for (const March& member : members) Unite(rally, member);
    return seen.push_back(rally);
  }
  rally.set_marchstate(March::RALLY_ASSEMBLED);
  seen.push_back(rally);
  std::ranges::copy(members, std::back_inserter(seen));
  std::ranges::copy(comes(helpers, target, March::ALLIANCE_REINFORCE, March::ENCAMPING, target, 0),
                    std::back_inserter(seen));
}

// ---- the alliance's buildings

pb::WatchTowerBuild Describe(const pb::PushAllianceBuild& building) {
  auto* row = ServerTable<ConfAllianceBuilding>().dict.TryGetValue(building.buildid());
  pb::WatchTowerBuild seen;
  seen.set_x(building.x());
  seen.set_y(building.y());
  seen.set_buildid(building.buildid());
  // The hit points are those of the table, not of this building, and 0 if the table has no row for
  // it.
  seen.set_buildhp(row ? row->InitialHp : 0);
  seen.set_allianceid(building.aid());
  return seen;
}

void TellBuildings(Player& player) {
  auto& told = *player.Kept<pb::LoginPushMsg>().mutable_watchbuildlist();
  std::vector<pb::WatchTowerBuild> seen;
  if (const auto neglected = Sites::Neglected(player)) seen.push_back(Describe(*neglected));
  auto isSame = [](const pb::WatchTowerBuild& a, const pb::WatchTowerBuild& b) {
    return a.x() == b.x() && a.y() == b.y() && a.buildhp() == b.buildhp();
  };
  if (std::ranges::equal(told, seen, isSame)) return;
  // What was told before is taken away first, by 0 hit points. In the other order this would also
  // remove a building that stands where it stood and has only changed its hit points.
  for (pb::WatchTowerBuild& gone : told) {
    gone.set_buildhp(0);
    player.Push(ProtoDef::PUSH_NEW_WATCH_TOWER_BUILD, gone);
  }
  told.Assign(seen.begin(), seen.end());
  for (const pb::WatchTowerBuild& building : seen)
    player.Push(ProtoDef::PUSH_NEW_WATCH_TOWER_BUILD, building);
}

void Look(Player& player, Lookout::Marches& seen) {
  const Sides sides = SidesOf(player);
  // Friend and Foe divide by the size of their lists, so nothing below may run while one is empty.
  if (sides.friends.empty() || sides.foes.empty()) return;
  AddErrands(player.now, sides, seen);
  AddBarbarians(player.now, sides, seen);
  AddRally(player.now, 20, sides.Friend(1), sides.Foe(2), sides.friends, sides.foes, seen);
  AddRally(player.now, 40, sides.Foe(3), sides.Friend(2), sides.foes, sides.friends, seen);
  // One of the first and this gathers at any time.
  AddRally(player.now, kSuperRally, sides.Friend(3), sides.Foe(5), sides.friends, sides.foes, seen);
  if (!Near(player).camps.empty()) {
    // The empty list means that nobody comes to help the camp.
    AddRally(player.now, 88, sides.Friend(2), Near(player).camps.front(), sides.friends, {}, seen);
  }
}

// ---- history

// The player's own battles, and those of others in the last hours.
pb::AllianceCampHistoriesResp History(Player& player, const pb::EmptyReq&) {
  // This is a copy, so the battles worked out below go into the answer but not into the kept data.
  pb::AllianceCampHistoriesResp all = player.Kept<pb::AllianceCampHistoriesResp>();
  const Sides sides = SidesOf(player);
  if (sides.friends.empty() || sides.foes.empty()) return all;
  constexpr std::array kTypes{1, 2, 3, 2, 7, 1, 5, 1};
  constexpr int kCount = 12, kApart = 37 * kMinute;
  // Steps of 37 minutes are counted from time 0, so a battle has the same number, sides and time
  // at each request while the cities stay the same. None lies in the future, and with each step
  // the oldest makes way for a new one.
  const int64_t latest = player.now / kApart;
  for (int64_t number = latest; number > latest - kCount; --number) {
    const auto place = static_cast<size_t>(number);
    // Number 1004 takes index 4, which is type 7, the one type here that sets two friends against
    // each other. It is not divisible by 3, so its result is 0.
    const int type = kTypes[place % kTypes.size()];
    const Point& owner = sides.Friend(place);
    const Point& other = type == 7 ? sides.Friend(place + 1) : sides.Foe(place);
    pb::AllianceCampHistory& battle = *all.add_histories();
    battle.set_owneruid(owner.owner().uid());
    battle.set_ownername(owner.owner().name());
    battle.set_type(type);
    battle.set_targetuid(other.owner().uid());
    battle.set_targetname(other.owner().name());
    battle.set_targettag(other.owner().tag());
    battle.set_result(number % 3 == 0 ? 1 : 0);
    battle.set_time(static_cast<int32_t>(number * kApart));
  }
  return all;
}

const Lookout lookout(Look);
const Due due(TellBuildings);
const Requests requests{{ProtoDef::WATCH_TOWER_HISTORY, History}};

}  // namespace

// The reference is to the thread's kept list, so it should not be held until a later call, which
// may fill that list anew.
const std::vector<pb::WorldPointMsg>& Wars::CitiesNear(Player& player) {
  return Near(player).cities;
}

void Wars::Remember(Player& player, const pb::WorldMarchResp& raid, bool isHeld) {
  constexpr int kDefence = 2, kMost = 30;
  auto& battles = *player.Kept<pb::AllianceCampHistoriesResp>().mutable_histories();
  // New battles go to the end, so the first is the oldest. One leaves for each that comes, which
  // keeps the list at 30 or fewer.
  if (battles.size() >= kMost) battles.DeleteSubrange(0, 1);
  pb::AllianceCampHistory& battle = *battles.Add();
  battle.set_owneruid(player.state.gameuid());
  battle.set_ownername(player.state.general().name());
  battle.set_type(kDefence);
  battle.set_targetuid(raid.owneruid());
  battle.set_targetname(raid.ownername());
  battle.set_targettag(raid.owner().tag());
  // The player is the owner and the raider the target, although it was the raider who attacked; 1
  // means that the city was not held.
  battle.set_result(isHeld ? 0 : 1);
  battle.set_time(static_cast<int32_t>(player.now));
  Alliances::NoteDefence(player, raid);
}
