/*
 * Adds up the buffs that the registered sources give and applies them to times, costs and amounts.
 * Count gathers what the sources give into the player's buff list whenever the due steps run,
 * pushes the list only if it differs, and then lets the wall follow. The functions that reckon
 * read this stored list and never ask the sources, so a new building or finished research has its
 * effect only once Count has run again.
 */
#include "standin/Buffs.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "data/tables/PlayerTables.h"
#include "net/ProtoDef.h"
#include "standin/Commands.h"
#include "standin/Requests.h"
#include "standin/rules/CityRules.h"
#include "standin/rules/ResearchRules.h"

namespace {

struct Sum {
  double number = 0;
  double rate = 0;
};

// What the buffs of an effect add up to, those for everything and those for the narrower kind.
Sum Of(const Player& player, int effect, int narrowed) {
  Sum sum;
  for (const pb::BuffMsg& buff : player.state.bufflist().bufflist()) {
    auto* rule = ServerTable<ConfEffectBuff>().dict.TryGetValue(buff.buffid());
    if (!rule || rule->Type != effect || (rule->Para1 != 0 && rule->Para1 != narrowed)) continue;
    // Type 1 is a plain number. The others are shares in ten-thousandths, so a value of 2500 adds
    // 0.25 to the rate.
    if (rule->ValueType == 1) {
      sum.number += static_cast<double>(buff.val());
    } else {
      sum.rate += static_cast<double>(buff.val()) / 10000;
    }
  }
  return sum;
}

int64_t RoundedUp(double amount) {
  // Nothing goes below 0, and a fraction counts as a whole one: 0.2 becomes 1.
  return static_cast<int64_t>(std::ceil(std::max(amount, 0.0)));
}

// A wall that gains durability gains health with it.
void GrowWall(Player& player) {
  constexpr int Wall = 2;
  auto& energies = *player.state.mutable_energylist()->mutable_energylist();
  auto known = std::find_if(energies.begin(), energies.end(),
                            [](const auto& one) { return one.energytype() == Wall; });
  pb::EnergyMsg& durability = known == energies.end() ? *energies.Add() : *known;
  int whole = Buffs::WallHealth(player);
  // Count comes here after any change of buffs, so a wall that stays the same must not be pushed
  // again.
  if (durability.energymax() == whole) return;
  pb::UserWallMsg& wall = *player.state.mutable_userwall();
  // Uses the old maximum, so it has to come before set_energymax. With 800 of 1000 and a new
  // maximum of 1200, health becomes 1000; if the maximum falls to 100 instead, the sum is -100 and
  // health stops at 0.
  wall.set_health(std::clamp(wall.health() + whole - durability.energymax(), 0, whole));
  durability.set_energytype(Wall);
  durability.set_actionenergy(whole);
  durability.set_energymax(whole);
  player.Push(ProtoDef::PUSH_ENERGY_MSG, durability);
  player.Push(ProtoDef::PUSH_USERWALL_MSG, wall);
}

// Made at its first use, because sources in other files may register before this file's own
// statics exist. Several sources may share one origin.
std::multimap<int, Buffs::Source::Give>& Sources() {
  static auto* sources = new std::multimap<int, Buffs::Source::Give>;
  return *sources;
}

// Those that one of these origins gives; of all when none is named.
pb::BuffList From(Player& player, const pb::MultiInt32Req& origins) {
  // Two sources may give the same buff, and one source may list it twice; the values are summed
  // under its id.
  std::map<int, int64_t> sums;
  for (const auto& [origin, give] : Sources()) {
    if (origins.params_size() > 0 && std::ranges::count(origins.params(), origin) == 0) continue;
    for (auto [id, value] : give(player)) sums[id] += value;
  }
  pb::BuffList list;
  for (auto [id, value] : sums) {
    pb::BuffMsg& buff = *list.add_bufflist();
    buff.set_buffid(id);
    buff.set_val(value);
  }
  return list;
}

// One that is over is told as 0 from then on, as the client keeps what it isn't told of.
void Count(Player& player) {
  pb::BuffList counted = From(player, {});
  for (const pb::BuffMsg& before : player.state.bufflist().bufflist()) {
    if (std::ranges::count(counted.bufflist(), before.buffid(), &pb::BuffMsg::buffid) > 0) continue;
    // Only the id is set, so the value stays at its default of 0. The entry is in the stored list
    // from now on and is carried over each time.
    counted.add_bufflist()->set_buffid(before.buffid());
  }
  // The lists are compared as bytes, where order matters, so the entries just appended are put in
  // their place by id.
  std::ranges::sort(*counted.mutable_bufflist(), {}, &pb::BuffMsg::buffid);
  if (counted.SerializeAsString() == player.state.bufflist().SerializeAsString()) return;
  *player.state.mutable_bufflist() = counted;
  player.Push(ProtoDef::PUSH_BUFF_LIST_MSG, counted);
  // Comes after the list is stored, since WallHealth reads it from the player.
  GrowWall(player);
}

template<class Rule>
void Add(Amounts& buffs, const Rule* rule) {
  // An id without a rule adds nothing. Duplicates may stay, as From sums them.
  if (rule) buffs.insert(buffs.end(), rule->buffs.begin(), rule->buffs.end());
}

Amounts OfBuildings(const Player& player) {
  Amounts buffs;
  for (const auto& building : player.state.buildinglist().buildinglist()) {
    Add(buffs, CityRules::Get().buildings.Find(building.itemid()));
  }
  return buffs;
}

Amounts OfResearch(const Player& player) {
  Amounts buffs;
  for (const auto& record : player.state.sciencelist().sciencelist()) {
    Add(buffs, ResearchRules::Get().research.Find(record.scienceid()));
  }
  return buffs;
}

constexpr int Building = 1, Science = 4;
const Buffs::Source buildings{Building, OfBuildings}, research{Science, OfResearch};
const Due count(Count);
const Requests requests{{ProtoDef::GET_BUFF_LIST_BY_TYPE, From}};

}  // namespace

