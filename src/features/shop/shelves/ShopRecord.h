// What the player has bought in a shop since its goods were last renewed.
#pragma once

#include <algorithm>
#include <unordered_map>

struct ShopRecord {
  int nextRefresh = 0;                  // server time; 0 until it is known
  std::unordered_map<int, int> bought;  // by the ids of the shop's rows

  template<class Told>
  void Take(const Told& told) {
    nextRefresh = told.nextrefreshtime();
    bought.clear();
    for (const auto& row : told.pair()) bought[row.itemid()] = row.itemcount();
  }
  // Of the row, by its limit.
  template<class Row>
  int Left(const Row& row) const {
    auto found = bought.find(row.Id);
    return std::max(row.MaxNum - (found == bought.end() ? 0 : found->second), 0);
  }
};
