#include "standin/Rules.h"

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

}  // namespace

const Rules& Rules::Get() {
  static const Rules rules;
  return rules;
}

Rules::Rules() {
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

double Rules::GoldFor(int id, int) const {
  if (const ItemRule* item = Item(id)) return static_cast<double>(item->price);
  return 0.01;
}
