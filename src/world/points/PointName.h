// What players call a point of the world map: its lord, its kind of field, its beast.
#pragma once

#include <string>

#include "world/GridClickInfo.h"

struct PointName {
  static std::string Of(const GridClickInfo& tile);
  // With the level of a field or a beast: "Coyote Lv.3".
  static std::string WithLevel(const GridClickInfo& tile);
};
