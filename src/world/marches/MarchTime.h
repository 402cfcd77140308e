// How long a march takes. The client foretells it, and the game server goes by it.
#pragma once

#include <algorithm>
#include <cmath>

#include "world/WorldMapDef.h"

struct MarchTime {
  // In seconds, 1 at least. The route's lengths are in tiles; black land is crossed at so many percent of the
  // speed. Each part is rounded up by itself.
  static int Seconds(double normalOne, double normalTwo, double blackLand, double speed,
                     int blackLandPercent) {
    auto part = [](double tiles, double pace) {
      return tiles > 0 && pace > 0 ? std::ceil(std::pow(tiles * WorldMapDef::DistancePara, 0.75) * 100 / pace)
                                   : 0;
    };
    const double time =
        part(normalOne, speed) + part(normalTwo, speed) + part(blackLand, blackLandPercent * speed / 100);
    return static_cast<int>(std::clamp(time, 1.0, 1e9));
  }
};
