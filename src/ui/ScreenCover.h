// On a panel's background that fills the screen and lets nothing through: while one is shown, the city or the
// world behind it isn't drawn.
#pragma once

#include "engine/scene/Component.h"

class ScreenCover : public Component {
  COMPONENT(ScreenCover, Component)
 protected:
  void OnEnable() override { Count(1); }
  void OnDisable() override { Count(-1); }

 private:
  static void Count(int change);
};
