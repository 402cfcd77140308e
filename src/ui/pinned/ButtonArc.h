// Lays out the round buttons of a panel over the scene, on an arc below its middle.
#pragma once

#include <vector>

class SceneObject;

class ButtonArc {
 public:
  static constexpr float kFall = 40;
  // From left to right, falling so far into place one after another. False when there are too many, or none.
  static bool DropIn(const std::vector<SceneObject*>& buttons);
  // How wide the shadow below so many is drawn.
  static float ShadowScale(size_t count);
};
