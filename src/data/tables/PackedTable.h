// A data table in its stored form, which is used as it is: rows of the row struct's own layout, a hash index
// over their ids, and the texts and maps that cells refer to. Reading one in means checking it and turning
// the cells' references into pointers.
//
// The layout is that of the machine the table is packed for; a table of another layout, or of other columns,
// is refused.
#pragma once

#include <cstdint>
#include <cstring>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "data/tables/Columns.h"

class PackedTable;

// What is known of a table's class.
struct TableType {
  std::string_view name;  // "ConfItem"
  std::vector<TableColumn> columns;
  uint32_t rowSize;
  bool hasTextKey;
  // Makes a loaded table the one that ConfigLoader::Get gives, or with none empties that one.
  void (*use)(std::shared_ptr<const PackedTable> table);

  // Tells tables apart whose columns differ in name, type or place.
  uint32_t Fingerprint() const;
  const TableColumn* Find(std::string_view column) const;
};

class PackedTable {
 public:
  // One place of the index. Empty when it names no row.
  struct IndexEntry {
    uint32_t hash;
    uint32_t row;  // from 1
  };

  // What the bytes say of their own content: equal for equal tables. 0 when they are too short.
  static uint32_t CheckIn(std::string_view bytes);
  // Throws std::runtime_error with the reason when the bytes don't hold such a table.
  PackedTable(const TableType& type, std::string bytes);
  PackedTable(const PackedTable&) = delete;

  const TableType& type;
  uint32_t Check() const { return check; }
  size_t Count() const { return count; }
  const char* Row(size_t number) const { return rows + number * type.rowSize; }
  const IndexEntry* Index() const { return index; }
  uint32_t IndexMask() const { return indexMask; }

  // Found or built once for each key.
  const std::shared_ptr<void>& Cached(const void* key,
                                      const std::function<std::shared_ptr<void>()>& build) const;

  // The hashes that the index is built of. Different numbers have different ones.
  static uint32_t Hash(int id) {
    auto hash = static_cast<uint32_t>(id) * 0x9E3779B1u;
    return hash ^ (hash >> 15);
  }
  static uint32_t Hash(std::string_view id);

 private:
  void ResolveCells(char* texts, size_t textSize, const sintint::Entry* entries, size_t entryCount);

  std::string bytes;
  char* rows = nullptr;
  size_t count = 0;
  const IndexEntry* index = nullptr;
  uint32_t indexMask = 0;
  uint32_t check = 0;
  mutable std::vector<std::pair<const void*, std::shared_ptr<void>>> cache;
};

// Puts a table into its stored form, row by row.
class TableBuilder {
 public:
  explicit TableBuilder(const TableType& type) : type(type) {}

  void AddRow() { rows.resize(rows.size() + type.rowSize); }
  // These set a cell of the last row.
  template<class T>
  void SetNumber(const TableColumn& column, T value) {
    std::memcpy(Cell(column), &value, sizeof value);
  }
  void SetText(const TableColumn& column, std::string_view text);
  void SetMap(const TableColumn& column, const std::vector<sintint::Entry>& entries);

  std::string Finish() const;

 private:
  char* Cell(const TableColumn& column) { return rows.data() + rows.size() - type.rowSize + column.offset; }
  uint32_t HashOfRow(size_t row) const;

  const TableType& type;
  std::string rows;
  std::vector<sintint::Entry> entries;
  std::string texts;
  std::unordered_map<std::string, uint32_t> textPlaces;
};
