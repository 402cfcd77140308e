// Keeps the outlines of a button's texts in step with whether the button can be used.
//
// For layouts whose buttons have outlined texts, also downloaded ones. The theme's own buttons need none.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"

class BaseButton : public Component {
  COMPONENT(BaseButton, Component, button, labels, labelOutlineColorDisable, labelOutlineColorEnable)
 protected:
  void OnEnable() override;
  void OnDisable() override { SetLabelOutlineColor(); }

 private:
  void SetLabelOutlineColor();

  Button* button = nullptr;
  std::vector<Label*> labels;
  Color labelOutlineColorDisable{0.25f, 0.25f, 0.25f, 1};
  Color labelOutlineColorEnable{0, 0, 0, 0};  // until it is taken from the first text
};
