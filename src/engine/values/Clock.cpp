/*
 * Answers from the system clocks, or from the stored atomics while isFrozen is set. Freeze stores
 * its values before it raises the flag, so a thread that sees the flag finds them filled in.
 * Unfreeze only clears the flag.
 */
#include "engine/values/Clock.h"

#include <atomic>
#include <ctime>

using std::chrono::microseconds;

namespace {
std::atomic<bool> isFrozen;
std::atomic<microseconds> wall, real, zone;
}  // namespace

DateTime Clock::UtcNow() {
  if (isFrozen) return DateTime(wall.load());
  auto now = std::chrono::system_clock::now().time_since_epoch();
  return DateTime(std::chrono::floor<microseconds>(now));
}

DateTime Clock::ToLocal(DateTime utc) {
  if (isFrozen) return utc + zone.load();
  // Floor, not truncation, so that a moment before 1970 also falls to the earlier second.
  std::time_t seconds = std::chrono::floor<std::chrono::seconds>(utc).time_since_epoch().count();
  std::tm local{};
  localtime_r(&seconds, &local);
  return utc + std::chrono::seconds(local.tm_gmtoff);
}

microseconds Clock::RealNow() {
  if (isFrozen) return real;
#ifdef CLOCK_BOOTTIME
  constexpr clockid_t kClock = CLOCK_BOOTTIME;
#else
  constexpr clockid_t kClock = CLOCK_MONOTONIC;  // elsewhere this one counts sleep
#endif
  timespec now{};
  clock_gettime(kClock, &now);
  return std::chrono::seconds(now.tv_sec) + microseconds(now.tv_nsec / 1000);
}

void Clock::Freeze(int64_t unixSeconds, std::chrono::seconds zoneOffset) {
  // When the clocks are frozen already, this reads back the stored value, so real time doesn't
  // jump.
  real = RealNow();
  zone = zoneOffset;
  SetWallClock(unixSeconds);
  isFrozen = true;
}

void Clock::Advance(microseconds time) {
  wall = wall.load() + time;
  real = real.load() + time;
}

void Clock::SetWallClock(int64_t unixSeconds) {
  wall = std::chrono::seconds(unixSeconds);
}

void Clock::Unfreeze() {
  isFrozen = false;
}
