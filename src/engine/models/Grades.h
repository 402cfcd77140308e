// What the grade of a building, 1 to 5, changes in the same way for all of them.
#pragma once

#include <algorithm>

#include "engine/values/Math.h"

inline float Of(int grade) {
  return static_cast<float>(grade);
}

// The better a building, the dearer its roof.
inline Color RoofOf(int grade) {
  constexpr Color kRoofs[] = {Color::Rgb(0xB5623C), Color::Rgb(0xD9623F), Color::Rgb(0x5F7FA8),
                              Color::Rgb(0x4FA08A), Color::Rgb(0xEBA92F)};
  return kRoofs[std::clamp(grade, 1, 5) - 1];
}
