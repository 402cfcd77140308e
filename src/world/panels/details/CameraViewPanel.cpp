/*
 * Ties a slider to the world camera's orthographic size: OnShow places it by the camera, and
 * OnFrame writes it back.
 */
#include "world/panels/details/CameraViewPanel.h"

#include "engine/text/Text.h"
#include "world/WorldMapCamera.h"

REGISTER_COMPONENT(CameraViewPanel)

namespace {
constexpr float kWidest = 25;  // with the slider at its end
}

void CameraViewPanel::OnShow(const Args&) {
  if (WorldMapCamera* camera = WorldMapCamera::Instance) {
    slider->SetValue(camera->worldCamera->orthographicSize / kWidest);
  }
}

void CameraViewPanel::OnFrame() {
  BaseUI::OnFrame();
  WorldMapCamera* camera = WorldMapCamera::Instance;
  if (!camera) return;
  float& size = camera->worldCamera->orthographicSize;
  // A slider at 0.4 gives 10; at 0 the camera keeps its last size.
  if (slider->Value() > 0) size = slider->Value() * kWidest;
  label->SetText(Concat("当前相机高度：", size));
}
