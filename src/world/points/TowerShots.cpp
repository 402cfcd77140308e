#include "world/points/TowerShots.h"

#include <vector>

#include "core/time/TimeUtils.h"
#include "data/Parameters.h"
#include "engine/text/Text.h"

namespace {

// The longest pause, its half, its third and so on down to the shortest; one second at least.
std::vector<int> Pauses() {
  const int longest = std::max(Parameters::Int("KingBattleTowerTimeMax", 0), 1),
            shortest = std::max(Parameters::Int("KingBattleTowerTimeMin", 0), 1);
  std::vector<int> pauses;
  for (int i = 1; i <= std::max(longest / shortest, 1); ++i) pauses.push_back(std::max(longest / i, 1));
  return pauses;
}

// The next shot at or after a moment, counted from the start, and the pause before it.
struct Shot {
  int64_t at;
  int pause;
};
Shot NextShot(int64_t passed) {
  const std::vector<int> pauses = Pauses();
  int64_t at = 0;
  for (int pause : pauses) {
    at += pause;
    if (at >= passed) return {at, pause};
  }
  const int last = pauses.back();
  return {at + (passed - at + last - 1) / last * last, last};
}

}  // namespace

int TowerShots::TimeInterval(int occupyTime) {
  const int64_t passed = int64_t{TimeUtils::GetCurrentTimeSec()} - occupyTime;
  if (passed == 0) return 0;
  if (passed < 0) return static_cast<int>(-passed % Pauses().front());
  return static_cast<int>(NextShot(passed).at - passed);
}

// At the moment of a shot the next pause has begun.
int TowerShots::getTimeInterValCdTime(int occupyTime) {
  return NextShot(std::max<int64_t>(int64_t{TimeUtils::GetCurrentTimeSec()} - occupyTime, 0) + 1).pause;
}
