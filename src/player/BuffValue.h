// What the player's buffs of one effect add up to, as numbers and as rates.
//
//   UserBuff::instance().GetBuffValue(BuffDef::Buff_RESOURCE_PRODUCTION).GetRate({RewardIds::FOOD})
//
// A path names what the effect is asked for, such as one resource. The answer adds the buffs for everything
// to those along the path, as far as there are any.
#pragma once

#include "data/RewardIds.h"

#include <cstdint>
#include <initializer_list>
#include <memory>
#include <span>
#include <unordered_map>

struct ConfEffectBuff;

class BuffValue {
 public:
  using Path = std::initializer_list<int>;

  int64_t GetValue(Path types = {}) const { return values.Sum(types); }
  float GetRate(Path types = {}) const { return static_cast<float>(rates.Sum(types)) / 10000; }

  // A buff's new total takes the place of its old one.
  void LoadData(int buffId, int64_t value);

 private:
  struct Node {
    int64_t Sum(std::span<const int> path) const;
    Node& At(int type);

    std::unordered_map<int, int64_t> totals;  // of the buffs whose path ends here, by buff
    int64_t sum = 0;
    std::unordered_map<int, std::unique_ptr<Node>> below;
  };
  Node values;
  Node rates;  // in ten-thousandths
};
