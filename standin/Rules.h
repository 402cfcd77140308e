// The data tables that the game server goes by, read when they are first asked for:
//
//   const ConfItem::Item* item = ServerTable<ConfItem>().dict.TryGetValue(id);
//
// Numbers that have to be put together first are a feature's own part, in its own file:
//
//   struct WishRules : Rules<WishRules> {
//     WishRules();  // reads its tables
//     RuleMap<Amounts> prices;
//   };
//   const Amounts* price = WishRules::Get().prices.Find(id);
//
// Parts that several features need are in standin/rules/.
#pragma once

#include <map>
#include <string>

#include "data/tables/Columns.h"
#include "data/tables/Table.h"
#include "standin/Amounts.h"

template<class Part>
struct Rules {
  static const Part& Get() {
    static const Part part;
    return part;
  }
};

// By the ids of their rows.
template<class Rule>
struct RuleMap : std::map<int, Rule> {
  // None for an id that the table lacks.
  const Rule* Find(int id) const {
    auto found = this->find(id);
    return found == this->end() ? nullptr : &found->second;
  }
};

std::shared_ptr<const PackedTable> OpenServerTable(std::string_view name);

// A copy of its own: the client's tables are emptied by each login, and belong to the client's thread.
template<class Table>
const Table& ServerTable() {
  static const Table table{
      TableRows<typename Table::Item>(OpenServerTable(columns::LastName(__PRETTY_FUNCTION__)))};
  return table;
}

// Of ConfParameter; empty for a name that it lacks.
std::string_view Parameter(std::string_view name);
int ParameterNumber(std::string_view name, int otherwise = 0);  // the first one

Amounts ToAmounts(const sintint& map);
