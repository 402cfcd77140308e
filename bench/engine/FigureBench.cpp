/*
 * Times a frame of walking figures and the making of a single one. Both results are plain
 * milliseconds, so the limits are too, and they come from the wall clock instead of the thread's
 * own time. Parade sets up the camera and figures, and its Step moves each animation on before
 * drawing.
 */
#include "bench/Ratio.h"
#include "engine/device/Display.h"
#include "engine/drawing/MeshRenderer.h"
#include "engine/models/Models.h"
#include "engine/motion/Animator.h"
#include "tests/engine/BlankRenderer.h"

namespace {

// Figures in a row before a camera, each in the middle of its step.
struct Parade {
  explicit Parade(std::initializer_list<const char*> names) {
    Display::Open({.width = 1334, .height = 750, .title = "", .isHeadless = true});
    SceneObject* eye = SceneObject::Create("eye", root);
    camera = eye->Add<Camera>();
    camera->orthographicSize = 10;
    eye->SetLocalEuler({40, 45, 0});
    // Backs away along its own line of sight, so the rotation has to be set first.
    eye->SetLocalPosition(eye->World().z * -100.0f);
    for (const char* name : names) {
      SceneObject* figure = Models::Create(name, root);
      figure->SetLocalPosition({static_cast<float>(walkers.size()) - 6, 0, 0});
      walkers.push_back(figure->InChildren<Animator>());
      // The walker is already counted here, so the starting times are 0.1, 0.2 and so on, and no
      // two figures are in the same pose.
      walkers.back()->PlayFromTime("walk", 0.1f * static_cast<float>(walkers.size()));
    }
  }
  ~Parade() { root->DestroyNow(); }
  void Step() const {
    for (Animator* walker : walkers) walker->Evaluate(0.016f);
    Canvas::Main().Begin(nullptr, {0, 0, 0});
    camera->Draw();
    Canvas::Main().End();
  }

  SceneObject* root = SceneObject::Create("parade");
  Camera* camera;
  std::vector<Animator*> walkers;
};

// The mean over the given number of runs, after one untimed run that takes the cost of first use.
double Milliseconds(const std::function<void()>& run, int times) {
  run();
  const auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < times; ++i) run();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() / times;
}

// As many as a window or the city ever shows at once.
RATIO(FrameOfSixWalkingFiguresInMilliseconds, 1) {
  Parade parade({"settler_1", "duellist_2", "coyote", "horseman_1", "bear", "lady_2"});
  Renderer::Use(std::make_unique<BlankRenderer>());
  return Milliseconds([&] { parade.Step(); }, 200);
}

RATIO(MakingAFigureInMilliseconds, 2) {
  int made = 0;
  // A new name each time, so that no call can reuse a figure made by an earlier one.
  return Milliseconds([&] { Models::Solid(Concat("troop_3_", ++made)); }, 10);
}

}  // namespace
