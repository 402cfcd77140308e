/*
 * Builds the two sides of a battle report and reckons their strength. Own describes the player's
 * side from his real buffs and heroes, while Other and Defenders derive soldiers, losses and buffs
 * of other lords from their level and power. Each side gets its totals from Sum, and Finish then
 * hands the fallen of one side to the other as kills. Finish therefore comes last, and once for
 * each fight, because the kill totals are added up in place.
 */
#include "standin/mail/Battles.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "data/tables/HeroTables.h"
#include "data/tables/PlayerTables.h"
#include "standin/Rules.h"
#include "standin/requests/Heroes.h"
#include "standin/rules/TroopRules.h"
#include "standin/world/Map.h"
#include "standin/world/Sites.h"

namespace {

// The buffs that count in a fight. The last digit names a kind of soldiers, 0 is for all.
constexpr int kMoreAttack = 1050220, kMoreDefence = 1050230, kMoreHealth = 1050240, kKinds = 4;

double PowerOf(int army) {
  const TroopRule* rule = TroopRules::Get().troops.Find(army);
  // An unknown army counts as worth nothing, so it takes no part of the power or the kills.
  return rule ? rule->power : 0;
}

void AddBuff(pb::DBReportJoiner& joiner, int buff, double percent) {
  pb::DBReportBuff& told = *joiner.add_buffers();
  told.set_buffid(buff);
  // Told twice, rounded and exact: 12.5 becomes 13 here and stays 12.5 below. Strength uses the
  // exact one.
  told.set_value(std::lround(percent));
  told.set_newvalue(percent);
}

// Those of the others are the same for every lord of a level.
void AddOthersBuffs(pb::DBReportJoiner& joiner, int level) {
  constexpr int kBelow = 16;
  int place = 0;
  for (int buff : {kMoreAttack, kMoreDefence, kMoreHealth, kMoreAttack + 1, kMoreAttack + 2, kMoreAttack + 3,
                   kMoreAttack + 4}) {
    // Values run from 0 to 15. Level 10 gets 70 % 16 = 6 for attack, then 11, 0 and 5, and so on.
    AddBuff(joiner, buff, (7 * level + 5 * place++) % kBelow);
  }
}

double StrengthOfOne(const pb::DBReportJoiner& joiner, int army) {
  const TroopRule* rule = TroopRules::Get().troops.Find(army);
  if (!rule) return 0;
  double percent = 100;
  for (const pb::DBReportBuff& buff : joiner.buffers()) {
    const int kind = buff.buffid() % 10;
    // Attack, defence and health are simply added up. At level 10 a soldier of kind 1 has 100 + 6
    // + 11 + 0 + 5 = 122 percent, so a power of 10 counts as 12.2.
    if (kind == 0 || kind == rule->type) percent += buff.newvalue();
  }
  return rule->power * std::max(percent, 0.0) / 100;
}

// Adds to what the summary holds, so it must run once for a joiner, after all his units are in.
void Sum(pb::DBReportJoiner& joiner) {
  pb::DBReportSummary& summary = *joiner.mutable_summary();
  double power = 0;
  for (const pb::DBReportFightUnit& unit : joiner.armys()) {
    summary.set_totalnum(summary.totalnum() + unit.num());
    summary.set_totalhospital(summary.totalhospital() + unit.hospitaldead());
    summary.set_totaldead(summary.totaldead() + unit.realdead());
    summary.set_totalnumb(summary.totalnumb() + unit.alive());
    // The joiner's power is that of his dead, not of his whole army; the wounded don't count.
    power += PowerOf(unit.id()) * static_cast<double>(unit.realdead());
  }
  const int64_t fallen = summary.totalhospital() + summary.totaldead();
  // A whole percentage, and 0 where nobody has fallen.
  summary.set_hospitalratio(fallen > 0 ? summary.totalhospital() * 100 / fallen : 0);
  joiner.set_power(static_cast<int64_t>(power));
}

// Reads the summaries, so Sum must have gone over each joiner before.
int64_t FallenOf(const pb::DBReportMarch& side) {
  int64_t fallen = 0;
  for (const pb::DBReportJoiner& joiner : side.joiners()) {
    fallen += joiner.summary().totalhospital() + joiner.summary().totaldead();
  }
  return fallen;
}

// Each defeats as many as he is strong; heroes have their part in it.
void ShareKills(pb::DBReportMarch& side, int64_t kills) {
  constexpr int64_t kOfHeroes = 5;  // every fifth
  double power = 0;
  for (const pb::DBReportJoiner& joiner : side.joiners()) {
    for (const pb::DBReportFightUnit& unit : joiner.armys()) {
      power += PowerOf(unit.id()) * static_cast<double>(unit.num());
    }
  }
  int64_t left = kills;
  auto take = [&](int64_t wanted) {
    // Rounding up can ask for more than there is: 3 kills for two equal units make 2 and 2, and
    // the second gets only the 1 that is left.
    const int64_t taken = std::clamp<int64_t>(wanted, 0, left);
    left -= taken;
    return taken;
  };
  pb::DBReportFightUnit* last = nullptr;
  pb::DBReportSummary* lastSummary = nullptr;
  for (pb::DBReportJoiner& joiner : *side.mutable_joiners()) {
    pb::DBReportSummary& summary = *joiner.mutable_summary();
    for (pb::DBReportFightUnit& unit : *joiner.mutable_armys()) {
      // The lower bound keeps an army without power from dividing by zero. All parts are 0 then,
      // and the last unit gets every kill as the rest.
      const double part = PowerOf(unit.id()) * static_cast<double>(unit.num()) / std::max(power, 1.0);
      int64_t own = take(std::llround(part * static_cast<double>(kills)));
      if (joiner.heros_size() > 0) {
        // Of 13 kills the heroes get 2 and the soldiers keep 11; below five the heroes get none.
        const int64_t byHeroes = own / kOfHeroes;
        pb::DBReportHeroFightUnit& hero =
            *joiner.mutable_heros(summary.totalkillhero() % joiner.heros_size());
        hero.set_kill(hero.kill() + byHeroes);
        summary.set_totalkillhero(summary.totalkillhero() + byHeroes);
        own -= byHeroes;
      }
      unit.set_realkill(own);
      summary.set_totalkillarmy(summary.totalkillarmy() + own);
      last = &unit;
      lastSummary = &summary;
    }
  }
  // Three equal units and 10 kills make 3 each, and the last one gets the remaining 1. A side
  // without units has nobody to take it.
  if (last) {  // what rounding has left
    last->set_realkill(last->realkill() + left);
    lastSummary->set_totalkillarmy(lastSummary->totalkillarmy() + left);
  }
  // Only now, since the rest above still changes the soldiers' total.
  for (pb::DBReportJoiner& joiner : *side.mutable_joiners()) {
    pb::DBReportSummary& summary = *joiner.mutable_summary();
    summary.set_totalkilled(summary.totalkillarmy() + summary.totalkillhero());
  }
}

}  // namespace

