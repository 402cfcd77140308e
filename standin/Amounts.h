#pragma once

#include <algorithm>
#include <cstdint>
#include <utility>
#include <vector>

// Ids of resources, items or troops with how many there are.
using Amounts = std::vector<std::pair<int, int64_t>>;

// Each is listed once.
inline void AddTo(Amounts& all, const Amounts& more) {
  for (const auto& [id, amount] : more) {
    auto known = std::ranges::find(all, id, &Amounts::value_type::first);
    known == all.end() ? void(all.emplace_back(id, amount)) : void(known->second += amount);
  }
}
