// For developers: sets how much of the world map the camera sees. Opened by its name alone.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "ui/BaseUI.h"

class CameraViewPanel : public BaseUI {
  COMPONENT(CameraViewPanel, BaseUI, slider, label)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnFrame() override;

 private:
  Slider* slider = nullptr;
  Label* label = nullptr;
};
