// Research: lines of levels, each with its cost and its buffs.
#pragma once

#include "standin/Rules.h"

struct ResearchRule {
  int id = 0;
  int line = 0;
  int level = 0;
  int seconds = 0;
  int64_t power = 0;
  Amounts cost;
  Amounts buffs;
};

struct ResearchRules : Rules<ResearchRules> {
  ResearchRules();
  RuleMap<ResearchRule> research;
};