pb::DBReportFightUnit Battles::Unit(int army, int64_t number, int64_t wounded, int64_t dead) {
  pb::DBReportFightUnit unit;
  unit.set_id(army);
  unit.set_num(number);
  unit.set_hospitaldead(wounded);
  unit.set_realdead(dead);
  // Wounded and dead together must not exceed the number, or the living would become negative.
  unit.set_alive(number - wounded - dead);
  return unit;
}

pb::DBReportJoiner Battles::Own(Player& player, const Units& soldiers,
                                const google::protobuf::RepeatedField<int>& heroes, bool isOnWall) {
  std::map<int, int64_t> buffs;
  // The same buff may come from several sources, so values are summed by id; the heroes' skills
  // are added to them below.
  for (const pb::BuffMsg& buff : player.state.bufflist().bufflist()) buffs[buff.buffid()] += buff.val();
  pb::DBReportJoiner own;
  const pb::WorldPointMsg city = WorldMapRules::OwnCity(player);
  *own.mutable_user() = city.owner();
  own.mutable_user()->set_x(city.point().x());
  own.mutable_user()->set_y(city.point().y());
  *own.mutable_armys() = soldiers;
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist()) {
    // Only heroes the player has are told; an id that isn't among his is passed over.
    if (std::ranges::count(heroes, hero.heroid()) == 0) continue;
    pb::HeroMsg& told = *own.add_heros()->mutable_hero();
    told.set_heroid(hero.heroid());
    told.set_level(hero.level());
    told.set_star(hero.herostar());
    for (auto [buff, value] : Heroes::SkillsOf(player, hero, isOnWall)) buffs[buff] += value;
  }
  for (int kind = 0; kind <= kKinds; ++kind) {
    for (int buff : {kMoreAttack + kind, kMoreDefence + kind, kMoreHealth + kind}) {
      // Buffs are kept in hundredths of a percent, so 1250 is told as 12.5. Those for all soldiers
      // appear even when they are 0, those for one kind only when there is something to tell.
      if (kind == 0 || buffs[buff] != 0) AddBuff(own, buff, static_cast<double>(buffs[buff]) / 100);
    }
  }
  Sum(own);
  return own;
}

