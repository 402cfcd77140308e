/*
 * Keeps timers in a shared pool and ticks them once a frame. A Timer is only a handle, an index
 * and a generation, and its methods go through Find, so a handle whose timer is gone does nothing.
 * Take reuses a released entry or adds one and lists it as working; UpdateAllTimers ticks the
 * listed ones and then drops stale records. Callbacks may create, change or destroy timers, their
 * own included, so Tick copies each function before the call and looks the timer up again
 * afterwards.
 */
#include "core/time/Timer.h"

#include <cmath>
#include <deque>
#include <vector>

#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"

struct Timer::Entry {
  uint32_t index = 0;
  // Goes up at each release, which cuts off old handles to a reused entry. It starts at 1 because
  // 0 marks a handle without a timer.
  uint32_t generation = 1;
  bool isWorking = false, repeats = false, paused = false, completed = false;
  bool ignoresTimeScale = false, staysOnComplete = false;
  float interval = 0;  // may be changed; a countdown fires by exitTime
  float exitTime = 0;
  float passed = 0, total = 0;
  Callback callback, onUpdate;
  std::function<void(Timer)> onStopped;
};

struct Timer::Pool {
  std::deque<Entry> entries;   // never shrinks, so that entries keep their place in memory
  std::vector<uint32_t> free;  // released ones
  struct Working {
    uint32_t index, generation;
  };
  std::vector<Working> working;  // in order of creation
};

Timer::Pool& Timer::ThePool() {
  // The first use also hooks the ticking into the frame loop. The pool is never deleted, so
  // handles that are released while the program ends still find it.
  static auto* pool = [] {
    FrameLoop::Add(FrameLoop::Stage::Timers, &Timer::UpdateAllTimers);
    return new Pool;
  }();
  return *pool;
}

Timer::Entry* Timer::Find() const {
  if (generation == 0) return nullptr;
  Entry& entry = ThePool().entries[index];
  return entry.isWorking && entry.generation == generation ? &entry : nullptr;
}

Timer Timer::Take(float interval, Callback callback, bool repeats) {
  Pool& pool = ThePool();
  if (pool.free.empty()) {
    // The new entry goes through the free list as well, so both cases go on alike below.
    pool.free.push_back(static_cast<uint32_t>(pool.entries.size()));
    pool.entries.emplace_back().index = pool.free.back();
  }
  Entry& entry = pool.entries[pool.free.back()];
  pool.free.pop_back();
  entry.isWorking = true;
  entry.repeats = repeats;
  entry.interval = entry.exitTime = interval;
  entry.callback = std::move(callback);
  // The generation is noted too, so that a record left from an earlier use of the same entry is
  // not taken for this timer.
  pool.working.push_back({entry.index, entry.generation});
  Timer timer;
  timer.index = entry.index;
  timer.generation = entry.generation;
  return timer;
}

Timer Timer::Countdown(float exitTime, Callback callback) {
  return Take(exitTime, std::move(callback), false);
}

Timer Timer::Repeater(float interval, Callback callback) {
  return Take(interval, std::move(callback), true);
}

void Timer::Destroy() {
  Entry* entry = Find();
  if (!entry) return;
  uint32_t next = entry->generation + 1, place = entry->index;
  // The callback may be running: its function is moved out and lives until the tick is over.
  *entry = Entry{};
  entry->index = place;
  // Skips 0 when the counter wraps round.
  entry->generation = next == 0 ? 1 : next;
  // The entry can be taken again at once, even within the same frame. Its old record in the
  // working list stays until the end of UpdateAllTimers.
  ThePool().free.push_back(place);
}

void Timer::KillAll() {
  // Goes over a copy, so timers that are started meanwhile neither disturb the loop nor get killed
  // by it.
  for (auto& working : std::vector(ThePool().working)) {
    Timer timer;
    timer.index = working.index;
    timer.generation = working.generation;
    timer.Destroy();
  }
}

