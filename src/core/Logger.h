// Diagnostic lines of the game. Information passes only while `displayLog` is on; warnings and errors always.
// Lines of one area start with a tag such as "#NET#".
#pragma once

#include "engine/values/Log.h"

class Logger {
 public:
  inline static bool displayLog = true;

  template<class... Args>
  static void Log(const Args&... args) {
    if (displayLog) ::Log::Info(args...);
  }
  template<class... Args>
  static void LogWarning(const Args&... args) {
    ::Log::Warning(args...);
  }
  template<class... Args>
  static void LogError(const Args&... args) {
    ::Log::Error(args...);
  }
};
