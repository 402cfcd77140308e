/*
 * Splits a leg into the stretches before, on and after black land and finds when the army is on
 * the middle one. PartAt then turns a time into a share of the way with the numbers that Of has
 * found, and needs the same startTime that Of was given.
 */
#include "world/marches/MarchTiming.h"

#include <algorithm>
#include <cmath>

namespace {
// Of stretches black land by this and PartAt shrinks it back, so both must use the same value for
// the army to arrive on time.
constexpr int kBlackLandCost = 5;
}

MarchTiming MarchTiming::Of(int startTime, int endTime, Vector3 from, Vector3 to,
                            const std::vector<Vector3>& crossings) {
  constexpr float kCost = kBlackLandCost;
  MarchTiming timing{0, 0, endTime - startTime};
  const Vector3 way = (to - from).Normalized();
  const float whole = (to - from).Length();
  std::vector<float> ahead;
  for (Vector3 point : crossings) {
    if (const float at = (point - from).Dot(way); at > 0 && at < whole) ahead.push_back(at);
  }
  if (ahead.empty()) return timing;

  std::ranges::sort(ahead);
  // With one of two points behind it the army is on black land already. A route that has a single one only
  // touches it there.
  const bool isOnIt = ahead.size() == 1 && crossings.size() > 1;
  const float before = isOnIt ? 0 : ahead.front(),
              black = isOnIt              ? ahead.front()
                      : ahead.size() == 1 ? 1
                                          : ahead.back() - ahead.front(),
              after = std::max(whole - ahead.back(), 0.0f);
  const float paced = after + (before + kCost * black);
  if (paced <= 0) return timing;

  // Say 80 seconds for 20 tiles, black from 5 to 10: paced is 10 + 5 + 25 = 40, so 2 seconds a
  // tile, black land from second 10 to 60, and a duration of 40.
  const float secondsPerTile = static_cast<float>(endTime - startTime) / paced;
  timing.blackLandStartTime = startTime + static_cast<int>(std::nearbyint(before * secondsPerTile));
  timing.blackLandEndTime =
      timing.blackLandStartTime + static_cast<int>(std::floor(kCost * black * secondsPerTile));
  timing.duration = static_cast<int>(std::nearbyint((after + (black + before)) * secondsPerTile));
  return timing;
}

float MarchTiming::PartAt(int startTime, int now) const {
  if (duration <= 0) return 1;
  // In the example of Of, 25 of the first 35 seconds were on black land and count as 5: (10 + 5) /
  // 40 = 0.375.
  const int onBlackLand = std::clamp(now, blackLandStartTime, blackLandEndTime) - blackLandStartTime;
  const float passed = static_cast<float>(now - startTime) - static_cast<float>(onBlackLand) +
                       static_cast<float>(onBlackLand) / kBlackLandCost;
  return Clamp01(passed / static_cast<float>(duration));
}
