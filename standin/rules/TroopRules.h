// Troops: what they cost, and from which level on their camp trains them.
#pragma once

#include "standin/Rules.h"

struct TroopRule {
  int id = 0;
  int type = 0;         // 1 to 4
  int unlockLevel = 0;  // of the camp
  int seconds = 0;
  double power = 0;
  Amounts cost;
};

struct TroopRules : Rules<TroopRules> {
  TroopRules();
  static double PowerOf(int troop, int64_t count) {
    const TroopRule* rule = Get().troops.Find(troop);
    return rule ? rule->power * static_cast<double>(count) : 0;
  }
  RuleMap<TroopRule> troops;
};
