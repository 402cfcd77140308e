/*
 * Keeps a component's own flags and passes the work on: enabling, destruction and repeated calls
 * go to Lifecycle, routines to Routines.
 */
#include "engine/scene/Component.h"

#include "engine/scene/Lifecycle.h"
#include "engine/scene/Time.h"

const ClassInfo& Component::StaticClass() {
  static const ClassInfo info("Component", nullptr, nullptr, {}, nullptr);
  return info;
}

void Component::SetEnabled(bool value) {
  if (enabled == value) return;
  enabled = value;
  Lifecycle::EnabledChanged(this);
}

void Component::Destroy() {
  Lifecycle::DestroyLater(this);
}

void Component::DestroyNow() {
  Lifecycle::DestroyNow(this);
}

RoutineHandle Component::StartRoutine(Routine routine) {
  // Set before Start, whose first segment runs at once and may call StopRoutines.
  hasRoutines = true;
  return Routines::Start(this, std::move(routine));
}

void Component::StopRoutines() {
  Routines::StopAll(this);
  hasRoutines = false;
}

void Component::RepeatCall(MethodKey key, std::function<void()> call, float first, float interval) {
  auto repeating = std::make_shared<Lifecycle::RepeatingCall>();
  repeating->host = this;
  repeating->key = key;
  repeating->call = std::move(call);
  repeating->interval = interval;
  repeating->due = Time::Now() + (first > 0 ? first : interval);
  // Added before the immediate call, so that the method can stop its own repetition. With first 0
  // and interval 2 it runs now and is due again in 2 seconds; with both 0 it runs once and nothing
  // is added.
  if (first > 0 || interval > 0) Lifecycle::AddRepeatingCall(repeating);
  if (first <= 0) Lifecycle::Guard("a repeated call", *this, repeating->call);
}

bool Component::IsRepeating(MethodKey key) const {
  for (auto& call : Lifecycle::RepeatingCallsOf(*this)) {
    if (call->key == key && !call->isOver) return true;
  }
  return false;
}

void Component::StopRepeating(MethodKey key) {
  for (auto& call : Lifecycle::RepeatingCallsOf(*this)) {
    // Only marked here; IsRepeating ignores marked calls.
    if (call->key == key) call->isOver = true;
  }
}
