/*
 * Turns the building table and three parameters into rules when constructed, and finds a
 * building's rule by type and level.
 */
#include "standin/rules/CityRules.h"

#include "data/tables/BuildingTables.h"

CityRules::CityRules() {
  for (const auto& row : ServerTable<ConfBuilding>().dict) {
    BuildingRule& rule = buildings[row.Id];
    rule.id = row.Id;
    rule.type = row.BuildingType;
    rule.level = row.Level;
    rule.seconds = row.Time;
    rule.power = row.FightValue;
    rule.exp = row.Exp;
    rule.recovery = row.Recovery;
    rule.width = row.GridX;
    rule.depth = row.GridY;
    rule.needs = row.Limits();
    rule.cost = ToAmounts(row.CostResource);
    for (const auto& item : ToAmounts(row.CostItem)) rule.cost.push_back(item);
    rule.buffs = ToAmounts(row.EffectBuff);
    // Only an output of exactly three numbers makes a resource building; otherwise its fields stay
    // 0.
    if (std::vector<int> output = NumberList(row.Output); output.size() == 3) {
      rule.product = output[0];
      rule.perHour = output[1];
      rule.capacity = output[2];
    }
  }
  for (const std::vector<int>& entry : NumberLists(Parameter("InitialBuilding"))) {
    if (entry.size() == 3) start.push_back({entry[0], entry[1], entry[2]});
  }
  // An empty parameter leaves the default from the header; of several numbers the last one holds.
  for (int seconds : NumberList(Parameter("BuildingFreeTime"))) freeSeconds = seconds;
  // Given in ten-thousandths: 5000 becomes 0.5.
  for (int rate : NumberList(Parameter("BuildingRecovery"))) refund = rate / 10000.0;
}

// Searches all rules, and gives null if there is no such level.
const BuildingRule* CityRules::Level(int type, int level) const {
  for (const auto& [id, rule] : buildings) {
    if (rule.type == type && rule.level == level) return &rule;
  }
  return nullptr;
}
