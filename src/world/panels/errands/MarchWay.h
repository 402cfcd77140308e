// How far a march has to go, in tiles, as the server measures it: before, on and behind the black land.
//
//   MarchWay::Measure(tile, {this, [this](const MarchWay& way) { ... }});
#pragma once

#include <string_view>

#include "net/Granted.h"
#include "world/GridClickInfo.h"

struct MarchWay {
  double one = 0, blackLand = 0, two = 0;

  // Its owner hears the answer to his last question, while he lives, and a new one when the city has moved.
  static void Measure(const GridClickInfo& target, Granted<MarchWay> tell);
  // For who goes without soldiers, at a speed that the parameters name.
  int Seconds(std::string_view speedParameter) const;
};
