/*
 * Gives scripts their functions for assets, texts, tables, panels, messages and sound, as global
 * tables such as Dispatcher or LuaNet. Open walks kFunctions and binds each entry under its table;
 * an entry takes the script's Args and returns one Value, empty when there is nothing to tell. Two
 * pieces of state outlive a call: the listeners that scripts added to the Dispatcher, and the
 * panels that only scripts know. Requests go from a script table to a protobuf message and replies
 * back again, both through ScriptMessages.
 */
#include "scripts/ScriptClasses.h"

#include <memory>
#include <vector>

#include "core/AudioManager.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/bundles/AssetLoader.h"
#include "engine/device/Device.h"
#include "engine/script/ScriptClass.h"
#include "net/Messages.h"
#include "net/NetworkService.h"
#include "net/Packet.h"
#include "scripts/LuaManager.h"
#include "scripts/LuaNet.h"
#include "scripts/ScriptMessages.h"
#include "sdk/SdkRecords.h"
#include "ui/CompentTool.h"
#include "ui/UIManager.h"

SCRIPT_CLASS(GameBase::Packet, hasHeader, MagicNum, HeaderCMD, PacketCmdID, Status, CheckNum, PacketDataSize,
             data)
SCRIPT_CLASS(CompentTool, IsDestroy, FindChilrens)
SCRIPT_CLASS(S2CLoginInfo, server_id, server_ip, account_id, server_port, server_zone, chat_ip, chat_port,
             maintaince_time, ServerTime, isUpgrade, upgrade_url, message, appVersion, userId, group, title,
             gameVersion, gameVersionMd5)

namespace {

// A script's function as a listener of an event; it gets the event's data and name.
class ScriptListener {
 public:
  // A listener is added once per pair of event and function; a repeat, or an argument that is no
  // function, is ignored. The Dispatcher gets a bare pointer, and the list in All keeps the object
  // alive for it.
  static Value Add(const Args& args) {
    auto listener = std::make_shared<ScriptListener>();
    listener->type = args[0].ToText();
    listener->function = args[1].Or(ScriptFunction());
    if (!listener->function || Find(listener->type, listener->function) != All().end()) return {};
    Dispatcher::Add(listener->type, listener.get(), &ScriptListener::OnMessage);
    All().push_back(std::move(listener));
    return {};
  }
  static Value Remove(const Args& args) {
    std::string type = args[0].ToText();
    auto found = Find(type, args[1].Or(ScriptFunction()));
    if (found == All().end()) return {};
    // Taken from the Dispatcher before the list lets go, as that may destroy the listener the
    // Dispatcher points to.
    Dispatcher::Remove(type, found->get(), &ScriptListener::OnMessage);
    All().erase(found);
    return {};
  }

 private:
  using List = std::vector<std::shared_ptr<ScriptListener>>;
  static List& All() {
    static auto* all = new List;
    return *all;
  }
  // Both must match, so one function may listen to several events, and removing it from one leaves
  // the others.
  static List::iterator Find(const std::string& type, const ScriptFunction& function) {
    return std::find_if(All().begin(), All().end(),
                        [&](auto& known) { return known->type == type && known->function == function; });
  }
  void OnMessage(const Message& message) {
    ScriptFunction call = function;  // it may remove itself
    LuaManager::Try([&] { call({message.data, message.type}); });
  }

