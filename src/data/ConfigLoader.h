// The data tables of the running game.
//
//   if (auto* item = ConfigLoader::Row<ConfItem>(itemId)) ...
//   for (const ConfItem::Item& item : ConfigLoader::Get<ConfItem>().dict) ...
//
// A table that isn't loaded, or whose data is missing, is empty. A new login empties all tables until they
// are loaded again, while the old scene still runs; rows that somebody holds stay valid all the same.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Singleton.h"
#include "data/tables/Table.h"
#include "engine/values/OrderedMap.h"

class ConfigLoader : public CM_Singleton<ConfigLoader> {
  COMPONENT(ConfigLoader, CM_Singleton<ConfigLoader>, LoadAllConfig, LoadConfigList, Clear,
            IsConfigLoadComplete, CurrentTotal, Total, CurrentSize, TotalSize)
 public:
  template<class Table>
  static const Table& Get() {
    return loadedTable<Table>;
  }
  // The row of an id, or null.
  template<class Table, class Key>
  static const typename Table::Item* Row(const Key& id) {
    return loadedTable<Table>.dict.TryGetValue(id);
  }
  // By name, for scripts; null when it isn't loaded.
  const PackedTable* Get(std::string_view table) const;

  // Gives the stored form of a table, now or later but once; an empty text when there is none. The tables are
  // assets unless a test says otherwise.
  using Source = std::function<void(const std::string& table, std::function<void(std::string bytes)> done)>;
  static Source FromAssets();
  inline static Source source = FromAssets();
  // Reads the files that the build packs into a folder.
  static Source FromFolder(std::string folder);

  // Lists all tables; LoadConfigList then loads them. "msg_config_load_complete" follows the last arrival.
  void LoadAllConfig();
  void LoadConfigList();
  bool IsConfigLoadComplete() const { return dic.size() == configList.size(); }
  // Forgets everything, before a new login.
  void Clear();

  // How far the download of single tables is. They come with the bundles, so there is never one to wait for.
  int CurrentTotal() const { return 1; }
  int Total() const { return 1; }
  float CurrentSize() const { return 0; }
  float TotalSize() const { return 0; }

 private:
  using TablePointer = std::shared_ptr<const PackedTable>;

  void LoadConfig(const TableType& type);
  void Arrived(const TableType& type, std::string bytes);
  TablePointer Open(const TableType& type, std::string bytes);

  std::vector<const TableType*> configList;
  OrderedMap<const TableType*, TablePointer> dic;  // null: its data was missing
  std::vector<TablePointer> opened;                // ever, since their rows must stay valid
  int round = 0;                                   // counts Clear, so that what arrives after it is dropped
};
