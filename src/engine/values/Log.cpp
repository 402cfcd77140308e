/*
 * Writes each line that passes the level to stderr, then hands its bare text to the subscribers.
 * The level is an atomic read without a lock; the subscribers sit behind one mutex, held while
 * they run.
 */
#include "engine/values/Log.h"

#include <atomic>
#include <cstdio>
#include <map>
#include <mutex>

namespace {

std::atomic<Log::Level> lowestLevel{Log::Level::Info};

struct Listeners {
  // Recursive, so that a listener may itself log, subscribe or unsubscribe.
  std::recursive_mutex mutex;
  std::map<int, Log::Listener> byNumber;
  int last = 0;
};

// Never destroyed, so that destructors of other static objects can still log.
Listeners& TheListeners() {
  static auto* listeners = new Listeners;
  return *listeners;
}

}  // namespace

void Log::Write(Level level, std::string_view text) {
  if (!Enabled(level)) return;
  // Indexed by Level, so the order must match the enum.
  static constexpr const char* kMarks[] = {"", "warning: ", "error: "};
  std::string line = Concat(kMarks[static_cast<int>(level)], text, '\n');
  std::fwrite(line.data(), 1, line.size(), stderr);

  Listeners& listeners = TheListeners();
  std::lock_guard lock(listeners.mutex);
  if (listeners.byNumber.empty()) return;
  // Walks a copy, since a listener may change the map; one removed during the walk still gets this
  // line.
  auto current = listeners.byNumber;
  for (auto& [number, listener] : current) listener(std::string(text), std::string(), level);
}

void Log::SetLevel(Level lowest) {
  lowestLevel = lowest;
}

bool Log::Enabled(Level level) {
  return level >= lowestLevel.load(std::memory_order_relaxed);
}

int Log::Subscribe(Listener listener) {
  Listeners& listeners = TheListeners();
  std::lock_guard lock(listeners.mutex);
  listeners.byNumber.emplace(++listeners.last, std::move(listener));
  return listeners.last;
}

void Log::Unsubscribe(int subscription) {
  Listeners& listeners = TheListeners();
  std::lock_guard lock(listeners.mutex);
  listeners.byNumber.erase(subscription);
}