void Timer::UpdateAllTimers() {
  Pool& pool = ThePool();
  // Those created meanwhile are first ticked in the next frame.
  for (size_t i = 0, count = pool.working.size(); i < count; ++i) {
    // Copied, because a callback that creates a timer can make the vector move its contents. The
    // reference to the entry holds, since a deque leaves its elements in place when it grows at
    // the end.
    Pool::Working working = pool.working[i];
    Entry& entry = pool.entries[working.index];
    if (entry.isWorking && entry.generation == working.generation && !entry.paused && !entry.completed) {
      Tick(entry);
    }
  }
  // Records are removed only after the loop, so that its indexes stay right while callbacks run.
  std::erase_if(pool.working, [&](const Pool::Working& working) {
    const Entry& entry = pool.entries[working.index];
    return !entry.isWorking || entry.generation != working.generation;
  });
}

void Timer::Tick(Entry& entry) {
  if (!entry.callback) {
    Log::Error(
        "Timer cant have zero callbacks, such timer is useless. Make sure to add a callback before the "
        "timerstarts execution");
  }
  Timer self;
  self.index = entry.index;
  self.generation = entry.generation;
  float seconds = entry.ignoresTimeScale ? Time::UnscaledFrame() : Time::Frame();
  entry.total += seconds;
  entry.passed += seconds;

  if (entry.passed > (entry.repeats ? entry.interval : entry.exitTime)) {
    // Set before the callback, so that a callback can call Reset to start its countdown anew; the
    // end of Tick then finds completed false and keeps the timer.
    if (!entry.repeats) entry.completed = true;
    Callback callback = entry.callback;
    if (callback) callback();
    // The entry may already belong to a new timer, so nothing more may be written to it.
    if (!self.Find()) return;  // it released its own timer
    // Carries the rest over but does not make up for missed turns: with an interval of 0.25, a
    // frame of 0.6 seconds calls once and leaves 0.1.
    if (entry.repeats) entry.passed = entry.interval > 0 ? std::fmod(entry.passed, entry.interval) : 0;
  }
  // Comes after the callback and also runs in the tick that completes the timer.
  if (Callback update = entry.onUpdate) update();
  if (!self.Find() || !entry.completed || entry.staysOnComplete) return;
  // Copied first, because Destroy clears the entry. The handle passed on no longer finds a timer.
  auto stopped = entry.onStopped;
  self.Destroy();
  if (stopped) stopped(self);
}

Timer& Timer::Pause() {
  if (Entry* entry = Find()) entry->paused = true;
  return *this;
}

Timer& Timer::Unpause() {
  if (Entry* entry = Find()) entry->paused = false;
  return *this;
}

bool Timer::Paused() const {
  Entry* entry = Find();
  return entry && entry->paused;
}

Timer& Timer::Reset() {
  if (Entry* entry = Find()) {
    // The total time keeps counting through a reset.
    entry->passed = 0;
    entry->completed = false;
  }
  return *this;
}

Timer& Timer::SetCallbacks(Callback callback) {
  if (Entry* entry = Find()) entry->callback = std::move(callback);
  return *this;
}

Timer& Timer::SetIgnoreTimeScale(bool ignoreTimeScale) {
  if (Entry* entry = Find()) entry->ignoresTimeScale = ignoreTimeScale;
  return *this;
}

float Timer::MainInterval() const {
  Entry* entry = Find();
  return entry ? entry->interval : 0;
}

void Timer::SetMainInterval(float seconds) {
  if (Entry* entry = Find()) entry->interval = seconds;
}

float Timer::TimePassed() const {
  Entry* entry = Find();
  return entry ? entry->passed : 0;
}

float Timer::TimePassedTotal() const {
  Entry* entry = Find();
  return entry ? entry->total : 0;
}

Timer& Timer::DontDisposeOnComplete(bool value) {
  // A completed timer that stays is no longer ticked, but it holds its entry until Destroy, or
  // runs again after Reset.
  if (Entry* entry = Find()) entry->staysOnComplete = value;
  return *this;
}

Timer& Timer::OnStopped(std::function<void(Timer)> callback) {
  if (Entry* entry = Find()) entry->onStopped = std::move(callback);
  return *this;
}

Timer& Timer::OnUpdate(Callback callback) {
  if (Entry* entry = Find()) entry->onUpdate = std::move(callback);
  return *this;
}
