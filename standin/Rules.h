// The numbers of the data tables that the game server goes by.
#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <string>
#include <vector>

// Ids of resources or items with their amounts.
using Amounts = std::vector<std::pair<int, int64_t>>;

struct BuildingRule {
  int id = 0;
  int type = 0;
  int level = 0;
  int seconds = 0;
  int64_t power = 0;
  int64_t exp = 0;   // for the lord
  int recovery = 0;  // 0: an ordinary building
  Amounts cost;
  Amounts buffs;
  // Resource buildings alone:
  int product = 0;
  int64_t perHour = 0;
  int64_t capacity = 0;
};

struct TroopRule {
  int id = 0;
  int type = 0;         // 1 to 4
  int unlockLevel = 0;  // of the camp
  int seconds = 0;
  double power = 0;
  Amounts cost;
};

struct BuffRule {
  int effect = 0;
  int narrowed = 0;  // to a kind of troop or a resource; 0: for all
  bool isRate = false;
};

struct ResearchRule {
  int id = 0;
  int line = 0;
  int level = 0;
  int seconds = 0;
  int64_t power = 0;
  Amounts cost;
  Amounts buffs;
};

struct ItemRule {
  int id = 0;
  int price = 0;  // in gold; below 1 it isn't sold
  int effect = 0;
  std::vector<int64_t> values;  // what the effect is given
};

// What one purchase in a shop gives and costs.
struct ShopRule {
  Amounts goods;
  Amounts price;
};

struct LordRule {
  int64_t exp = 0;  // to the next level
  int reward = 0;   // for reaching the level
  int64_t power = 0;
  // How much food, wood, stone and ore a gold coin buys.
  std::array<int, 4> perGold{};
};

struct StartBuilding {
  int rule = 0;
  int x = 0;
  int y = 0;
};

class Rules {
 public:
  static const Rules& Get();

  // None for an id that the tables lack.
  const BuildingRule* Building(int id) const;
  const BuildingRule* Building(int type, int level) const;
  const TroopRule* Troop(int id) const;
  const ItemRule* Item(int id) const;
  const ResearchRule* Research(int id) const;
  // What one of a resource or item costs a lord of this level in gold; 0 when it can't be bought.
  double GoldFor(int id, int lordLevel) const;

  std::map<int, BuildingRule> buildings;
  std::map<int, TroopRule> troops;
  std::map<int, ItemRule> items;
  std::map<int, ResearchRule> research;
  std::map<int, BuffRule> buffs;
  std::map<int, bool> switches;
  std::map<int, Amounts> rewards;
  std::map<int, ShopRule> shop, vipShop, trainingShop;
  std::map<int, LordRule> lord;  // by level
  std::vector<StartBuilding> start;
  int freeSeconds = 300;  // a builder finishes this much for nothing
  double refund = 0.5;    // of what a cleared object cost

 private:
  Rules();
};
