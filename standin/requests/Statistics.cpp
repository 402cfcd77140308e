// The lord's statistics: his battles, his power by where it comes from, and what his buffs add up to.
#include "standin/requests/Statistics.h"

#include <algorithm>

#include "data/tables/EquipmentTables.h"
#include "data/tables/PlayerTables.h"
#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/Rules.h"
#include "standin/requests/Missions.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/ResearchRules.h"
#include "standin/rules/TroopRules.h"

namespace {

// ---- buffs

// The figures that are buffs.
constexpr std::pair<std::string_view, int> kBuffs[] = {
    {"marchSlot", 1050310},
    {"marchAmount", 1050010},
    {"marchSpeed", 1050210},
    {"hospitalRatio", 1050300},
    {"troopHP", 1050240},
    {"troopAttack", 1050220},
    {"troopDefence", 1050230},
    {"mobHP", 1050241},
    {"mobAttack", 1050221},
    {"mobDefence", 1050231},
    {"mobAtcDeepen", 1050521},
    {"mobAtcBreaks", 1050531},
    {"gunnerHP", 1050242},
    {"gunnerAttack", 1050222},
    {"gunnerDefence", 1050232},
    {"gunnerAtcDeepen", 1050522},
    {"gunnerAtcBreaks", 1050532},
    {"riderHP", 1050243},
    {"riderAttack", 1050223},
    {"riderDefence", 1050233},
    {"riderAtcDeepen", 1050523},
    {"riderAtcBreaks", 1050533},
    {"riflemanHP", 1050244},
    {"riflemanAttack", 1050224},
    {"riflemanDefence", 1050234},
    {"riflemanAtcDeepen", 1050524},
    {"riflemanAtcBreaks", 1050534},
    {"allOutputSpeed", 1050145},
    {"woodOutputSpeed", 1050147},
    {"foodOutputSpeed", 1050146},
    {"stoneOutputSpeed", 1050148},
    {"ironOutputSpeed", 1050149},
    {"allGatherSpeed", 1050200},
    {"woodGatherSpeed", 1050202},
    {"foodGatherSpeed", 1050201},
    {"stoneGatherSpeed", 1050203},
    {"ironGatherSpeed", 1050204},
    {"buildingSpeed", 1050250},
    {"researchSpeed", 1050100},
    {"upkeep", 1050290},
    {"load", 1050260},
    {"trainAmount", 1050090},
    {"trainSpeed", 1050130},
    {"mobTrainSpeed", 1050131},
    {"gunnerTrainSpeed", 1050132},
    {"riderTrainSpeed", 1050133},
    {"riflemanTrainSpeed", 1050134},
    {"hospitalAmount", 1050170},
    {"hospitalSpeed", 1050280},
    {"atkMonsterMarchSpeed", 1050212},
};

// A number, or a share in percent. Some buffs do the same.
double SumOf(const Player& player, int buff) {
  // Takes the given buff's row as the pattern and adds up the player's buffs with the same Type
  // and Para1, whatever their ids. A buff without a row gives 0.
  const auto& rows = ServerTable<ConfEffectBuff>().dict;
  auto* row = rows.TryGetValue(buff);
  if (!row) return 0;
  double sum = 0;
  for (const pb::BuffMsg& one : player.state.bufflist().bufflist()) {
    auto* same = rows.TryGetValue(one.buffid());
    if (same && same->Type == row->Type && same->Para1 == row->Para1) sum += static_cast<double>(one.val());
  }
  // Values of type 1 stay as they are. Others are hundredths of a percent: 1500 becomes 15.
  return row->ValueType != 1 ? sum / 100 : sum;
}

// Fills a section by the names in kBuffs, through protobuf's reflection. The names must be spelled
// just as the message's fields are.
void Fill(const Player& player, google::protobuf::Message& section) {
  const auto& write = *section.GetReflection();
  for (auto [name, buff] : kBuffs) {
    auto* field = section.GetDescriptor()->FindFieldByName(std::string(name));
    // A name that the section lacks is passed over, so one table serves the three sections of both
    // forms. A misspelled name would go unnoticed in the same way.
    if (!field) continue;
    const double sum = SumOf(player, buff);
    if (field->cpp_type() == google::protobuf::FieldDescriptor::CPPTYPE_FLOAT) {
      write.SetFloat(&section, field, static_cast<float>(sum));
    } else {
      // Fractions are cut off here. Protobuf ends the program when the setter doesn't fit the
      // field's type, so a field named in the table must be a float or an int32.
      write.SetInt32(&section, field, static_cast<int32_t>(sum));
    }
  }
}

int EnergyPerHour(const Player& player) {
  constexpr int kAction = 1, kHour = 3600;
  for (const pb::EnergyMsg& energy : player.state.energylist().energylist()) {
    // The second test keeps the division below from dividing by zero.
    if (energy.energytype() == kAction && energy.energyrestore() > 0)
      return energy.energyrestorepoint() * kHour / energy.energyrestore();
  }
  return 0;
}

// ---- power

int64_t OfBuildings(const Player& player) {
  int64_t power = 0;
  for (const pb::UserBuildingMsg& building : player.state.buildinglist().buildinglist()) {
    // A building without a rule adds nothing.
    if (auto* rule = CityRules::Get().buildings.Find(building.itemid())) power += rule->power;
  }
  return power;
}

// A record names just the level reached in its line, but the levels below it count too. At level 3
// the power of levels 1, 2 and 3 is added, so each line must have a single record or it would
// count twice.
int64_t OfResearch(const Player& player) {
  int64_t power = 0;
  for (const pb::UserScienceMsg& record : player.state.sciencelist().sciencelist()) {
    auto* reached = ResearchRules::Get().research.Find(record.scienceid());
    if (!reached) continue;
    for (const auto& [id, rule] : ResearchRules::Get().research) {
      if (rule.line == reached->line && rule.level <= reached->level) power += rule.power;
    }
  }
  return power;
}

int64_t OfTroops(const Player& player) {
  // Summed as a double and cut once at the end. Two kinds with 3 soldiers at 0.5 each give 3;
  // cutting each kind first would give 2.
  double power = 0;
  for (const pb::UserArmyMsg& army : player.state.armylist().armylist()) {
    auto* rule = TroopRules::Get().troops.Find(army.armyid());
    // Soldiers at home and on the march count alike.
    if (rule) power += rule->power * static_cast<double>(army.freecount() + army.march());
  }
  return static_cast<int64_t>(power);
}

// Some features keep count of theirs. What nothing else gives is the lord's own.
pb::GeneralPowerMsg PowerOf(Player& player) {
  // Works on a copy, so the figures set below don't go back into the kept message. The powers of
  // gems, heroes, rangers and beauties are not worked out here and stay as kept.
  pb::GeneralPowerMsg power = player.Kept<pb::GeneralPowerMsg>();
  power.set_power(player.state.power());
  power.set_buildingpower(OfBuildings(player));
  power.set_sciencepower(OfResearch(player));
  power.set_trooppower(OfTroops(player));
  int64_t equipment = 0;
  for (const pb::UserEquipmentMsg& piece : player.state.equipmentlist().userequipmentlist()) {
    constexpr int kForging = 1;
    auto* row = ServerTable<ConfEquipment>().dict.TryGetValue(piece.itemid());
    // A piece still being forged has no power yet.
    if (row && piece.state() != kForging) equipment += row->FightValue;
  }
  power.set_equippower(equipment);
  const int64_t others = power.buildingpower() + power.sciencepower() + power.trooppower() + equipment +
                         power.gempower() + power.heropower() + power.rangerpower() + power.beautypower();
  // The lord's own power is what remains of the total: 1000 with 700 from elsewhere leaves 300. If
  // the parts exceed the total it is 0, not negative.
  power.set_generalpower(std::max<int64_t>(power.power() - others, 0));
  return power;
}

// ---- both forms

template<class Record>
Record Tell(Player& player, const pb::EmptyReq&) {
  // A template because the two forms are separate message types that share the names of their
  // sections. Each answer is worked out afresh from the player's state.
  Record record;
  *record.mutable_battlereport() = Statistics::Rated(Statistics::Battles(player));
  *record.mutable_powerreport() = PowerOf(player);
  Fill(player, *record.mutable_troopreport());
  Fill(player, *record.mutable_resreport());
  Fill(player, *record.mutable_cityreport());
  // Energy is no buff, so Fill can't supply it and it is set by itself.
  record.mutable_cityreport()->set_energyrestone(EnergyPerHour(player));
  return record;
}

const Requests requests{
    {ProtoDef::GENERAL_GET_INFO, Tell<pb::GeneralDetailMsg>},
    {ProtoDef::GENERAL_GET_INFO_SECOND, Tell<pb::NewGeneralDetailMsg>},
};

}  // namespace

