/*
 * Draws whole numbers, fractions and points from one 64-bit generator, each draw advancing its
 * state.
 */
#include "engine/values/Random.h"

Random& Random::Shared() {
  static Random shared{std::random_device()()};
  return shared;
}

int32_t Random::Int(int32_t lower, int32_t upper) {
  if (upper <= lower) return lower;
  // Widened first, since the full int32_t span overflows 32 bits.
  uint64_t range = static_cast<uint64_t>(int64_t(upper) - lower);
  // The standard distributions differ between libraries. The bias of the remainder is below 2^-32.
  return static_cast<int32_t>(lower + static_cast<int64_t>(generator() % range));
}

float Random::Float(float from, float to) {
  constexpr uint32_t kSteps = (1u << 24) - 1;
  // The top 24 bits fit a float exactly.
  float part = static_cast<float>(generator() >> 40) / static_cast<float>(kSteps);
  return part == 1 ? to : from + (to - from) * part;
}

Vector2 Random::InDisc(float radius) {
  float angle = Float(0, 2 * kPi);
  // Area grows with the square of distance; without the root, points would crowd the centre.
  float distance = radius * std::sqrt(Float());
  return {distance * std::cos(angle), distance * std::sin(angle)};
}
