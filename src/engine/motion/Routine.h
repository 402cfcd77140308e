// Work that spreads over frames, written from top to bottom:
//
//   Routine BagPanel::ShowRows() {
//     for (int i = 0; i < rows; ++i) {
//       AddRow(i);
//       co_await NextFrame();
//     }
//   }
//   StartRoutine(ShowRows());
//
// The first segment runs inside the start call. A routine ends when its component's object is destroyed or
// becomes inactive; whatever it awaits is dropped. An exception is logged and ends that routine only.
// Parameters are kept by the routine, so take them by value.
#pragma once

#include <coroutine>
#include <cstdint>
#include <functional>
#include <memory>
#include <utility>

class Component;

// What a routine waits for.
struct Wait {
  enum class Kind { NextFrame, EndOfFrame, Seconds, Until };
  Kind kind = Kind::NextFrame;
  double due = 0;
  std::function<bool()> done;
};

inline Wait NextFrame() {
  return {};
}
// After drawing. Asked for at that stage, it means the next frame's.
inline Wait EndOfFrame() {
  return {Wait::Kind::EndOfFrame, 0, {}};
}
// Scaled seconds; 0 is the next frame.
Wait Seconds(float seconds);
// Polled once a frame, the first time in the next frame.
inline Wait Until(std::function<bool()> done) {
  return {Wait::Kind::Until, 0, std::move(done)};
}

class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  Routine& operator=(Routine&&) = delete;
  ~Routine() {
    if (handle) handle.destroy();
  }

  // Awaiting a routine runs it as part of the awaiting one.
  bool await_ready() const noexcept { return false; }
  Handle await_suspend(Handle caller) noexcept;
  void await_resume();

 private:
  friend struct promise_type;
  friend class Routines;
  explicit Routine(Handle handle) : handle(handle) {}
  Handle handle;
};

struct RoutineState;

struct Routine::promise_type {
  RoutineState* state = nullptr;  // of the whole chain of routines that await one another
  Handle caller;
  std::exception_ptr error;

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  struct Finish {
    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(Handle finished) noexcept;
    void await_resume() const noexcept {}
  };
  Finish final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { error = std::current_exception(); }

  struct WaitAwaiter {
    Wait wait;
    bool await_ready() const noexcept { return false; }
    void await_suspend(Handle suspended);
    void await_resume() const noexcept {}
  };
  WaitAwaiter await_transform(Wait wait) { return {std::move(wait)}; }
  Routine&& await_transform(Routine&& routine) { return std::move(routine); }
};

// Stops a running routine, or asks whether it still runs. Harmless once it has ended.
class RoutineHandle {
 public:
  void Stop();
  bool IsRunning() const;

 private:
  friend class Routines;
  std::weak_ptr<RoutineState> state;
};

class Routines {
 public:
  // Belongs to a component, or to the process when there is none.
  static RoutineHandle Start(Component* host, Routine routine);
  static void StopAll(const Component* host);

 private:
  friend class FrameLoop;
  static void RunDue();
  static void RunEndOfFrame();
};
