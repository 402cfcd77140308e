// What buffs make of a number. A path narrows them down, such as to one resource; see BuffValue. Results are
// rounded up and never negative.
//
//   const BuffValue& buff = UserBuff::instance().GetBuffValue(BuffDef::Buff_RESOURCE_CAPACITY);
//   BuffEffects::CalcBuffEffect(capacity, buff, {RewardIds::FOOD})
#pragma once

#include "data/RewardIds.h"
#include "player/BuffEffects.h"

#include <cstdint>
#include <initializer_list>

class BuffValue;

class BuffEffects {
 public:
  using Path = std::initializer_list<int>;

  // More of something: production, capacity. The rate is a fraction added to that of the buffs.
  static int64_t CalcBuffEffect(int64_t total, const BuffValue& value, Path types, float effectRate = 0);
  // Less of something: costs.
  static int64_t CalcBuffEffect_Sum(int64_t total, const BuffValue& value, Path types);
  // Less time, in seconds.
  static int CalcBuffEffectTime(int64_t timeSec, const BuffValue& value, Path types);
};
