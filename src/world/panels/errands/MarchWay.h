// How far a march has to go, in tiles, as the server measures it: before, on and behind the black land.
//
//   MarchWay::Measure(tile, {this, [this](const MarchWay& way) { ... }});
#pragma once

#include <string_view>

#include "net/Granted.h"
#include "world/GridClickInfo.h"

struct MarchWay {
  double one = 0, blackLand = 0, two = 0;

  // Each owner hears the answer to his own question, while he lives.
  static void Measure(const GridClickInfo& target, Granted<MarchWay> tell);
  // For who goes without soldiers, at a speed that the parameters name.
  int Seconds(std::string_view speedParameter) const;
};
