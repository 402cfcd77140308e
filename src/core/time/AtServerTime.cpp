#include "core/time/AtServerTime.h"

#include "core/time/TimeUtils.h"

void AtServerTime::Set(int time, std::function<void()> then) {
  constexpr float kLook = 0.25f;  // seconds between two looks at the clock
  Cancel();
  timer = Timer::Repeater(kLook, [this, time, then = std::move(then)] {
    if (TimeUtils::GetCurrentTimeSec() < time) return;
    Cancel();
    then();
  });
}
