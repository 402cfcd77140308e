// Chests along a bar, which points open one after another. They stand at equal distances, however far their
// points are apart.
#pragma once

#include <cstdint>
#include <vector>

// Which part of the bar is filled, from 0 to 1.
inline float PartReached(int64_t points, const std::vector<int64_t>& chests) {
  int64_t last = 0;
  float reached = 0;
  for (int64_t chest : chests) {
    if (points < chest) {
      reached += static_cast<float>(points - last) / static_cast<float>(chest - last);
      break;
    }
    last = chest;
    ++reached;
  }
  return chests.empty() ? 0 : reached / static_cast<float>(chests.size());
}
