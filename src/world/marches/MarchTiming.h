// How the time of a march's leg is spread over its way: black land takes five times as long as other land.
#pragma once

#include <vector>

#include "engine/values/Math.h"

struct MarchTiming {
  // When the army enters and leaves black land, in server seconds; both 0 without any on the way.
  int blackLandStartTime = 0, blackLandEndTime = 0;
  // What the whole way would take on normal land.
  int duration = 0;

  bool HasBlackLand() const { return blackLandEndTime > 0; }

  // `crossings` are where the march's route meets the edge of the black land. Those behind `from` are over.
  static MarchTiming Of(int startTime, int endTime, Vector3 from, Vector3 to,
                        const std::vector<Vector3>& crossings);
  // How much of the way is done, 0 to 1.
  float PartAt(int startTime, int now) const;
};
