// Measures the round trip to a server, one measurement at a time.
#pragma once

#include <functional>
#include <string>

#include "engine/motion/Routine.h"

class NetPing {
 public:
  // Calls back once with the milliseconds, or with -1 when there is no network or no answer. Ignored while
  // another measurement runs.
  static void CreatePing(const std::string& ip, std::function<void(int)> callback);
  // Seconds until the running or next measurement gives up. Each measurement puts it back to 20.
  static int Timeout() { return timeout; }
  static void SetTimeout(int seconds) {
    if (seconds > 0) timeout = seconds;
  }

 private:
  static Routine Measure(std::string ip, std::function<void(int)> callback);

  inline static int timeout = 2;
  inline static bool isMeasuring = false;
};
