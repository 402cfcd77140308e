// A data table: a struct whose `dict` holds the rows in stored order.
//
//   const ConfItem& items = ConfigLoader::Get<ConfItem>();
//   if (auto* item = items.dict.TryGetValue(itemId)) icon->SetSprite(item->Icon);
//   for (const ConfItem::Item& item : items.dict) ...
//   if (auto* next = buildings.dict.First<&ConfBuilding::Item::BuildingType, &ConfBuilding::Item::Level>(1,
//   5)) ...
//
// Rows stay valid until the program ends, also when the tables are loaded anew.
//
// What columns mean, where the tables don't say otherwise:
// - Name, Desc and the like are text keys for Language::GetLang. Icon is a sprite, Model and Res are pictures
//   or models, Order is the ascending place in a list, Time is in seconds.
// - EffectBuff maps ids of ConfEffectBuff to values. CostResource maps resources (ConfProperty) and CostItem
//   items (ConfItem) to amounts; a cost is both together. Price maps either.
// - Reward is the id of a ConfReward row.
// - Lists in texts are separated by ",", lists of such lists by ";".
#pragma once

#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/tables/PackedTable.h"

template<class Item>
class TableRows {
 public:
  using Key = std::remove_cvref_t<decltype(Item::Id)>;

  TableRows() = default;
  explicit TableRows(std::shared_ptr<const PackedTable> packed) : table(std::move(packed)) {
    if (table == nullptr) return;
    rows = reinterpret_cast<const Item*>(table->Row(0));
    count = table->Count();
    index = table->Index();
    mask = table->IndexMask();
  }

  const Item* begin() const { return rows; }
  const Item* end() const { return rows + count; }
  size_t size() const { return count; }
  bool empty() const { return count == 0; }

  // The row, or null.
  const Item* TryGetValue(Key id) const {
    uint32_t hash = PackedTable::Hash(id);
    for (uint32_t place = hash;; ++place) {
      const PackedTable::IndexEntry& entry = index[place & mask];
      if (entry.row == 0) return nullptr;
      if (entry.hash == hash && rows[entry.row - 1].Id == id) return &rows[entry.row - 1];
    }
  }
  bool contains(Key id) const { return TryGetValue(id) != nullptr; }
  // Throws std::out_of_range when there is no such row.
  const Item& at(Key id) const {
    if (auto* row = TryGetValue(id)) return *row;
    throw std::out_of_range(Concat(id));
  }

  // The rows that hold these values in these columns, in stored order. The first call builds an index.
  template<auto... columns, class... Values>
  const std::vector<const Item*>& Where(const Values&... values) const {
    static const std::vector<const Item*> none;
    static const char key = 0;
    if (empty()) return none;
    using Groups = std::unordered_map<ValuesOf<columns...>, std::vector<const Item*>, HashValues>;
    auto& groups = *static_cast<Groups*>(table
                                             ->Cached(&key,
                                                      [this] {
                                                        auto built = std::make_shared<Groups>();
                                                        for (const Item& row : *this)
                                                          (*built)[{row.*columns...}].push_back(&row);
                                                        return built;
                                                      })
                                             .get());
    auto found = groups.find({values...});
    return found == groups.end() ? none : found->second;
  }
  template<auto... columns, class... Values>
  const Item* First(const Values&... values) const {
    auto& found = Where<columns...>(values...);
    return found.empty() ? nullptr : found.front();
  }

 private:
  template<auto... columns>
  using ValuesOf = std::tuple<std::remove_cvref_t<decltype(std::declval<const Item&>().*columns)>...>;
  struct HashValues {
    template<class... T>
    size_t operator()(const std::tuple<T...>& values) const {
      size_t hash = 0;
      std::apply(
          [&](const T&... value) { ((hash = hash * 0x9E3779B97F4A7C15u + std::hash<T>()(value)), ...); },
          values);
      return hash ^ (hash >> 32);
    }
  };
  static constexpr PackedTable::IndexEntry kNothing{0, 0};

  std::shared_ptr<const PackedTable> table;
  const Item* rows = nullptr;
  size_t count = 0;
  const PackedTable::IndexEntry* index = &kNothing;
  uint32_t mask = 0;
};

// The table of each class that is loaded now; empty before. ConfigLoader::Get gives it.
template<class Table>
inline Table loadedTable;
