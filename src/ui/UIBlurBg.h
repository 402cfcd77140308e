// The blurred picture of the screen behind a panel, as the screen was just before the panel opened.
#pragma once

#include "engine/widgets/Collider.h"
#include "engine/widgets/Image.h"

class UIBlurBg : public Component {
  COMPONENT(UIBlurBg, Component)
 public:
  // The background on its own, before its panel exists.
  static UIBlurBg* Create(SceneObject* parent);

 protected:
  void OnEnable() override;

 private:
  Routine Capture();
};
