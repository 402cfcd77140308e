// The clocks of the device. The wall clock jumps when the player or the network sets it; real time never
// does, and counts while the device sleeps: ages and time-outs are measured with it.
//
// Tests take the clocks over: after Freeze they stand still and move by Advance alone. Callable from any
// thread.
#pragma once

#include <chrono>
#include <cstdint>

// A date with a time of day, read in UTC or in the device's zone as the function that gives it says.
using DateTime = std::chrono::local_time<std::chrono::microseconds>;

class Clock {
 public:
  static DateTime UtcNow();
  static DateTime LocalNow() { return ToLocal(UtcNow()); }
  static DateTime ToLocal(DateTime utc);
  // Real time since some moment before the start.
  static std::chrono::microseconds RealNow();

  static void Freeze(int64_t unixSeconds, std::chrono::seconds zone = {});
  static void Advance(std::chrono::microseconds time);
  // The player sets the device's clock; real time goes on as it was.
  static void SetWallClock(int64_t unixSeconds);
  static void Unfreeze();
};
