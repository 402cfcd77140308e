// Holds the icons that fly over the panels.
#pragma once

#include "ui/BaseUI.h"

class UIResFlyPanel : public BaseUI {
  COMPONENT(UIResFlyPanel, BaseUI)
 public:
  void OnShow(const Args&) override {}
  // Later icons lie above earlier ones.
  void ReSetItemDepth() { ResetPanelDepth(); }
};
