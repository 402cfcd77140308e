// Chance. A generator gives the same numbers for the same seed on every device.
//
// The shared one is seeded anew at each start; tests and replays set its seed.
#pragma once

#include <cstdint>
#include <random>

#include "engine/values/Math.h"

class Random {
 public:
  explicit Random(uint64_t seed) : generator(seed) {}
  static Random& Shared();

  void Seed(uint64_t seed) { generator.seed(seed); }
  // From the lower bound up to, but not with, the upper one. An empty range gives the lower bound.
  int32_t Int(int32_t lower, int32_t upper);
  // Both bounds included.
  float Float(float from = 0, float to = 1);
  // Evenly spread over a disc around (0, 0).
  Vector2 InDisc(float radius = 1);

 private:
  std::mt19937_64 generator;
};
