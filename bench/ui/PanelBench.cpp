/*
 * Compares costs of the interface by ratio: a panel opened and closed against its layout copied
 * and destroyed, then frames with ten idle panels against frames without. Both benchmarks go
 * through the one UIManager and advance FrameLoop by hand. The second also shrinks the screen and
 * turns both cameras off before measuring, so that drawing doesn't hide the cost of the panels.
 */
#include "bench/Ratio.h"
#include "engine/device/Display.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "ui/UIManager.h"

namespace {

UIDataInfo& Sample() {
  static UIDataInfo info("SpendGoldPanel", true);
  return info;
}

// Opening and closing a panel of average size, against copying its layout alone.
RATIO(OpenAPanel, 3) {
  UIManager& ui = UIManager::instance();
  SceneObject* stored = Layout::Template(Sample().uIName);
  return MeasureRatio(
      [&] {
        for (int i = 0; i < 10; ++i) {
          ui.OpenUI(Sample());
          ui.CloseUI(Sample());
          FrameLoop::Step(0.016f);
        }
      },
      [&] {
        for (int i = 0; i < 10; ++i) {
          stored->Copy(ui._2DParent())->Destroy();
          FrameLoop::Step(0.016f);
        }
      });
}

// Frames with ten panels open and idle, against frames without any. Nothing is drawn, on a tiny screen.
RATIO(FramesWithIdlePanels, 2) {
  UIManager& ui = UIManager::instance();
  int width = Display::Width(), height = Display::Height();
  Display::Resize(64, 36);
  for (Camera* camera : {&ui.Camera_2D(), &ui.Camera_3D()}) camera->SetEnabled(false);
  std::vector<UIDataInfo> panels(10, Sample());
  auto frames = [] {
    for (int i = 0; i < 200; ++i) FrameLoop::Step(0.001f);
  };
  double ratio = MeasureRatio(
      [&] {
        for (UIDataInfo& panel : panels) {
          // Only a panel that isn't there yet is opened; called again, this finds it and merely
          // switches it on.
          if (!ui.GetUI(panel)) ui.OpenUI(panel);
          ui.GetUI(panel)->object->SetActive(true);
        }
        frames();
      },
      [&] {
        for (UIDataInfo& panel : panels) {
          // Panels not opened yet are passed over, so this side may also run first.
          if (BaseUI* shown = ui.GetUI(panel)) shown->object->SetActive(false);
        }
        frames();
      },
      11);
  ui.CleartAllUI();
  Display::Resize(width, height);
  for (Camera* camera : {&ui.Camera_2D(), &ui.Camera_3D()}) camera->SetEnabled(true);
  return ratio;
}

}  // namespace
