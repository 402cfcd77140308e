// A kingdom from above, as the mini map shows it: one picture for all, since all have the same land. The
// richer the land, the warmer its colour.
#pragma once

#include <memory>

#include "engine/drawing/Canvas.h"

struct KingdomPicture {
  static constexpr int kBelts = 6;        // of land, from the rim to the black land around the throne
  static std::shared_ptr<Texture> Get();  // its lower left corner is tile (0, 0)
  static Color BeltColor(int belt);       // from 1, the poorest
};
