/*
 * Keeps the buffs in two trees, one for numbers and one for rates, where each step down narrows
 * the effect. LoadData files a buff at the end of its path; Sum adds up the nodes on the way.
 */
#include "player/BuffValue.h"

#include "data/ConfigLoader.h"
#include "data/tables/PlayerTables.h"

void BuffValue::LoadData(int buffId, int64_t value) {
  constexpr int kNumber = 1;
  auto* buff = ConfigLoader::Row<ConfEffectBuff>(buffId);
  if (!buff) return;
  Node* node = buff->ValueType == kNumber ? &values : &rates;
  for (int type : {buff->Para1, buff->Para2, buff->Para3}) {
    // Zeros are skipped, so parameters 3, 0, 7 lead to the node 7 below 3, and three zeros to the
    // root.
    if (type != 0) node = &node->At(type);
  }
  int64_t& total = node->totals[buffId];
  // Adds only the difference: a change from 300 to 500 adds 200. A buff seen for the first time
  // starts from 0.
  node->sum += value - total;
  total = value;
}

BuffValue::Node& BuffValue::Node::At(int type) {
  auto& node = below[type];
  if (!node) node = std::make_unique<Node>();
  return *node;
}

int64_t BuffValue::Node::Sum(std::span<const int> path) const {
  int64_t sum = 0;
  const Node* node = this;
  for (int type : path) {
    sum += node->sum;
    auto next = node->below.find(type);
    // A missing branch ends the walk with what was found so far. With 500 at the root and 1000
    // below it for food, food gets 1500 and any resource without a branch 500.
    if (next == node->below.end()) return sum;
    node = next->second.get();
  }
  return sum + node->sum;
}
