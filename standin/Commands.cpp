#include "standin/Commands.h"

#include <nlohmann/json.hpp>
#include <sstream>

#include "net/ProtoDef.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/ItemRules.h"
#include "standin/world/Lands.h"

namespace {

std::string Add(Player& player, std::istringstream& words) {
  static const std::map<std::string, int> names{
      {"gold", 1000000}, {"food", 1000001}, {"wood", 1000002}, {"stone", 1000003}, {"iron", 1000004}};
  std::string what, count;
  words >> what >> count;
  if (what == "item" && count == "all") {
    for (const auto& [id, item] : ItemRules::Get().items) player.Give(id, 100);
    return "ok";
  }
  auto name = names.find(what);
  player.Give(name == names.end() ? std::stoi(what) : name->second, std::stoll(count));
  return "ok";
}

std::string Building(Player& player, std::istringstream& words) {
  int64_t id = 0;
  int level = 0;
  words >> id >> level;
  pb::UserBuildingMsg& building = player.Building(id);
  const BuildingRule* now = CityRules::Get().buildings.Find(building.itemid());
  const BuildingRule* then = now ? CityRules::Get().Level(now->type, level) : nullptr;
  if (!then) return "no such level";
  building.set_itemid(then->id);
  player.Push(ProtoDef::PUSH_USERBUILDING_MSG, building);
  return "ok";
}

std::string Alliance(Player& player, std::istringstream& words) {
  int id = 0;
  words >> id;
  Lands::Join(player, id);
  return "ok";
}

std::string Buffs(Player& player, std::istringstream&) {
  auto list = nlohmann::ordered_json::array();
  for (const pb::BuffMsg& buff : player.state.bufflist().bufflist()) {
    list.push_back({{"buffId", buff.buffid()},
                    {"name", "buff " + std::to_string(buff.buffid())},
                    {"value", buff.val()},
                    {"original", {{{"original", "player"}, {"value", buff.val()}}}}});
  }
  return list.dump();
}

}  // namespace

std::string RunCommand(Player& player, const std::string& command) {
  static const std::map<std::string, std::string (*)(Player&, std::istringstream&)> commands{
      {"add", Add}, {"alliance", Alliance}, {"building", Building}, {"buff", Buffs}};
  std::istringstream words(command);
  std::string first;
  words >> first;
  auto found = commands.find(first);
  if (found == commands.end()) return "unknown command";
  try {
    return found->second(player, words);
  } catch (const std::exception& error) {
    return error.what();
  }
}