// Books one fight in the totals and in those of the side. Wins and losses rise together with the
// attack or defence figure, so the parts add up to the total as long as fights are counted here.
void Statistics::CountFight(Player& player, Side side, bool isWon, double foes) {
  constexpr double kOfWinners = 0.3;  // fall all the same
  pb::GeneralBattleMsg& battles = Battles(player);
  // After a lost fight three tenths of the foes count as killed, with fractions cut off: of 1000
  // foes it is 300, of 5 it is 1.
  const auto killed = static_cast<int64_t>(isWon ? foes : kOfWinners * foes);
  battles.set_killarmy(battles.killarmy() + killed);
  // The missions get the same number as the statistics, also after a defeat.
  Missions::Count(player, Missions::Defeat, 0, killed);
  if (isWon) {
    battles.set_fightwin(battles.fightwin() + 1);
    side == Attack ? battles.set_attackwin(battles.attackwin() + 1)
                   : battles.set_defencewin(battles.defencewin() + 1);
  } else {
    battles.set_fightlost(battles.fightlost() + 1);
    side == Attack ? battles.set_attacklost(battles.attacklost() + 1)
                   : battles.set_defencelost(battles.defencelost() + 1);
  }
}

// Adds to the losses only. CountFight doesn't touch this figure, so the player's own fallen have
// to be reported separately.
void Statistics::CountFallen(Player& player, int64_t soldiers) {
  Battles(player).set_lostarmy(Battles(player).lostarmy() + soldiers);
}
void Statistics::CountHealed(Player& player, int64_t soldiers) {
  Battles(player).set_curearmy(Battles(player).curearmy() + soldiers);
}
void Statistics::CountScout(Player& player) {
  Battles(player).set_scouttimes(Battles(player).scouttimes() + 1);
}

// Takes the battles by value, so the rate goes into the copy for the answer and the player's
// record keeps its counts as they were.
pb::GeneralBattleMsg Statistics::Rated(pb::GeneralBattleMsg battles) {
  const int64_t all = int64_t{battles.fightwin()} + battles.fightlost();
  // The rate is in ten-thousandths: 3 wins in 4 fights give 7500. The product is 64 bits wide,
  // since from 214749 wins on it would overflow an int32. Without any fight the rate is 0, which
  // also avoids dividing by zero.
  battles.set_fightrate(all > 0 ? static_cast<int32_t>(int64_t{10000} * battles.fightwin() / all) : 0);
  return battles;
}
