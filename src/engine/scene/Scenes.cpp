/*
 * Works through a queue of scene loads. LoadAsync only appends a request and hands out its shared
 * progress; Advance, run in the frame loop's Messages stage, handles the front request. The first
 * use of either public function creates the state and registers Advance.
 */
#include "engine/scene/Scenes.h"

#include <deque>

#include "engine/scene/Component.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/scene/SpareTime.h"
#include "engine/scene/Time.h"

namespace {

constexpr double kBusySeconds = 2;  // a new scene goes on filling itself

struct Request {
  std::string name;
  std::shared_ptr<Scenes::Loading> loading;
  int asked;       // the frame of the request
  int stood = -1;  // the frame in which the objects appeared
};

struct State {
  std::string current;
  std::deque<Request> requests;
};

// A request made in frame 10 swaps the scene in frame 11 at the earliest and is done in 12. The
// next one waits until this one is popped.
void Advance(State& state) {
  if (state.requests.empty()) return;
  Request& request = state.requests.front();
  if (request.stood >= 0) {
    if (Time::FrameNumber() <= request.stood) return;
    request.loading->progress = 1;
    request.loading->isDone = true;
    state.requests.pop_front();
    return;
  }
  if (Time::FrameNumber() <= request.asked) return;
  SceneObject* scene = Layout::Template(request.name + "Scene");
  if (!scene) {
    request.loading->hasFailed = request.loading->isDone = true;
    state.requests.pop_front();
    return;
  }
  // Goes over a copy of the list, since DestroyNow takes roots out of the real one.
  for (SceneObject* root : std::vector(SceneObject::Roots())) {
    if (!root->IsDestroyed() && !root->isLasting) root->DestroyNow();
  }
  request.loading->progress = 0.9f;
  request.stood = Time::FrameNumber();
  state.current = request.name;
  scene->Copy(nullptr);
  SpareTime::Rest(kBusySeconds);
}

State& The() {
  static auto* state = [] {
    auto* created = new State;
    FrameLoop::Add(FrameLoop::Stage::Messages, [created] { Advance(*created); });
    return created;
  }();
  return *state;
}

}  // namespace

std::shared_ptr<const Scenes::Loading> Scenes::LoadAsync(const std::string& name) {
  auto loading = std::make_shared<Loading>();
  The().requests.push_back({name, loading, Time::FrameNumber()});
  return loading;
}

const std::string& Scenes::Current() {
  return The().current;
}
