// All data tables.
#pragma once

#include <string_view>
#include <vector>

#include "data/tables/PackedTable.h"

class TableList {
 public:
  // The tables to load, in the order of loading.
  static const std::vector<const TableType*>& Loaded();
  // Those and the ones that are never loaded.
  static const std::vector<const TableType*>& All();
  // None when no table has this name.
  static const TableType* Find(std::string_view name);
};
