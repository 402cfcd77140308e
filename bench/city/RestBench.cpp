// A city that the player only looks at: what stands still there costs less than what moves.
#include <thread>

#include "bench/Ratio.h"
#include "bench/StartedGame.h"
#include "engine/device/Display.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/StillFrames.h"
#include "engine/input/InputDevice.h"
#include "engine/input/InputScript.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/SpareTime.h"
#include "tests/engine/BlankRenderer.h"

namespace {

constexpr float kFrame = 1.0f / 60;

bool Play(const char* commands) {
  InputScript script;
  script.Start(commands, "rest");
  while (!script.IsOver()) {
    InputDevice::Deliver(InputDevice::Poll());
    FrameLoop::Step(kFrame);
    SpareTime::Use(0.002f);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));  // the stand-ins answer in their own time
  }
  return !script.HasFailed();
}

void Show(int frames) {
  for (int i = 0; i < frames; ++i) {
    FrameLoop::Step(kFrame);
    Renderer::Current().Present(*Display::Screen());
  }
}

// Against the same city while the view moves.
RATIO(FrameOfACityAtRest, 0.7) {
  const StartedGame game("marchland-rest-bench",
                         std::make_unique<StillFrames>(std::make_unique<BlankRenderer>()));
  if (!Play("until MainPanel\nwait 8\nclear MainPanel/BtnWorld\nwait 12")) return -1;
  SceneObject* eye = Camera::Main()->object;
  const Vector3 home = eye->Position();
  return MeasureRatio([] { Show(20); },
                      [&] {
                        for (int i = 1; i <= 20; ++i) {
                          eye->SetPosition(home + eye->World().x * (0.01f * i));
                          Show(1);
                        }
                        eye->SetPosition(home);
                        Show(2);
                      });
}

}  // namespace
