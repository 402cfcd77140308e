// A report of each kind at once, for testers who don't want to march for them.
#include "data/tables/BuildingTables.h"
#include "data/tables/EventWarTables.h"
#include "data/tables/WorldTables.h"
#include "standin/Commands.h"
#include "standin/Rules.h"
#include "standin/mail/Mails.h"
#include "standin/mail/MarchReports.h"
#include "standin/world/Map.h"
#include "standin/world/Wars.h"

namespace {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

constexpr int kSoldier = 1020101, kFood = 1000001;

// Each sample stands on the same tile, 360/410; just the type and the id differ. Both bosses pass
// 0 here, because their row goes into another field: the rally boss's into the march, the alliance
// boss's into the point's expandinfo.
Point At(Point::WorldPointType type, int id) {
  Point point;
  point.set_pointtype(type);
  point.mutable_point()->set_x(360);
  point.mutable_point()->set_y(410);
  point.set_monsterid(id);
  return point;
}

// With the fewest numbers different in each.
void WriteOne(Player& player, int number) {
  // Numbers 2, 5, 8 and so on are defeats and the rest are victories, so "reports 3" shows two won
  // and one lost.
  const bool isWon = number % 3 != 2;
  MarchReports::Outcome outcome{isWon};
  *outcome.soldiers.Add() = Battles::Unit(kSoldier, 3000 + number, 120 * (number % 4), isWon ? 30 : 900);
  *outcome.soldiers.Add() = Battles::Unit(kSoldier + 101, 800, 20, 5);
  // After a defeat the gain stays empty, so the reports are also written with nothing brought
  // home.
  if (isWon) outcome.gain = {{Player::Gold, 20}, {kFood, 12000}, {1040101, 2}, {1041101, 1}};

  const auto& monsters = ServerTable<ConfMapMonster>().dict;
  const auto& bandits = ServerTable<ConfMapBandit>().dict;
  const auto& cities = Wars::CitiesNear(player);
  March march;
  march.set_type(March::BATTLE);
  // At most three heroes go along, in the order of the player's list; with fewer heroes the march
  // is just smaller.
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist()) {
    if (march.heroes_size() < 3) march.add_heroes(hero.heroid());
  }
  // The modulo wraps round the table, so a high number starts again at the first row: with 5 rows,
  // number 7 takes the third one.
  MarchReports::Hunt(player, march, At(Point::MONSTER, (monsters.begin() + number % monsters.size())->Id),
                     outcome);
  // This march is reused for most of the reports below, so what is set on it stays until it is
  // overwritten.
  march.set_rallybossid((bandits.begin() + number % bandits.size())->Id);
  MarchReports::StormCamp(player, march, At(Point::RALLY_BOSS, 0), outcome);

  // The modulo needs at least one city, which WriteReports checks before it calls this.
  const Point& city = cities[static_cast<size_t>(number) % cities.size()];
  *march.mutable_targetpointinfo() = city;
  // The same enemy serves three times: as the city's defenders here, as the raider in Defend, and
  // as the player's team mate against the boss.
  March enemy = Battles::Defenders(city, 40000);
  enemy.set_ownername(city.owner().name());
  MarchReports::Raid(player, march, enemy, isWon ? 0.7 : 0.1, {}, 0, outcome);
  const Raids::Stand stand{
      isWon,
      isWon ? 0.9 : 0.2,
      {Battles::Own(player, outcome.soldiers, march.heroes(), true), Battles::Other(player, enemy, 0.1)}};
  MarchReports::Defend(player, enemy, stand, outcome.gain);
  // The number is part of the id, so each march scouted in one run gets its own: at second 1700,
  // number 3 gives 170003.
  march.set_marchid(player.now * 100 + number);
  MarchReports::Scout(player, march, city);

  MarchReports::HoldOff(player, ServerTable<ConfEventGangMonster>().dict.begin()->Id, 1, stand);

  Point boss = At(Point::ALLIANCE_BOSS, 0);
  boss.mutable_expandinfo()->mutable_allianceboss()->set_itemid(
      ServerTable<ConfEventBossAlliance>().dict.begin()->Id);
  boss.mutable_expandinfo()->mutable_allianceboss()->set_currenthp(900000);
  enemy.set_owneruid(city.owner().uid());
  MarchReports::HitBoss(player, march, boss, {enemy}, 250000 + number, outcome);

  *march.mutable_owner() = WorldMapRules::OwnCity(player).owner();
  // The fights are over; Deliver, Gather and Visit below all get the march with this type.
  march.set_type(March::ALLIANCE_TRADE);
  MarchReports::Deliver(player, march, [] {
    pb::RewardMsg goods;
    goods.add_itemlist()->set_itemid(kFood);
    goods.mutable_itemlist(0)->set_itemcount(5000);
    return goods;
  }());
  // The target is still the copied city, with its place and owner; only the resource's id is
  // changed, and the next report changes the monster's id in the same way.
  march.mutable_targetpointinfo()->set_resourceid(ServerTable<ConfMapResource>().dict.begin()->Id);
  MarchReports::Gather(player, march, {{kFood, 24000 + number}, {1043201, 12}});
  march.mutable_targetpointinfo()->set_monsterid(ServerTable<ConfMapNpc>().dict.begin()->Id);
  MarchReports::Visit(player, march, {{1041101, 3}, {1040102, 1}});
  pb::WorldMarketDetailResp trip;
  // Three stops at the same city's owner, each with another good: 4000 of the first, 8000 of the
  // second, 12000 of the third. Only the first stop gets a market's id.
  for (int place = 0; place < 3; ++place) {
    pb::MarketDetail& stop = *trip.add_details();
    stop.set_state(1);
    *stop.mutable_info() = city.owner();
    pb::ItemSpecMsg& good = *stop.mutable_reward()->add_itemlist();
    good.set_itemid(kFood + place);
    good.set_itemcount(4000 * (place + 1));
  }
  trip.mutable_details(0)->set_marketid(ServerTable<ConfBuildingMatket>().dict.begin()->Id);
  MarchReports::Trade(player, trip);
}

std::string WriteReports(Player& player, std::istringstream& words) {
  int count = 1;
  // Without a word the count stays 1. A word that isn't a number makes it 0, and then nothing is
  // written, though the answer is still "ok".
  words >> count;
  if (Wars::CitiesNear(player).empty()) return "nobody lives near";
  for (int number = 0; number < count; ++number) WriteOne(player, number);
  return "ok";
}
const Command reports{"reports", "reports 3: so many of each kind that marches bring home", WriteReports};

}  // namespace