  std::string type;
  ScriptFunction function;
};

Value LoadAsset(const Args& args) {
  AssetLoader::LoadAssetForLua(args[0].ToText(), args[1].Or(ScriptFunction()), args[2].ToBool());
  return {};
}

Value GetLang(const Args& args) {
  Language::Pairs pairs;
  args[1].Or(ScriptTable()).Each([&](const Value& name, const Value& value) {
    pairs.emplace_back(name.ToText(), value);
  });
  return Language::GetLang(args[0].ToText(), pairs);
}

// `cell` must point to a value of exactly the type the column names; nothing is checked here. A
// Map is built into a new table at each read, so a script that changes it leaves the config data
// as it was.
Value ValueOf(const char* cell, ColumnType type) {
  switch (type) {
    case ColumnType::Int:
      return *reinterpret_cast<const int*>(cell);
    case ColumnType::Long:
      return *reinterpret_cast<const int64_t*>(cell);
    case ColumnType::Float:
      return *reinterpret_cast<const float*>(cell);
    case ColumnType::Double:
      return *reinterpret_cast<const double*>(cell);
    case ColumnType::Text:
      return *reinterpret_cast<const std::string_view*>(cell);
    case ColumnType::Map: {
      ScriptTable map = LuaManager::Env().NewTable();
      for (auto& [key, value] : *reinterpret_cast<const sintint*>(cell)) map.Set(key, value);
      return map;
    }
  }
  return {};
}

// Looks the id up in a hash index with linear probing. An entry holds the row number plus one, and
// 0 marks a free place, which ends the search: the index must have at least one. With hash 13 and
// mask 7 the places tried are 5, 6, 7, then 0. The key itself is compared too, since different ids
// can meet on the same place.
const char* FindRow(const PackedTable& table, const Value& id) {
  std::string text = id.ToText();
  int number = static_cast<int>(id.ToInt());
  bool hasTextKey = table.type.hasTextKey;
  uint32_t hash = hasTextKey ? PackedTable::Hash(std::string_view(text)) : PackedTable::Hash(number);
  for (uint32_t place = hash;; ++place) {
    uint32_t row = table.Index()[place & table.IndexMask()].row;
    if (row == 0) return nullptr;
    const char* found = table.Row(row - 1);
    const char* key = found + table.type.Find("Id")->offset;
    bool isIt = hasTextKey ? *reinterpret_cast<const std::string_view*>(key) == text
                           : *reinterpret_cast<const int*>(key) == number;
    if (isIt) return found;
  }
}

Value GetRow(const Args& args) {
  const PackedTable* table = ConfigLoader::instance().Get(args[0].ToText());
  // An unknown table gives nothing, like an unknown row. Each call builds a new table from the
  // whole row.
  const char* row = table ? FindRow(*table, args[1]) : nullptr;
  if (!row) return {};
  ScriptTable values = LuaManager::Env().NewTable();
  for (const TableColumn& column : table->type.columns) {
    values.Set(column.name, ValueOf(row + column.offset, column.type));
  }
  return values;
}

// A panel of the game, or one that only the scripts know: by its name, or as they describe it.
UIDataInfo& Panel(const Value& wanted) {
  static auto* own = new std::map<std::string, UIDataInfo>;
  if (wanted.Is<ScriptTable>()) {
    UIDataInfo described;
    detail::FromScript(wanted, described);
    // Describing a panel again overwrites its entry in place. References to map entries stay valid
    // as others are added, so the returned one can be kept.
    return (*own)[described.uIName] = described;
  }
  std::string name = wanted.ToText();
  // The game's own panels come first, so a bare name finds them even if a script described one of
  // the same name.
  for (UIDataInfo* info : UIConst::All()) {
    if (info->uIName == name) return *info;
  }
  // An unknown name becomes a window on first use; later calls, CloseUI among them, get the same
  // entry.
  auto [info, isNew] = own->try_emplace(name, name, true);
  if (isNew) info->second.popType = UIPopType::Window;
  return info->second;
}

Value OpenUI(const Args& args) {
  Args rest;
  for (size_t i = 1; i < args.size(); ++i) rest.Add(args[i]);
  UIManager::instance().OpenUI(Panel(args[0]), rest);
  return {};
}

std::unique_ptr<Messages::Message> Request(const Args& args) {
  auto opcode = static_cast<int>(args[0].ToInt());
  std::unique_ptr<Messages::Message> request = Messages::NewRequest(opcode);
  if (!request) throw ScriptError(Concat("there is no request ", opcode));
  ScriptMessages::Fill(*request, args[1].Or(ScriptTable()));
  return request;
}

Value Send(const Args& args) {
  LuaNet::Send(static_cast<int16_t>(args[0].ToInt()), *Request(args));
  return {};
}

Value GameClientSend(const Args& args) {
  GameBase::ReplyCallback callback;
  detail::FromScript(args[2], callback);
  NetworkService::SendAny(static_cast<int>(args[0].ToInt()), *Request(args), callback);
  return {};
}

Value ReadPacket(const Args& args) {
  auto* packet = args[0].As<GameBase::Packet>();
  // No packet gives no reply either, so the next line reads the packet only when there is one.
  auto reply = packet ? Messages::NewReply(packet->PacketCmdID) : nullptr;
  if (!reply || !Messages::Parse(packet->PacketCmdID, packet->data, *reply)) return {};
  return ScriptMessages::ToTable(LuaManager::Env(), *reply);
}

// The comma in several entries drops what the call returns and hands the script an empty Value.
constexpr struct {
  const char *table, *name;
  Value (*call)(const Args& args);
} kFunctions[] = {
    {"AssetLoader", "LoadAsset", LoadAsset},
    {"AssetLoader", "UnloadAsset",
     [](const Args& args) { return AssetLoader::UnloadAsset(args[0].ToText()), Value(); }},
    {"Language", "GetLang", GetLang},
    {"ConfigLoader", "Get", GetRow},
    {"UIManager", "OpenUI", OpenUI},
    {"UIManager", "CloseUI",
     [](const Args& args) { return UIManager::instance().CloseUI(Panel(args[0])), Value(); }},
    {"Dispatcher", "Add", ScriptListener::Add},
    {"Dispatcher", "Remove", ScriptListener::Remove},
    {"Dispatcher", "Send",
     [](const Args& args) {
       return Dispatcher::Send(args[0].ToText(), args[1], static_cast<float>(args[2].ToDouble())), Value();
     }},
    {"LuaNet", "Send", Send},
    {"LuaNet", "Read", ReadPacket},
    {"NetworkService", "GameClientSend", GameClientSend},
    {"AudioManager", "PlayEffect",
     [](const Args& args) { return Value(AudioManager::instance().PlayEffect(args[0].ToText())); }},
    {"AudioManager", "PlayBG",
     [](const Args& args) { return AudioManager::instance().PlayBG(args[0].ToText()), Value(); }},
    {"Application", "OpenURL", [](const Args& args) { return Value(Device::OpenAddress(args[0].ToText())); }},
};

}  // namespace

void ScriptClasses::Open(Script& script) {
  ScriptTable globals = script.Globals();
  for (auto& function : kFunctions) {
    // A table that is already there is extended, not replaced, so the three Dispatcher entries
    // share one.
    if (globals[function.table].IsNone()) globals.Set(function.table, script.NewTable());
    globals[function.table].Or(ScriptTable()).Set(function.name, script.Bind(function.call));
  }
}
