/*
 * Sends a neighbour's army against the player's city, lets it fight there and brings it home. One
 * march is kept for this with the player: Begin fills it and sends it out, Go turns it round at
 * the city, after a fight if no shield is up, and Rest empties it at the end, except for the time
 * from which the next pause counts. The fight goes through Raids::Defend, which weighs the
 * strength at home before it takes the losses.
 */
#include "standin/world/Raids.h"

#include <algorithm>
#include <cmath>

#include "standin/Buffs.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/mail/MarchReports.h"
#include "standin/requests/Hospital.h"
#include "standin/requests/Shield.h"
#include "standin/requests/Statistics.h"
#include "standin/requests/Wall.h"
#include "standin/rules/TroopRules.h"
#include "standin/world/Guests.h"
#include "standin/world/Lands.h"
#include "standin/world/Legs.h"
#include "standin/world/Lookout.h"
#include "standin/world/Map.h"
#include "standin/world/Traces.h"
#include "standin/world/Wars.h"

namespace {

using March = pb::WorldMarchResp;

constexpr int kMinute = 60;
constexpr int kPause = 15 * kMinute;  // after a login or the last raid

// The one that is under way. Between two raids it only keeps when the last one ended.
March& Raid(Player& player) {
  return player.Kept<March>();
}
bool IsUnderWay(Player& player) {
  return Raid(player).marchid() != 0;
}
void Rest(Player& player) {
  Raid(player).Clear();
  Raid(player).set_endtime(static_cast<int32_t>(player.now));
}

// ---- the fight

double PowerOfWall(const Player& player) {
  constexpr double kForALevel = 200;
  constexpr int kGate = 2;
  return kForALevel * player.BuildingLevel(kGate);
}

// The heroes who guard it, as far as they are at home.
google::protobuf::RepeatedField<int> OnWall(const Player& player) {
  const pb::UserWallMsg& wall = player.state.userwall();
  google::protobuf::RepeatedField<int> heroes;
  // Going through the heroes he owns means that a slot naming none of them adds nobody, and a hero
  // named in two slots counts once.
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist()) {
    const auto guards = {wall.hero1(), wall.hero2(), wall.hero3(), wall.hero4()};
    if (std::ranges::count(guards, hero.heroid()) > 0 && !hero.march()) heroes.Add(hero.heroid());
  }
  return heroes;
}

Battles::Units SoldiersAtHome(const Player& player) {
  Battles::Units units;
  for (const pb::UserArmyMsg& army : player.state.armylist().armylist()) {
    if (army.freecount() > 0) *units.Add() = Battles::Unit(army.armyid(), army.freecount(), 0, 0);
  }
  return units;
}

// Most of those who fall reach the hospital.
Battles::Units LoseAtHome(Player& player, double part) {
  constexpr int kWounded = 7000;  // of 10,000
  Battles::Units units;
  double power = 0;
  for (int i = 0; i < player.state.armylist().armylist_size(); ++i) {
    pb::UserArmyMsg& army = *player.state.mutable_armylist()->mutable_armylist(i);
    const int64_t number = army.freecount();
    // Rounded down, so a small troop may come off whole: 0.02 of 40 soldiers is 0.8, and none
    // falls. Such a kind is still listed among the units, with no losses.
    const auto gone = static_cast<int64_t>(part * static_cast<double>(number));
    const int64_t wounded = Hospital::Take(player, army, gone, kWounded);
    if (number > 0) *units.Add() = Battles::Unit(army.armyid(), number, wounded, gone - wounded);
    if (gone < 1) continue;
    power += TroopRules::PowerOf(army.armyid(), gone - wounded);
    Statistics::CountFallen(player, gone);
    player.Give(army.armyid(), -gone);
  }
  // The wounded cost no power, as the sum counts the dead alone. The loss is held to what the
  // player has.
  player.GivePower(-std::min(static_cast<int64_t>(power), player.state.power()));
  return units;
}

// What the warehouse protects stays there.
Amounts Plunder(Player& player) {
  constexpr int64_t kPart = 20, kMost = 50000;  // one in so many, and never more
  Amounts taken;
  for (int resource : {1000001, 1000002, 1000003, 1000004}) {
    // With 300,000 in store and 100,000 protected, 200,000 lie open and 10,000 are taken. An open
    // 2,000,000 would give 100,000 and is held to 50,000; when more is protected than there is,
    // nothing is taken.
    const int64_t open = player.Count(resource) - Buffs::More(player, 0, Buffs::Protected, resource);
    taken.emplace_back(resource, std::clamp<int64_t>(open / kPart, 0, kMost));
    player.Give(resource, -taken.back().second);
  }
  return taken;
}

void Fight(Player& player, const March& march) {
  const double foes = Battles::Strength(player, march);
  const Raids::Stand stand = Raids::Defend(player, foes);
  Amounts lost;
  if (!stand.isHeld) {
    constexpr int kBurns = 30 * kMinute, kSpeed = 5;
    lost = Plunder(player);
    Wall::SetOnFire(player, kBurns, kSpeed);
    Traces::Leave(player, WorldMapRules::OwnCity(player), 1, kBurns);
  }
  Statistics::CountFight(player, Statistics::Defence, stand.isHeld, foes);
  Wars::Remember(player, march, stand.isHeld);
  MarchReports::Defend(player, march, stand, lost);
}

// ---- its way

