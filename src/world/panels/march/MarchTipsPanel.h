// Every march is out: tells where the player gets another.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/BaseUI.h"

class MarchTipsPanel : public BasePanel {
  COMPONENT(MarchTipsPanel, BasePanel, scienceNode, VipNode, vipBtn, GotoScience, GotoVip)
 public:
  void OnShow(const Args& args) override;

  static constexpr int kMostByResearch = 3;
  static bool HasVipMarch();

 private:
  void GotoScience();
  void GotoVip();

  SceneObject *scienceNode = nullptr, *VipNode = nullptr;
  Button* vipBtn = nullptr;
};
