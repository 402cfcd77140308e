#include "standin/Rules.h"

#include <filesystem>
#include <fstream>

#include "data/tables/BuildingTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SystemTables.h"
#include "data/tables/TableList.h"

namespace {

constexpr int Food = 1000001;
constexpr int Wood = 1000002;
constexpr int Stone = 1000003;
constexpr int Ore = 1000004;

template<class Rows>
const typename Rows::mapped_type* Row(const Rows& rows, int id) {
  auto found = rows.find(id);
  return found == rows.end() ? nullptr : &found->second;
}

// The client's own copies are emptied by each login, and belong to its thread.
template<class Table>
Table Read(const char* name) {
  std::ifstream file(std::filesystem::path(CONTENT_FOLDER) / "tables" / name, std::ios::binary);
  std::string bytes(std::istreambuf_iterator<char>(file), {});
  if (bytes.empty()) return {};
  return {TableRows<typename Table::Item>(
      std::make_shared<PackedTable>(*TableList::Find(name), std::move(bytes)))};
}

void Add(Amounts& amounts, const sintint& map) {
  for (auto [id, amount] : map) amounts.emplace_back(id, amount);
}

template<class Table>
std::map<int, ShopRule> ReadShop(const char* name) {
  std::map<int, ShopRule> shop;
  for (const auto& row : Read<Table>(name).dict) {
    shop[row.Id].goods = {{row.ItemId, row.Num}};
    Add(shop[row.Id].price, row.Price);
  }
  return shop;
}

}  // namespace

const Rules& Rules::Get() {
  static const Rules rules;
  return rules;
}

Rules::Rules() {
  for (const auto& row : Read<ConfBuilding>("ConfBuilding").dict) {
    BuildingRule& rule = buildings[row.Id];
    rule.id = row.Id;
    rule.type = row.BuildingType;
    rule.level = row.Level;
    rule.seconds = row.Time;
    rule.power = row.FightValue;
    rule.recovery = row.Recovery;
    Add(rule.cost, row.CostResource);
    Add(rule.cost, row.CostItem);
    if (std::vector<int> output = NumberList(row.Output); output.size() == 3) {
      rule.product = output[0];
      rule.perHour = output[1];
      rule.capacity = output[2];
    }
  }
  for (const auto& row : Read<ConfArmy>("ConfArmy").dict) {
    TroopRule& rule = troops[row.Id];
    rule.id = row.Id;
    rule.type = row.ArmyType;
    rule.unlockLevel = row.UnLockLimit;
    rule.seconds = row.TrainTime;
    rule.power = row.FightValue;
    Add(rule.cost, row.TrainCost);
  }
  for (const auto& row : Read<ConfItem>("ConfItem").dict) {
    ItemRule& rule = items[row.Id];
    rule.id = row.Id;
    rule.price = row.Price;
    rule.seconds = row.Time;
    std::vector<int> effect = NumberList(row.EffectBuff);
    if (effect.empty()) continue;
    rule.effect = effect[0];
    rule.values.assign(effect.begin() + 1, effect.end());
  }
  for (const auto& row : Read<ConfReward>("ConfReward").dict) {
    for (const std::vector<int>& entry : NumberLists(row.Reward)) {
      if (entry.size() == 2) rewards[row.Id].emplace_back(entry[0], entry[1]);
    }
  }
  shop = ReadShop<ConfShop>("ConfShop");
  vipShop = ReadShop<ConfShopVip>("ConfShopVip");
  trainingShop = ReadShop<ConfShopDailyTrain>("ConfShopDailyTrain");
  for (const auto& row : Read<ConfPlayerLevel>("ConfPlayerLevel").dict) {
    perGold[row.Id] = {row.FoodToTime, row.WoodToTime, row.StoneToTime, row.IronToTime};
  }
  const auto parameters = Read<ConfParameter>("ConfParameter").dict;
  auto parameter = [&](std::string_view name) {
    const auto* row = parameters.TryGetValue(name);
    return row ? row->Value : std::string_view();
  };
  for (const std::vector<int>& entry : NumberLists(parameter("InitialBuilding"))) {
    if (entry.size() == 3) start.push_back({entry[0], entry[1], entry[2]});
  }
  for (int seconds : NumberList(parameter("BuildingFreeTime"))) freeSeconds = seconds;
  for (int rate : NumberList(parameter("BuildingRecovery"))) refund = rate / 10000.0;
  if (buildings.empty()) UseStartNumbers();
}

void Rules::UseStartNumbers() {
  for (int level = 1; level <= 60; ++level) perGold[level] = {100, 100, 100, 100};
  freeSeconds = 300;
  refund = 0.5;
  const std::map<int, int> products{{15, Food}, {16, Wood}, {17, Stone}, {18, Ore}};
  for (int type : {1, 2, 3, 4, 5, 6, 7, 9, 10, 15, 16, 17, 18, 19}) {
    for (int level = 1; level <= 30; ++level) {
      BuildingRule& rule = buildings[1010000 + type * 100 + level];
      rule.id = 1010000 + type * 100 + level;
      rule.type = type;
      rule.level = level;
      rule.seconds = 30 * level * level;
      rule.power = 100 * level;
      rule.cost = {{Food, 500 * level * level}, {Wood, 500 * level * level}};
      if (auto product = products.find(type); product != products.end()) {
        rule.product = product->second;
        rule.perHour = 1000 * level;
        rule.capacity = 10000 * level;
      }
    }
  }
  for (int type = 1; type <= 4; ++type) {
    for (int tier = 1; tier <= 5; ++tier) {
      int id = 1020000 + type * 10 + tier;
      troops[id] = {.id = id,
                    .type = type,
                    .unlockLevel = tier * 5 - 4,
                    .seconds = 10 * tier,
                    .power = 2.0 * tier,
                    .cost = {{Food, 50 * tier}, {Wood, 50 * tier}}};
    }
  }
  items[1040001] = {1040001, 10, 1051014, {300}, 0};
  items[1040002] = {1040002, 20, 1051001, {10000}, 0};
  start = {{1010101, 30, 30}, {1010401, 20, 20}, {1011501, 20, 30}, {1011601, 20, 40}, {1011901, 40, 20}};
}

const BuildingRule* Rules::Building(int id) const {
  return Row(buildings, id);
}
const TroopRule* Rules::Troop(int id) const {
  return Row(troops, id);
}
const ItemRule* Rules::Item(int id) const {
  return Row(items, id);
}

const BuildingRule* Rules::Building(int type, int level) const {
  for (const auto& [id, rule] : buildings) {
    if (rule.type == type && rule.level == level) return &rule;
  }
  return nullptr;
}

double Rules::GoldFor(int id, int lordLevel) const {
  if (const ItemRule* item = Item(id)) return static_cast<double>(item->price);
  auto level = perGold.find(lordLevel);
  if (level == perGold.end() || id < Food || id > Ore) return 0;
  int amount = level->second[static_cast<size_t>(id - Food)];
  return amount > 0 ? 1.0 / amount : 0;
}
