/*
 * Applies a buff's rate and fixed amount to a number. For amounts the rate scales the total before
 * the fixed part is added or taken off; for times the fixed part comes off first and the rest is
 * divided by the speed.
 */
#include "player/BuffEffects.h"

#include <cmath>
#include <limits>

#include "player/BuffValue.h"

namespace {

// The server's numbers come from single precision, so these do too.
int64_t RoundedUp(float amount) {
  // A reduction larger than the total ends at 0.
  return static_cast<int64_t>(std::ceil(std::max(amount, 0.0f)));
}

}  // namespace

int64_t BuffEffects::CalcBuffEffect(int64_t total, const BuffValue& value, Path types, float effectRate) {
  // A total of 100 with a rate of 0.25 and a value of 5 gives 130.
  return RoundedUp((1 + value.GetRate(types) + effectRate) * static_cast<float>(total) +
                   static_cast<float>(value.GetValue(types)));
}

int64_t BuffEffects::CalcBuffEffect_Sum(int64_t total, const BuffValue& value, Path types) {
  return RoundedUp((1 - value.GetRate(types)) * static_cast<float>(total) -
                   static_cast<float>(value.GetValue(types)));
}

int BuffEffects::CalcBuffEffectTime(int64_t timeSec, const BuffValue& value, Path types) {
  constexpr double kLongest = std::numeric_limits<int>::max();
  double time = static_cast<double>(timeSec);
  double speed = 1 + static_cast<double>(value.GetRate(types));
  // With 100 seconds, a value of 10 and a rate of 0.5 this is 90 / 1.5 = 60. Times under a second
  // and speeds of zero or less skip the division.
  if (timeSec >= 1 && speed > 0)
    time = std::ceil((time - static_cast<double>(value.GetValue(types))) / speed);
  return static_cast<int>(std::clamp(time, 0.0, kLongest));
}
