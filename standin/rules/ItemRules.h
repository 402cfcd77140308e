// Items: what they cost and do, and what the rewards of the tables hold.
#pragma once

#include <vector>

#include "standin/Rules.h"

struct ItemRule {
  int id = 0;
  int price = 0;  // in gold; below 1 it isn't sold
  int effect = 0;
  std::vector<int64_t> values;  // what the effect is given
  int key = 0;                  // an item that each use takes too; 0: none
};

struct ItemRules : Rules<ItemRules> {
  ItemRules();
  RuleMap<ItemRule> items;
};

struct RewardRules : Rules<RewardRules> {
  RewardRules();
  RuleMap<Amounts> rewards;
};
// Nothing for a row that isn't there.
inline Amounts RewardOf(int row) {
  const Amounts* reward = RewardRules::Get().rewards.Find(row);
  return reward ? *reward : Amounts();
}