pb::DBReportJoiner Battles::Other(Player& player, const March& march, double fallen) {
  constexpr double kWounded = 0.6;  // of those who fall
  pb::DBReportJoiner other;
  *other.mutable_user() = march.owner();
  other.mutable_user()->set_x(march.startpoint().x());
  other.mutable_user()->set_y(march.startpoint().y());
  for (const pb::ArmyMsg& army : Sites::SoldiersOf(player, march)) {
    // Rounded up, so even a small troop loses somebody unless \"fallen\" is 0. Of 95 soldiers and
    // a tenth, 10 fall: 6 wounded, 4 dead, and 85 live.
    const auto gone = static_cast<int64_t>(std::ceil(fallen * static_cast<double>(army.armynum())));
    const auto wounded = static_cast<int64_t>(kWounded * static_cast<double>(gone));
    *other.add_armys() = Unit(army.armyid(), army.armynum(), wounded, gone - wounded);
  }
  for (int id : march.heroes()) {
    if (!ServerTable<ConfHero>().dict.TryGetValue(id)) continue;  // a face alone
    pb::HeroMsg& hero = *other.add_heros()->mutable_hero();
    hero.set_heroid(id);
    // Nothing more is known of another lord's heroes here, so they take his level and one star.
    hero.set_level(march.owner().level());
    hero.set_star(1);
  }
  AddOthersBuffs(other, march.owner().buildlevel());
  Sum(other);
  return other;
}

double Battles::Strength(const Player& player, const pb::DBReportJoiner& joiner) {
  double strength = 0;
  for (const pb::DBReportFightUnit& unit : joiner.armys()) {
    strength += StrengthOfOne(joiner, unit.id()) * static_cast<double>(unit.num());
  }
  // Heroes add strength for the player alone; another lord's strength is that of his soldiers with
  // their buffs.
  if (joiner.user().uid() != player.state.gameuid()) return strength;
  for (const pb::UserHeroMsg& hero : player.state.userherolist().userherolist()) {
    const bool isThere = std::ranges::any_of(
        joiner.heros(), [&](const auto& unit) { return unit.hero().heroid() == hero.heroid(); });
    if (isThere) strength += static_cast<double>(Heroes::PowerOf(player, hero));
  }
  return strength;
}

double Battles::Strength(Player& player, const March& march) {
  // Nobody has fallen yet, so the full number counts.
  if (march.owneruid() != player.state.gameuid()) return Strength(player, Other(player, march, 0));
  Units soldiers;
  for (const pb::ArmyMsg& army : Sites::SoldiersOf(player, march)) {
    *soldiers.Add() = Unit(army.armyid(), army.armynum(), 0, 0);
  }
  return Strength(player, Own(player, soldiers, march.heroes()));
}

Battles::March Battles::Defenders(const pb::WorldPointMsg& city, double power) {
  pb::DBReportJoiner buffs;
  // The same buffs that Other gives to this building level, so the numbers below are reckoned with
  // the strength the soldiers have later.
  AddOthersBuffs(buffs, city.owner().buildlevel());
  March march;
  *march.mutable_owner() = city.owner();
  march.mutable_startpoint()->set_x(city.point().x());
  march.mutable_startpoint()->set_y(city.point().y());
  // The lord's face goes in as a hero; Other drops it where it is no hero of the table.
  march.add_heroes(city.owner().head());
  // Building level 2 gives 0 and is raised to 1, 14 gives 4, and from 30 on it stays 10.
  const int level = std::clamp(city.owner().buildlevel() / 3, 1, 10);
  for (const auto& row : ServerTable<ConfArmy>().dict) {
    if (row.Level != level) continue;
    pb::WorldMarchThumbnail& troop = *march.add_thumbnail();
    troop.set_type(row.ArmyType);
    // Each kind carries a quarter of the power. For 4000 and soldiers worth 12.2 that is 1000 /
    // 12.2, rounded up to 82. The lower bound of 1 keeps a soldier without strength from dividing
    // by zero.
    troop.set_num(
        static_cast<int32_t>(std::ceil(power / kKinds / std::max(StrengthOfOne(buffs, row.Id), 1.0))));
  }
  return march;
}

void Battles::Finish(pb::DBReportFight& fight, bool hasAttackerWon) {
  constexpr int kDefender = 1, kAttacker = 2;
  fight.set_result(hasAttackerWon ? kAttacker : kDefender);
  // What one side has lost the other has defeated. ShareKills leaves the fallen alone, so the
  // second call still counts them rightly.
  ShareKills(*fight.mutable_attacker(), FallenOf(fight.defender()));
  ShareKills(*fight.mutable_defender(), FallenOf(fight.attacker()));
}

pb::DBMarchBaseInfo Battles::At(const pb::WorldPointMsg& point) {
  pb::DBMarchBaseInfo place;
  place.set_pointid(point.pointid());
  place.set_x(point.point().x());
  place.set_y(point.point().y());
  place.set_pointtype(point.pointtype());
  *place.mutable_owner() = point.owner();
  place.set_monsterid(point.monsterid());
  return place;
}
