// On a panel's background that fills the screen and lets nothing through: while one is shown, neither the
// city or the world behind it nor the panels below it are drawn.
#pragma once

#include "engine/scene/Component.h"

class ScreenCover : public Component {
  COMPONENT(ScreenCover, Component)
 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnLateFrame() override { Hide(); }  // panels change their depths

 private:
  static void Hide();
};
