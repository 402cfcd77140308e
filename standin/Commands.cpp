#include "standin/Commands.h"

#include <cmath>
#include <nlohmann/json.hpp>
#include <sstream>

#include "net/ProtoDef.h"
#include "standin/Requests.h"
#include "standin/alliance/Alliances.h"
#include "standin/requests/Shield.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/ItemRules.h"
#include "standin/world/Lands.h"
#include "standin/world/Map.h"
#include "standin/world/Marches.h"
#include "standin/world/Raids.h"
#include "standin/world/Sites.h"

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

// A finished building of this row, at a cell of the city.
std::string Put(Player& player, int row, int x, int y) {
  if (!CityRules::Get().buildings.Find(row)) return "no such building";
  auto& all = *player.state.mutable_buildinglist()->mutable_buildinglist();
  int64_t last = 1;
  for (const pb::UserBuildingMsg& other : all) last = std::max<int64_t>(last, other.id());
  pb::UserBuildingMsg& building = *all.Add();
  building.set_id(last + 1);
  building.set_itemid(row);
  building.set_x(x);
  building.set_y(y);
  player.Push(ProtoDef::BUILDING_BUILD, building);  // the only message that adds one to a running city
  return "ok";
}

// "ID LEVEL" raises a building, "ROW 0 X Y" puts a new one.
std::string Building(Player& player, std::istringstream& words) {
  int64_t id = 0;
  int level = 0;
  words >> id >> level;
  if (int x = 0, y = 0; words >> x >> y) return Put(player, static_cast<int>(id), x, y);
  pb::UserBuildingMsg& building = player.Building(id);
  const BuildingRule* now = CityRules::Get().buildings.Find(building.itemid());
  const BuildingRule* then = now ? CityRules::Get().Level(now->type, level) : nullptr;
  if (!then) return "no such level";
  building.set_itemid(then->id);
  pb::UserBuildingMsg told = building;
  constexpr int kUpgradeComplete = 3;
  told.set_op(kUpgradeComplete);
  player.Push(ProtoDef::PUSH_USERBUILDING_MSG, told);
  player.GivePower(then->power - now->power);
  return "ok";
}

// Has the player choose a place for a building of his alliance.
std::string Place(Player& player, std::istringstream& words) {
  int id = 0;
  words >> id;
  player.Push(ProtoDef::ALLIANCE_DEFAULT_POS, Lands::PlaceFor(player, id));
  return "ok";
}

// What is being built is complete, or the alliance gets so much experience.
std::string Grow(Player& player, std::istringstream& words) {
  int64_t exp = 0;
  if (words >> exp) {
    Alliances::GiveExp(player, exp);
  } else {
    Sites::Finish(player);
  }
  return "ok";
}

std::string Attack(Player& player, std::istringstream&) {
  Shield::End(player);
  return Raids::Begin(player) ? "ok" : "nobody lives near";
}

// Into this alliance, with a rank.
std::string Alliance(Player& player, std::istringstream& words) {
  int id = 0, rank = 0;
  words >> id >> rank;
  if (rank == 0) rank = Alliances::R1;
  const std::optional<pb::AllianceBasicInfo> alliance = Alliances::Find(player, id);
  if (alliance) {
    Alliances::Enter(player, *alliance, rank);
    pb::AllianceCreateResp accepted;
    *accepted.mutable_info() = *alliance;
    player.Push(ProtoDef::PUSH_ALLIANCE_APPLY_ACCEPTED, accepted);
    pb::Int32Resp told;
    told.set_param(rank);
    player.Push(ProtoDef::PUSH_ALLIANCE_MY_RANK_CHANGE, told);
  } else {
    Alliances::Leave(player);
    player.Push(ProtoDef::PUSH_ALLIANCE_BE_KICKED, pb::EmptyResp());
  }
  return "ok";
}

// An alliance asks the player to join.
std::string Invite(Player& player, std::istringstream& words) {
  int id = 0;
  words >> id;
  return Alliances::Invite(player, id) ? "ok" : "no such alliance";
}

