// A hidden thing on a panel: the last of so many taps runs an action, once.
#pragma once

#include <functional>
#include <vector>

#include "engine/scene/Component.h"

class EasterEgg : public Component {
  COMPONENT(EasterEgg, Component, tapCount, OnClickEgg)
 public:
  int tapCount = 5;
  std::vector<std::function<void()>> OnClickHandler;
  int Type() const { return type; }

  void ShowEgg(int newType) { type = newType; }
  void HideEgg();
  void OnClickEgg();

 private:
  int type = 0;  // what the panel says that it is; 0 while it is hidden
  int totalClick = 0;
};
