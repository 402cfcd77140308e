/*
 * Turns the item and reward tables into rules that are looked up by row id.
 */
#include "standin/rules/ItemRules.h"

#include "data/tables/ItemTables.h"

ItemRules::ItemRules() {
  for (const auto& row : ServerTable<ConfItem>().dict) {
    ItemRule& rule = items[row.Id];
    rule.id = row.Id;
    rule.price = row.Price;
    rule.key = row.KeyId;
    // The first number is the effect and the rest are its values: 5, 10, 20 gives effect 5 with
    // values 10 and 20.
    std::vector<int> effect = NumberList(row.EffectBuff);
    if (effect.empty()) continue;
    rule.effect = effect[0];
    rule.values.assign(effect.begin() + 1, effect.end());
  }
}

RewardRules::RewardRules() {
  for (const auto& row : ServerTable<ConfReward>().dict) {
    for (const std::vector<int>& entry : NumberLists(row.Reward)) {
      // Entries of another length are dropped, and a row left without pairs gets no entry in the
      // map.
      if (entry.size() == 2) rewards[row.Id].emplace_back(entry[0], entry[1]);
    }
  }
}
