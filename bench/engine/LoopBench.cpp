#include "bench/Ratio.h"
#include "engine/device/Display.h"
#include "engine/scene/Component.h"
#include "engine/scene/Dispatcher.h"
#include "engine/scene/FrameLoop.h"

namespace {

class Ticking : public Component {
  COMPONENT(Ticking, Component)
 public:
  void OnFrame() override {
    for (int i = 0; i < 32; ++i) sum = sum * 1.0001f + 1;
  }
  void OnMessage(const Message&) { ++heard; }
  float sum = 0;
  int64_t heard = 0;
};
REGISTER_COMPONENT(Ticking)

class Resting : public Component {
  COMPONENT(Resting, Component)
};
REGISTER_COMPONENT(Resting)

// A frame over 10,000 objects of which 500 have a frame hook, against the bare calls of those hooks.
// The screen is tiny, since filling one in memory would cost more than all the rest.
RATIO(FrameOverManyObjects, 1.5) {
  Display::Open({.width = 16, .height = 16, .title = "", .isHeadless = true});
  std::vector<Ticking*> ticking;
  SceneObject* root = SceneObject::Create("root");
  for (int i = 0; i < 10000; ++i) {
    SceneObject* object = SceneObject::Create("object", root);
    if (i % 20 == 0) {
      ticking.push_back(object->Add<Ticking>());
    } else {
      object->Add<Resting>();
    }
  }
  FrameLoop::Step(0.016f);
  double ratio = MeasureRatio(
      [] {
        for (int i = 0; i < 100; ++i) FrameLoop::Step(0.016f);
      },
      [&] {
        for (int i = 0; i < 100; ++i) {
          for (Ticking* component : ticking) static_cast<Ticking*>(component)->OnFrame();
        }
      });
  root->DestroyNow();
  FrameLoop::Step(0.016f);
  return ratio;
}

// A send to 80 listeners, against the 80 bare calls.
RATIO(SendToManyListeners, 3) {
  SceneObject* root = SceneObject::Create("root");
  std::vector<Ticking*> listeners;
  for (int i = 0; i < 80; ++i) {
    listeners.push_back(SceneObject::Create("listener", root)->Add<Ticking>());
    listeners.back()->Listen("MSG_BENCH", &Ticking::OnMessage);
  }
  Message message{"MSG_BENCH", nullptr, {}};
  void (Ticking::*method)(const Message&) = &Ticking::OnMessage;
  benchmark::DoNotOptimize(method);
  double ratio = MeasureRatio(
      [] {
        for (int i = 0; i < 2000; ++i) Dispatcher::Send("MSG_BENCH");
      },
      [&] {
        for (int i = 0; i < 2000; ++i) {
          for (Ticking* listener : listeners) (listener->*method)(message);
        }
      });
  root->DestroyNow();
  return ratio;
}

// A send that nobody hears, against one look-up in a hash map of texts.
RATIO(SendThatNobodyHears, 2) {
  std::unordered_map<std::string, int> map;
  for (int i = 0; i < 400; ++i) map.emplace("MSG_" + std::to_string(i), i);
  std::string unheard = "MSG_UNHEARD_BY_ANYONE";
  return MeasureRatio(
      [&] {
        for (int i = 0; i < 20000; ++i) Dispatcher::Send(unheard);
      },
      [&] {
        for (int i = 0; i < 20000; ++i) benchmark::DoNotOptimize(map.find(unheard));
      });
}

}  // namespace
