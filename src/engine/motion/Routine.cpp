/*
 * Keeps started coroutines in one list and resumes each when its wait is over. Start runs the
 * first segment; an awaited Wait then records the suspended coroutine, the condition and the frame
 * in the one RoutineState that a chain of awaiting routines shares. RunDue serves all waits except
 * those for the end of a frame, which RunEndOfFrame serves. Stopping or finishing sets a flag, and
 * the sweep at the end of RunThose drops the state and with it the coroutine frames.
 */
#include "engine/motion/Routine.h"

#include <exception>
#include <utility>
#include <vector>

#include "engine/scene/ByOwner.h"
#include "engine/scene/Component.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"

// One started routine with those it awaits.
struct RoutineState {
  int host = 0;  // its component's instance, if it has one
  Routine root;
  Routine::Handle current;  // the innermost, which waits
  Wait wait;
  int sinceFrame = 0;  // the frame in which it began to wait
  // Set while the coroutine is on the call stack. It must not be resumed again or destroyed until
  // resume() returns.
  bool isResuming = false;
  bool isStopped = false;

  explicit RoutineState(Routine routine) : root(std::move(routine)) {}
};

namespace {

std::vector<std::shared_ptr<RoutineState>>& Running() {
  static auto* running = new std::vector<std::shared_ptr<RoutineState>>;
  return *running;
}
ByOwner<RoutineState>& ByHost() {
  static auto* byHost = new ByOwner<RoutineState>;
  return *byHost;
}
int endOfFrameNumber = -1;  // the frame whose drawing is done

void Resume(RoutineState& state) {
  state.isResuming = true;
  state.current.resume();
  state.isResuming = false;
}

bool IsDue(RoutineState& state) {
  // A wait never ends in the frame it began, so a loop around NextFrame() runs once a frame.
  if (state.sinceFrame == Time::FrameNumber()) return false;
  switch (state.wait.kind) {
    case Wait::Kind::NextFrame:
      return true;
    case Wait::Kind::Seconds:
      return Time::Now() >= state.wait.due;
    case Wait::Kind::Until:
      return state.wait.done();
    case Wait::Kind::EndOfFrame:
      return false;
  }
  return false;
}

template<class Due>
void RunThose(Due due) {
  // What is started meanwhile first runs in the next frame.
  auto& running = Running();
  size_t count = running.size();
  for (size_t i = 0; i < count; ++i) {
    // The copy keeps the state alive, and the index stays valid, when the resumed routine starts
    // others and the vector reallocates.
    std::shared_ptr<RoutineState> state = running[i];
    if (state->isStopped || state->isResuming) continue;
    bool isDue = false;
    try {
      isDue = due(*state);
    } catch (const std::exception& error) {
      Log::Error("a routine's condition failed: ", error.what());
      state->isStopped = true;
    }
    if (isDue) Resume(*state);
  }
  std::erase_if(running, [](const auto& state) {
    bool isOver = state->isStopped && !state->isResuming;
    if (isOver && state->host) ByHost().Remove(state->host);
    return isOver;
  });
}

}  // namespace

Wait Seconds(float seconds) {
  // Otherwise the due time is absolute: Seconds(0.5) asked at 10 resumes in the first later frame
  // whose time is at least 10.5.
  if (seconds <= 0) return {};
  return {Wait::Kind::Seconds, Time::Now() + seconds, {}};
}

Routine::Handle Routine::await_suspend(Handle caller) noexcept {
  handle.promise().caller = caller;
  handle.promise().state = caller.promise().state;
  // Returning the handle starts the awaited routine at once, within the same resume, so awaiting
  // costs no frame.
  return handle;
}

void Routine::await_resume() {
  // An exception of the awaited routine surfaces at the co_await of the awaiting one, which may
  // catch it.
  if (handle.promise().error) std::rethrow_exception(handle.promise().error);
}

std::coroutine_handle<> Routine::promise_type::Finish::await_suspend(Handle finished) noexcept {
  promise_type& promise = finished.promise();
  // An awaited routine hands control straight back to its caller; only the root of the chain ends
  // the state.
  if (promise.caller) return promise.caller;
  promise.state->isStopped = true;
  if (promise.error) {
    try {
      std::rethrow_exception(promise.error);
    } catch (const std::exception& error) {
      Log::Error("a routine failed: ", error.what());
    } catch (...) {
      Log::Error("a routine failed");
    }
  }
  return std::noop_coroutine();
}

void Routine::promise_type::WaitAwaiter::await_suspend(Handle suspended) {
  RoutineState& state = *suspended.promise().state;
  state.current = suspended;
  state.wait = std::move(wait);
  state.sinceFrame = Time::FrameNumber();
  // Asked in frame 10 before its drawing is done, the wait counts from frame 9 and ends in frame
  // 10. Asked during the end-of-frame stage, it counts from 10 and ends in frame 11.
  if (state.wait.kind == Wait::Kind::EndOfFrame && endOfFrameNumber != Time::FrameNumber())
    --state.sinceFrame;
}

void RoutineHandle::Stop() {
  if (auto running = state.lock()) running->isStopped = true;
}

bool RoutineHandle::IsRunning() const {
  auto running = state.lock();
  return running && !running->isStopped;
}

RoutineHandle Routines::Start(Component* host, Routine routine) {
  RoutineHandle handle;
  if (host && (host->IsDestroyed() || !host->object->IsActive())) {
    Log::Warning("a routine was not started: ", host->Name(), " is inactive or gone");
    return handle;
  }
  auto state = std::make_shared<RoutineState>(std::move(routine));
  state->current = state->root.handle;
  // Must precede Resume, since the first wait reaches the state through the promise. Awaited
  // routines copy the pointer from their caller.
  state->root.handle.promise().state = state.get();
  handle.state = state;
  Running().push_back(state);
  if (host) ByHost().Add(state->host = host->InstanceId(), state);
  Resume(*state);
  return handle;
}

void Routines::StopAll(const Component* host) {
  for (auto& state : ByHost().Of(host->InstanceId())) state->isStopped = true;
}

void Routines::RunDue() {
  RunThose(IsDue);
}

void Routines::RunEndOfFrame() {
  // Set before anything is resumed, so that a routine asking for EndOfFrame() again waits for the
  // next frame.
  endOfFrameNumber = Time::FrameNumber();
  RunThose([](RoutineState& state) {
    return state.wait.kind == Wait::Kind::EndOfFrame && state.sinceFrame != Time::FrameNumber();
  });
}
