/*
 * Fills the game's data tables from a replaceable source of bytes and publishes them through their
 * TableType. LoadAllConfig has to run before LoadConfigList, which asks the source for one table
 * after another; an answer then passes through Arrived and Open into dic. The load counts as
 * complete once dic has as many entries as configList, so a table that fails is entered too, as
 * null.
 */
#include "data/ConfigLoader.h"

#include <fstream>

#include "core/MsgDef.h"
#include "data/bundles/AssetLoader.h"
#include "data/tables/TableList.h"
#include "engine/script/ScriptClass.h"
#include "engine/values/Log.h"

REGISTER_COMPONENT(ConfigLoader)
SCRIPT_CLASS(ConfigLoader, instance)

ConfigLoader::Source ConfigLoader::FromAssets() {
  return [](const std::string& table, std::function<void(std::string)> done) {
    auto loaded = [table, done = std::move(done)](const std::shared_ptr<DataAsset>& asset) {
      done(asset ? std::string(asset->bytes) : "");
      AssetLoader::UnloadAsset(table);
    };
    AssetLoader::LoadAsset<DataAsset>(table, loaded, true);
  };
}

ConfigLoader::Source ConfigLoader::FromFolder(std::string folder) {
  return [folder = std::move(folder)](const std::string& table, std::function<void(std::string)> done) {
    std::ifstream file(folder + "/" + table, std::ios::binary | std::ios::ate);
    // The file is opened at its end, so tellg gives its size. A missing file ends as empty bytes.
    std::string bytes(file ? static_cast<size_t>(file.tellg()) : 0, '\0');
    file.seekg(0);
    if (!file.read(bytes.data(), bytes.size())) bytes.clear();
    done(std::move(bytes));
  };
}

const PackedTable* ConfigLoader::Get(std::string_view table) const {
  auto* loaded = dic.TryGetValue(TableList::Find(table));
  return loaded ? loaded->get() : nullptr;
}

void ConfigLoader::LoadAllConfig() {
  configList = TableList::Loaded();
}

void ConfigLoader::LoadConfigList() {
  // Walks a copy, since a source may answer at once and a listener of the completion message may
  // change configList meanwhile.
  for (const TableType* type : std::vector(configList)) LoadConfig(*type);
}

void ConfigLoader::Clear() {
  ++round;
  // Unpublishes the tables but leaves opened alone, which keeps their rows alive for whoever still
  // holds them.
  for (auto& [type, table] : dic) type->use(nullptr);
  dic.clear();
  configList.clear();
}

void ConfigLoader::LoadConfig(const TableType& type) {
  if (dic.contains(&type)) {
    Log::Error("duplicated ", type.name);
    return;
  }
  // An answer asked for in round 0 is dropped if Clear has made it round 1 by then.
  auto done = [self = Ref<ConfigLoader>(this), &type, asked = round](std::string bytes) {
    if (self && asked == self->round) self->Arrived(type, std::move(bytes));
  };
  source(std::string(type.name), done);
}

void ConfigLoader::Arrived(const TableType& type, std::string bytes) {
  if (bytes.empty()) Log::Error("加载配置文件", type.name, "不存在");
  TablePointer table = bytes.empty() ? nullptr : Open(type, std::move(bytes));
  // Published before the completion message goes out, so that its listeners find the last table as
  // well.
  type.use(table);
  dic[&type] = std::move(table);
  if (IsConfigLoadComplete()) Dispatcher::Send(MsgDef::MSG_CONFIG_LOAD_COMPLETE);
}

// Tables seldom differ from those of the last login.
ConfigLoader::TablePointer ConfigLoader::Open(const TableType& type, std::string bytes) {
  // Equal type and check value mean the same content, so the table opened earlier is shared and
  // not built again.
  for (const TablePointer& known : opened) {
    if (&known->type == &type && known->Check() == PackedTable::CheckIn(bytes)) return known;
  }
  try {
    return opened.emplace_back(std::make_shared<PackedTable>(type, std::move(bytes)));
  } catch (const std::runtime_error& error) {
    Log::Error("the table ", type.name, " can't be used: ", error.what());
    return nullptr;
  }
}