// To the nearest monster, field or city, with so many of each kind of soldier.
std::string March(Player& player, std::istringstream& words) {
  using Point = pb::WorldPointMsg;
  using Order = pb::WorldMarchReq;
  static const std::map<std::string, std::pair<Order::MarchType, Point::WorldPointType>> errands{
      {"hunt", {Order::ATTACK_MONSTER, Point::MONSTER}},
      {"gather", {Order::GATHER_RESOURCE, Point::RESOURCE}},
      {"raid", {Order::BATTLE, Point::PLAYER_CITY}},
      {"rally", {Order::ALLIANCE_RALLY_BATTLE, Point::PLAYER_CITY}},
      {"scout", {Order::SCOUT, Point::RESOURCE}}};
  std::string name;
  int64_t soldiers = 0;
  words >> name >> soldiers;
  auto errand = errands.find(name);
  if (errand == errands.end()) return "no such errand";
  const pb::WorldPointMsg own = WorldMapRules::OwnCity(player);
  const Point* target = nullptr;
  std::vector<Point> near;
  constexpr int kReach = 3;
  for (int x = -kReach; x <= kReach; ++x) {
    for (int y = -kReach; y <= kReach; ++y) {
      for (Point& point : WorldMapRules::Grid(player, own.k(), player.state.x() + x * WorldMapRules::kGrid,
                                              player.state.y() + y * WorldMapRules::kGrid)) {
        const bool fits = point.pointtype() == errand->second.second && point.pointid() != own.pointid();
        if (fits && point.shieldtime() <= player.now) near.push_back(std::move(point));
      }
    }
  }
  auto distance = [&](const Point& point) {
    return std::hypot(point.point().x() - player.state.x(), point.point().y() - player.state.y());
  };
  for (const Point& point : near) {
    if (!target || distance(point) < distance(*target)) target = &point;
  }
  if (!target) return "nothing is near";
  Order order;
  *order.mutable_targetpoint() = target->point();
  order.set_marchtype(errand->second.first);
  for (const pb::UserArmyMsg& army : player.state.armylist().armylist()) {
    if (soldiers < 1 || army.freecount() < soldiers) continue;
    order.add_army()->set_armyid(army.armyid());
    order.mutable_army()->rbegin()->set_armynum(soldiers);
  }
  Marches::Send(player, order);
  return "ok";
}

// Features by their numbers, from the next login on.
std::string Switch(Player& player, std::istringstream& words) {
  int id = 0;
  std::string state;
  words >> id >> state;
  auto& all = *player.Kept<pb::SwitchList>().mutable_switchlist();
  auto known = std::ranges::find(all, id, [](auto& one) { return one.switchid(); });
  pb::SwitchMsg& one = known == all.end() ? *all.Add() : *known;
  one.set_switchid(id);
  one.set_isopen(state == "on");
  return "ok";
}

// The connection breaks after so many seconds.
std::string Lose(Player& player, std::istringstream& words) {
  int64_t seconds = 0;
  words >> seconds;
  player.lostAt = player.now + seconds;
  return "ok";
}

// So many seconds pass at once.
std::string Skip(Player& player, std::istringstream& words) {
  int64_t seconds = 0;
  words >> seconds;
  player.skipped += std::max<int64_t>(seconds, 0);
  return "ok";
}

// By the time when they are due.
std::multimap<int64_t, std::string> putOff;

std::string After(Player& player, std::istringstream& words) {
  int64_t seconds = 0;
  std::string command;
  std::getline(words >> seconds >> std::ws, command);
  putOff.emplace(player.now + seconds, command);
  return "ok";
}

const Due commands{[](Player& player) {
  while (!putOff.empty() && putOff.begin()->first <= player.now) {
    Command::Run(player, putOff.extract(putOff.begin()).mapped());
  }
}};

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

const Command rows[]{
    {"add", "add gold 5000, add item all, add 1040001 3: gives so much of it", Add},
    {"after", "after 5 alliance 0: any command, five seconds later, while another panel is open", After},
    {"alliance", "alliance ID RANK: puts him into 9001 to 9004, or 0 for none; rank 60 leads", Alliance},
    {"attack", "attack: an enemy sets out, and no shield stops him", Attack},
    {"building", "building ID LEVEL: raises it; building ROW 0 X Y: puts a new one at that cell", Building},
    {"buff", "buff: all that work", Buffs},
    {"grow", "grow: completes the alliance's buildings; grow 3000: gives it experience", Grow},
    {"invite", "invite ID: an alliance asks him to join; the first after a login shows", Invite},
    {"lose", "lose 10: the connection breaks in ten seconds", Lose},
    {"march", "march hunt 100: sends that many of each kind; or gather, raid, rally, scout", March},
    {"place", "place ROW: has him choose a place for a building of his alliance", Place},
    {"skip", "skip 3600: an hour passes at once", Skip},
    {"switch", "switch 28 on: a feature, from the next login on; or off", Switch}};

}  // namespace

namespace {

struct Known {
  const char* usage;
  Command::Function function;
};
std::map<std::string_view, Known>& All() {
  static std::map<std::string_view, Known> all;
  return all;
}

}  // namespace

Command::Command(const char* name, const char* usage, Function function) {
  All().insert({name, {usage, function}});
}

std::string Command::Run(Player& player, const std::string& line) {
  if (const size_t end = line.find(';'); end != std::string::npos) {
    const std::string first = Run(player, line.substr(0, end));
    return first + "; " + Run(player, line.substr(end + 1));
  }
  std::istringstream words(line);
  std::string name;
  words >> name;
  if (name == "help") {
    std::string text;
    for (const auto& [known, command] : All()) text += std::string(command.usage) + '\n';
    return text;
  }
  auto found = All().find(name);
  if (found == All().end()) return "unknown command";
  try {
    return found->second.function(player, words);
  } catch (const std::exception& error) {
    return error.what();
  }
}
