// Countdowns and repeaters on the frame loop.
//
//   refresh = Timer::Countdown(secondsLeft, [this] { Refresh(); });
//   ...
//   refresh.Destroy();
//
// A countdown calls once, at the first frame in which more than its length has passed, and is then released;
// a repeater calls at most once a frame and carries the remainder over. A handle to a released timer does
// nothing, whoever uses the timer next. A scene change stops no timer.
#pragma once

#include <cstdint>
#include <functional>

class Timer {
 public:
  using Callback = std::function<void()>;

  static Timer Countdown(float exitTime, Callback callback);
  static Timer Repeater(float interval, Callback callback);

  void Destroy();
  static void KillAll();
  bool WasDestroyed() const { return Find() == nullptr; }

  Timer& Pause();
  Timer& Unpause();
  bool Paused() const;
  // Counts from 0 again; a completed countdown that was kept fires again.
  Timer& Reset();
  Timer& SetCallbacks(Callback callback);
  Timer& SetIgnoreTimeScale(bool ignoreTimeScale);

  float MainInterval() const;
  // Changes a repeater from its next tick on. A countdown keeps its length; only TimeLeft changes.
  void SetMainInterval(float seconds);
  float TimePassed() const;       // since creation, the last repeat or the last Reset
  float TimePassedTotal() const;  // since creation
  float TimeLeft() const { return MainInterval() - TimePassed(); }

  // A completed countdown stays registered, and may be Reset.
  Timer& DontDisposeOnComplete(bool value = true);
  Timer& OnStopped(std::function<void(Timer)> callback);  // when a countdown completes
  Timer& OnUpdate(Callback callback);                     // after every tick

  // Ticks all timers. Called once a frame.
  static void UpdateAllTimers();

 private:
  struct Entry;
  struct Pool;
  static Pool& ThePool();
  static Timer Take(float interval, Callback callback, bool repeats);
  static void Tick(Entry& entry);
  Entry* Find() const;

  uint32_t index = 0;
  uint32_t generation = 0;  // 0: never started
};
