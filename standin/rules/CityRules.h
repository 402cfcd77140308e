// Buildings: what their levels cost and give, and which ones a new city has.
#pragma once

#include "standin/Rules.h"

struct BuildingRule {
  int id = 0;
  int type = 0;
  int level = 0;
  int seconds = 0;
  int64_t power = 0;
  int64_t exp = 0;   // for the lord
  int recovery = 0;  // 0: an ordinary building
  int width = 0;     // in cells
  int depth = 0;
  std::vector<int> needs;  // the buildings that must stand first
  Amounts cost;
  Amounts buffs;
  // Resource buildings alone:
  int product = 0;
  int64_t perHour = 0;
  int64_t capacity = 0;
};

struct StartBuilding {
  int rule = 0;
  int x = 0;
  int y = 0;
};

struct CityRules : Rules<CityRules> {
  CityRules();
  const BuildingRule* Level(int type, int level) const;

  RuleMap<BuildingRule> buildings;
  std::vector<StartBuilding> start;
  int freeSeconds = 300;  // a builder finishes this much for nothing
  double refund = 0.5;    // of what a cleared object or a cancelled job cost
};
