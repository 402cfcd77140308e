// Covers the screen while the game connects.
#pragma once

#include "engine/motion/Tweener.h"
#include "ui/BaseUI.h"

class UIWaitingPanel : public BasePanel {
  COMPONENT(UIWaitingPanel, BasePanel, tweenAlpha)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  TweenAlpha* tweenAlpha = nullptr;
};
