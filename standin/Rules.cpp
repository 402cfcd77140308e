/*
 * Reads the server's tables from their files and turns their entries into numbers and amounts.
 */
#include "standin/Rules.h"

#include <filesystem>
#include <fstream>

#include "data/tables/SystemTables.h"
#include "data/tables/TableList.h"
#include "engine/values/Log.h"
#include "standin/Folders.h"

std::shared_ptr<const PackedTable> OpenServerTable(std::string_view name) {
  std::ifstream file(std::filesystem::path(Folders::Tables()) / name, std::ios::binary);
  // A file that can't be opened yields no bytes, so it is reported just like an empty one.
  std::string bytes(std::istreambuf_iterator<char>(file), {});
  const TableType* type = TableList::Find(name);
  if (bytes.empty() || !type) {
    Log::Warning("the game server lacks the table ", name);
    return nullptr;
  }
  return std::make_shared<PackedTable>(*type, std::move(bytes));
}

std::string_view Parameter(std::string_view name) {
  auto* row = ServerTable<ConfParameter>().dict.TryGetValue(name);
  return row ? row->Value : std::string_view();
}

int ParameterNumber(std::string_view name, int otherwise) {
  const std::vector<int> numbers = NumberList(Parameter(name));
  // A 0 that stands first in the list is returned as such; the fallback is only for a list without
  // numbers.
  return numbers.empty() ? otherwise : numbers.front();
}

Amounts ToAmounts(const sintint& map) {
  Amounts amounts;
  for (auto [id, amount] : map) amounts.emplace_back(id, amount);
  return amounts;
}
