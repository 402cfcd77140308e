// The engine's log. Callable from any thread. The parts of a line are joined only when it is written.
//
//   Log::Warning("picture ", name, " is missing");
#pragma once

#include <exception>
#include <functional>
#include <string>
#include <string_view>

#include "engine/values/Concat.h"

class Log {
 public:
  enum class Level { Info, Warning, Error };

  // What a subscriber gets: the text, where the line was written from (may be empty), and its level.
  using Listener = std::function<void(const std::string& text, const std::string& stack, Level level)>;

  template<class... Args>
  static void Info(const Args&... args) {
    if (Enabled(Level::Info)) Write(Level::Info, Concat(args...));
  }
  template<class... Args>
  static void Warning(const Args&... args) {
    Write(Level::Warning, Concat(args...));
  }
  template<class... Args>
  static void Error(const Args&... args) {
    Write(Level::Error, Concat(args...));
  }

  static void Write(Level level, std::string_view text);

  // Runs a function. An exception ends that function only, and is logged as "<what> failed"; false then.
  template<class F>
  static bool Guard(std::string_view what, const F& run) {
    try {
      run();
      return true;
    } catch (const std::exception& error) {
      Error(what, " failed: ", error.what());
    } catch (...) {
      Error(what, " failed");
    }
    return false;
  }

  // Lines below this level are neither joined nor written.
  static void SetLevel(Level lowest);
  static bool Enabled(Level level);

  // Returns a number for Unsubscribe. Listeners run on the thread that wrote the line, one at a time.
  static int Subscribe(Listener listener);
  static void Unsubscribe(int subscription);
};
