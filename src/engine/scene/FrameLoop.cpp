/*
 * Moves the clocks on and runs one frame as a fixed row of engine calls, with the functions added
 * to a stage run after that stage's own work. The added steps live in one list per stage, created
 * on first use. Removal just marks a step, and the walk over its list erases it at the end, so
 * steps may add and remove others while they run.
 */
#include "engine/scene/FrameLoop.h"

#include <array>
#include <memory>
#include <vector>

#include "engine/drawing/Camera.h"
#include "engine/files/Preferences.h"
#include "engine/input/Input.h"
#include "engine/motion/Routine.h"
#include "engine/network/Http.h"
#include "engine/scene/Dispatcher.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/MainThread.h"
#include "engine/scene/Time.h"
#include "engine/values/Log.h"

namespace {

struct StageStep {
  int number;
  std::function<void()> run;
  bool isRemoved = false;
};
constexpr size_t kStages = static_cast<size_t>(FrameLoop::Stage::EndOfFrame) + 1;

std::array<std::vector<std::shared_ptr<StageStep>>, kStages>& Steps() {
  static auto* steps = new std::array<std::vector<std::shared_ptr<StageStep>>, kStages>;
  return *steps;
}
int lastNumber = 0;
double fixedTime = 0;

void RunAdded(FrameLoop::Stage stage) {
  auto& steps = Steps()[static_cast<size_t>(stage)];
  for (size_t i = 0, count = steps.size(); i < count; ++i) {
    // Holding the pointer keeps the step alive if it adds others and the vector's storage moves.
    std::shared_ptr<StageStep> step = steps[i];
    if (!step->isRemoved) Log::Guard("a step of the frame", step->run);
  }
  std::erase_if(steps, [](auto& step) { return step->isRemoved; });
}

// Runs as many steps as fit between the fixed clock and now; a rest shorter than one step carries
// over. With the clock at 8.0 and now at 10.0, the clock first jumps to 9.66.
void RunFixedSteps() {
  // After a long pause the fixed clock skips ahead: a frame never makes up for more than a third of a second.
  fixedTime = std::max(fixedTime, Time::Now() - 0.34);
  while (fixedTime + Time::kFixedStep <= Time::Now()) {
    fixedTime += Time::kFixedStep;
    Lifecycle::RunFixedStep();
  }
}

}  // namespace

void FrameLoop::Step(float seconds) {
  // The clocks move before any work, because the calls below read them. With a scale of 0.5, a
  // frame of 0.04 seconds adds 0.02 to now and 0.04 to unscaledNow.
  ++Time::frameNumber;
  Time::unscaledFrame = seconds;
  Time::unscaledNow += seconds;
  Time::frame = seconds * Time::scale;
  Time::now += Time::frame;

  MainThread::RunPosted();
  HttpRequest::UpdateAll();
  Input::Update();
  RunAdded(Stage::Input);
  RunAdded(Stage::Packets);
  Dispatcher::Update();
  RunAdded(Stage::Messages);
  Lifecycle::RunRepeatingCalls();
  RunAdded(Stage::Timers);
  RunFixedSteps();
  RunAdded(Stage::FixedSteps);
  Lifecycle::RunStarts();
  RunAdded(Stage::Starts);
  Lifecycle::RunFrames();
  RunAdded(Stage::Frames);
  RunAdded(Stage::Tweens);
  Routines::RunDue();
  Lifecycle::RunLateFrames();
  RunAdded(Stage::LateFrames);
  Lifecycle::RunDestroys();
  RunAdded(Stage::Destroys);
  // Arranging stands between the game's steps and the cameras, so what those steps changed can be
  // laid out before it is drawn.
  Widget::ArrangePending();
  Camera::DrawAll();
  RunAdded(Stage::Drawing);
  Routines::RunEndOfFrame();
  RunAdded(Stage::EndOfFrame);
  Lifecycle::FreeMemory();
}

int FrameLoop::Add(Stage stage, std::function<void()> step) {
  // One counter serves all stages, so Remove needs the number alone.
  Steps()[static_cast<size_t>(stage)].push_back(std::make_shared<StageStep>(++lastNumber, std::move(step)));
  return lastNumber;
}

void FrameLoop::Remove(int number) {
  for (auto& steps : Steps()) {
    for (auto& step : steps) {
      if (step->number == number) step->isRemoved = true;
    }
  }
}

void FrameLoop::SendFocus(bool hasFocus) {
  Lifecycle::Broadcast([hasFocus](Component& component) { component.OnFocus(hasFocus); });
  if (!hasFocus) Preferences::Save();  // a phone may end an app in the background without a word
}

void FrameLoop::SendQuit() {
  Lifecycle::Broadcast([](Component& component) { component.OnQuit(); });
}
