// How the pictures of a small figure lie on its sheet: a row after the other, direction by direction, each
// with the same steps.
//
// The figure is seen from above, as on the world map. Direction 0 looks away from the viewer, 2 to the right
// and 4 towards the viewer; the other ones are the same pictures mirrored.
#pragma once

#include "engine/values/Math.h"

struct FigureSheet {
  static constexpr int kDirections = 5;
  static constexpr int kStand = 0, kWalk = 1, kWalkSteps = 6, kAttack = kWalk + kWalkSteps, kAttackSteps = 5;
  static constexpr int kSteps = kAttack + kAttackSteps;
  static constexpr int kColumns = 6, kRows = kDirections * kSteps / kColumns;

  static constexpr float kPixelsPerUnit = 48;
  // Where the feet stand, as a part of the picture's height; across it they stand in the middle.
  static constexpr float kFoot = 0.3f;

  struct Place {
    int column, row;
  };
  static constexpr Place At(int direction, int step) {
    const int number = direction * kSteps + step;
    return {number % kColumns, number / kColumns};
  }
};
