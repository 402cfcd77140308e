/*
 * Starts routines without a host object and runs an action about once a second through a component
 * that collects frame time.
 */
#include "core/time/CoroutineTool.h"

#include "engine/scene/Time.h"
#include "engine/values/Log.h"

REGISTER_COMPONENT(SecupdateMono)

namespace {

void Run(const std::function<void()>& action) {
  if (!action) return;
  try {
    action();
  } catch (const std::exception& error) {
    Log::Error(error.what());
  }
}

Routine Delayed(float delay, std::function<void()> action) {
  if (delay > 0) co_await Seconds(delay);
  // Runs only for a negative delay: -2 waits for two ends of frame.
  for (float frames = 0; frames < -delay; ++frames) co_await EndOfFrame();
  Run(action);
}

}  // namespace

void CoroutineTool::DoActionDelay(float delay, std::function<void()> action) {
  Routines::Start(nullptr, Delayed(delay, std::move(action)));
}

void CoroutineTool::DoIe(Routine routine) {
  Routines::Start(nullptr, std::move(routine));
}

void CoroutineTool::SecDoAction(SceneObject* object, std::function<void()> action) {
  object->GetOrAdd<SecupdateMono>()->Init(std::move(action));
}

void SecupdateMono::Init(std::function<void()> newAction) {
  action = std::move(newAction);
  OnFrame();
}

void SecupdateMono::OnFrame() {
  secTime += Time::Frame();
  if (secTime <= 1) return;
  // Keeps the remainder, so that late frames don't add up to a drift.
  secTime -= 1;
  // A copy, because the action may replace the member through Init while it runs.
  auto current = action;
  if (current) current();
}