void Go(Player& player) {
  March& march = Raid(player);
  if (!IsUnderWay(player)) {
    // An end time of 0 means that no pause has begun; without that test the first raid would come
    // at once. A shield doesn't restart the pause. When nobody is found, Rest puts off the next
    // search by another 15 minutes.
    if (march.endtime() > 0 && player.now > march.endtime() + kPause && !Shield::IsUp(player)) {
      if (!Raids::Begin(player)) Rest(player);
    }
    return;
  }
  if (player.now < march.endtime()) return;
  if (march.marchstate() == March::MARCHING) {
    if (!Shield::IsUp(player)) Fight(player, march);
    // The way home counts from now, not from the arrival, and takes as long as the way out.
    SetOut(march, March::RETURNING, march.targetpoint(), march.startpoint(), player.now,
           march.endtime() - march.starttime());
  } else {
    Rest(player);
  }
  Lookout::Tell(player);
}

const Due due(Go);
const Greeting greeting([](Player& player) {
  if (!IsUnderWay(player)) Rest(player);
});
const Lookout lookout([](Player& player, Lookout::Marches& seen) {
  if (IsUnderWay(player)) seen.push_back(Raid(player));
});

// One who doesn't belong to the player's alliance.
std::optional<pb::WorldPointMsg> FindEnemy(Player& player) {
  const pb::WorldPointMsg own = WorldMapRules::OwnCity(player);
  std::optional<pb::WorldPointMsg> nearest;
  auto distance = [&](const pb::WorldPointMsg& point) {
    return std::hypot(point.point().x() - own.point().x(), point.point().y() - own.point().y());
  };
  for (const pb::WorldPointMsg& city : Wars::CitiesNear(player)) {
    // Two cities without an alliance both have 0, so without the first test they would pass for
    // friends.
    const bool isFriend = city.owner().aid() > 0 && city.owner().aid() == Lands::Own(player);
    if (!isFriend && (!nearest || distance(city) < distance(*nearest))) nearest = city;
  }
  return nearest;
}

// About as strong as the wall and the soldiers behind it, sometimes more, sometimes less. Whatever else the
// player has for his defence is his advantage.
void Arm(Player& player, March& march, const pb::WorldPointMsg& home) {
  constexpr double kStrengths[] = {0.6, 1.3, 0.8, 1.6}, kLeast = 60;
  double power = PowerOfWall(player);
  for (const pb::UserArmyMsg& army : player.state.armylist().armylist()) {
    power += TroopRules::PowerOf(army.armyid(), army.freecount());
  }
  // Ids are seconds, so the factor depends on the moment of departure. A defence of 10,000 meets
  // 13,000 if the id leaves 1 when divided by 4. The least of 60 keeps the strength above zero
  // against an empty city.
  power *= kStrengths[static_cast<size_t>(march.marchid()) % std::size(kStrengths)];
  *march.mutable_thumbnail() = Battles::Defenders(home, std::max(power, kLeast)).thumbnail();
  for (const pb::WorldMarchThumbnail& troop : march.thumbnail()) {
    march.set_totalarmy(march.totalarmy() + troop.num());
  }
}

}  // namespace

Raids::Stand Raids::Defend(Player& player, double foes) {
  const auto heroes = OnWall(player);
  double own = PowerOfWall(player) +
               Battles::Strength(player, Battles::Own(player, SoldiersAtHome(player), heroes, true));
  for (const March& guest : Guests::Of(player)) {
    if (guest.marchstate() == March::ENCAMPING) own += Battles::Strength(player, guest);
  }
  const bool isHeld = own >= foes;
  // At equal strength, 10,000 each, the city holds, loses 0.2 of its soldiers and fells 0.3 of the
  // foes. With 5,000 against 20,000 the loss of 0.8 is held to 0.4, and 0.075 of the foes fall.
  // The floors of 1 prevent a division by zero.
  const double lost = std::clamp(0.2 * foes / std::max(own, 1.0), 0.02, 0.4);
  Stand stand{isHeld, std::clamp(0.3 * own / std::max(foes, 1.0), 0.05, isHeld ? 1.0 : 0.5),
              Guests::Fight(player, lost)};
  stand.defenders.insert(stand.defenders.begin(),
                         Battles::Own(player, LoseAtHome(player, lost), heroes, true));
  return stand;
}

// A raid on its way out counts as success and stays as it is; one on its way home is replaced. The
// neighbour is sought before the march is cleared, so a failure changes nothing. Arm needs the new
// id and a total of 0.
bool Raids::Begin(Player& player) {
  if (Raid(player).marchstate() == March::MARCHING) return true;
  const std::optional<pb::WorldPointMsg> home = FindEnemy(player);
  if (!home) return false;
  const pb::WorldPointMsg own = WorldMapRules::OwnCity(player);
  March& march = Raid(player);
  march.Clear();
  march.set_marchid(player.now);
  march.set_type(March::BATTLE);
  *march.mutable_owner() = home->owner();
  march.set_owneruid(home->owner().uid());
  march.set_ownername(home->owner().name());
  march.set_allianceid(home->owner().aid());
  *march.mutable_targetpointinfo() = own;
  march.add_heroes(home->owner().head());
  Arm(player, march, *home);
  constexpr int kSeconds = 60;
  SetOut(march, March::MARCHING, PlaceOf(*home), PlaceOf(own), player.now, kSeconds);
  Lookout::Tell(player);
  return true;
}

void Raids::CallOff(Player& player) {
  March& march = Raid(player);
  if (march.marchstate() != March::MARCHING) return;
  // PresentPlace reads the leg that is about to be replaced, so the way home starts where the army
  // is now.
  TurnAround(march, march.startpoint(), PresentPlace(march, player.now), player.now);
  Lookout::Tell(player);
}

// ---- the tester's commands

namespace {

std::string Attack(Player& player, std::istringstream&) {
  // Begin doesn't look at shields, but Go does on arrival, so the shield has to end for a fight to
  // happen.
  Shield::End(player);
  return Raids::Begin(player) ? "ok" : "nobody lives near";
}

const Command attackCommand{"attack", "attack: an enemy sets out, and no shield stops him", Attack};

}  // namespace