Buffs::Source::Source(int origin, Give give) {
  Sources().emplace(origin, std::move(give));
}

int64_t Buffs::Shorter(const Player& player, int64_t seconds, int effect, int narrowed) {
  // A time that is already zero or negative is returned as it is, not rounded.
  if (seconds < 1) return seconds;
  Sum sum = Of(player, effect, narrowed);
  // The rate divides, so no rate by itself brings a time to 0. From 1000 seconds, a number of 100
  // and a rate of 0.25 leave 900 / 1.25 = 720.
  return RoundedUp((static_cast<double>(seconds) - sum.number) / (1 + sum.rate));
}

Amounts Buffs::Cheaper(const Player& player, Amounts cost, int effect) {
  for (auto& [id, amount] : cost) {
    // The id of each resource is the narrower kind, so one cost may fall while another stays. Here
    // the rate is subtracted: 1000 with a rate of 0.25 and a number of 50 becomes 700. An entry
    // that falls to 0 stays in the list.
    Sum sum = Of(player, effect, id);
    amount = RoundedUp((1 - sum.rate) * static_cast<double>(amount) - sum.number);
  }
  return cost;
}

int64_t Buffs::More(const Player& player, int64_t amount, int effect, int narrowed) {
  Sum sum = Of(player, effect, narrowed);
  // The number is added after the rate and isn't raised by it: 1000 with 0.25 and 50 gives 1300.
  return RoundedUp((1 + sum.rate) * static_cast<double>(amount) + sum.number);
}

int Buffs::WallHealth(const Player& player) {
  // Starts from 0, so only plain numbers count here and a rate changes nothing.
  return static_cast<int>(More(player, 0, WallDurability));
}

int64_t Buffs::HospitalBeds(const Player& player) {
  Sum sum = Of(player, HospitalCapacity, 0);
  // Unlike in More, the rate raises the number itself, and fractions are dropped: 500 beds with
  // 0.25 make 625.
  return static_cast<int64_t>(sum.number * (1 + sum.rate));
}

// ---- the tester's commands

namespace {

std::string ListBuffs(Player& player, std::istringstream&) {
  auto list = nlohmann::ordered_json::array();
  for (const pb::BuffMsg& buff : player.state.bufflist().bufflist()) {
    // The stored list holds sums without their origins, so the whole value is shown under a single
    // one. Buffs that are over appear with 0.
    list.push_back({{"buffId", buff.buffid()},
                    {"name", "buff " + std::to_string(buff.buffid())},
                    {"value", buff.val()},
                    {"original", {{{"original", "player"}, {"value", buff.val()}}}}});
  }
  return list.dump();
}

const Command buffsCommand{"buff", "buff: all that work", ListBuffs};

}  // namespace
