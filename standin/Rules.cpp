#include "standin/Rules.h"

#include <filesystem>
#include <fstream>

#include "data/tables/BuildingTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/PlayerTables.h"
#include "data/tables/ShopTables.h"
#include "data/tables/SystemTables.h"
#include "data/tables/TableList.h"
#include "standin/Folders.h"

namespace {

constexpr int Food = 1000001;
constexpr int Ore = 1000004;

template<class Rows>
const typename Rows::mapped_type* Row(const Rows& rows, int id) {
  auto found = rows.find(id);
  return found == rows.end() ? nullptr : &found->second;
}

// The client's own copies are emptied by each login, and belong to its thread.
template<class Table>
Table Read(const char* name) {
  std::ifstream file(std::filesystem::path(Folders::Tables()) / name, std::ios::binary);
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
    rule.exp = row.Exp;
    rule.recovery = row.Recovery;
    Add(rule.cost, row.CostResource);
    Add(rule.cost, row.CostItem);
    Add(rule.buffs, row.EffectBuff);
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
  for (const auto& row : Read<ConfResearch>("ConfResearch").dict) {
    ResearchRule& rule = research[row.Id];
    rule.id = row.Id;
    rule.line = row.Type;
    rule.level = row.Level;
    rule.seconds = row.Time;
    rule.power = row.FightValue;
    Add(rule.cost, row.CostResource);
    Add(rule.buffs, row.EffectBuff);
  }
  for (const auto& row : Read<ConfEffectBuff>("ConfEffectBuff").dict) {
    buffs[row.Id] = {row.Type, row.Para1, row.ValueType != 1};
  }
  for (const auto& row : Read<ConfSwitch>("ConfSwitch").dict) switches[row.Id] = row.Switch != 0;
  for (const auto& row : Read<ConfItem>("ConfItem").dict) {
    ItemRule& rule = items[row.Id];
    rule.id = row.Id;
    rule.price = row.Price;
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
    lord[row.Id] = {row.Exp,
                    row.UpgradeReward,
                    row.FightValue,
                    {row.FoodToTime, row.WoodToTime, row.StoneToTime, row.IronToTime}};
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
const ResearchRule* Rules::Research(int id) const {
  return Row(research, id);
}

const BuildingRule* Rules::Building(int type, int level) const {
  for (const auto& [id, rule] : buildings) {
    if (rule.type == type && rule.level == level) return &rule;
  }
  return nullptr;
}

double Rules::GoldFor(int id, int lordLevel) const {
  if (const ItemRule* item = Item(id)) return std::max(item->price, 0);
  auto level = lord.find(lordLevel);
  if (level == lord.end() || id < Food || id > Ore) return 0;
  int amount = level->second.perGold[static_cast<size_t>(id - Food)];
  return amount > 0 ? 1.0 / amount : 0;
}
