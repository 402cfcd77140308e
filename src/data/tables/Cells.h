// The maps and lists that stand in cells of data tables.
#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/values/OrderedMap.h"

// Ids to amounts: costs, buffs, counts. Walked in stored order:
//
//   for (auto [resource, amount] : building.CostResource) ...
//
// In a row it points into the table's own block. A copy is as cheap as a pointer until it is changed.
class sintint {
 public:
  struct Entry {
    int first;   // the id
    int second;  // its amount
    bool operator==(const Entry&) const = default;
  };

  sintint() = default;
  sintint(std::initializer_list<Entry> list) {
    for (auto [id, amount] : list) (*this)[id] = amount;
  }
  // Points to entries that outlive it.
  static sintint Of(const Entry* entries, int count);

  sintint(const sintint& other);
  sintint(sintint&& other) noexcept { swap(other); }
  sintint& operator=(sintint other) noexcept {
    swap(other);
    return *this;
  }
  ~sintint() {
    if (capacity > 0) delete[] entries;
  }
  void swap(sintint& other) noexcept {
    std::swap(entries, other.entries);
    std::swap(count, other.count);
    std::swap(capacity, other.capacity);
  }

  const Entry* begin() const { return entries; }
  const Entry* end() const { return entries + count; }
  size_t size() const { return count; }
  bool empty() const { return count == 0; }

  // The amount, or null when the id is absent.
  const int* TryGetValue(int id) const;
  bool contains(int id) const { return TryGetValue(id) != nullptr; }
  int ValueOr(int id, int fallback) const {
    const int* amount = TryGetValue(id);
    return amount ? *amount : fallback;
  }
  int& operator[](int id);

  // Adds the other's amounts to the own ones.
  void Add(const sintint& other);
  // The own amounts less the other's. Ids that only the other has are left out.
  sintint Sub(const sintint& other) const;

  bool operator==(const sintint& other) const;

 private:
  const Entry* entries = nullptr;
  int count = 0;
  int capacity = 0;  // 0: the entries belong to a table
};

using sintlong = OrderedMap<int, int64_t>;
using sintstring = OrderedMap<int, std::string>;

// The whole numbers of a list such as "1000001,5". Parts that are none are left out.
std::vector<int> NumberList(std::string_view text, char separator = ',');
// The lists in a text such as "1000001,5;1000002,7". Empty ones are left out.
std::vector<std::vector<int>> NumberLists(std::string_view text);
