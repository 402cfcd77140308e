// Every march is out: tells where the player gets another.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class MarchTipsPanel : public BasePanel {
  COMPONENT(MarchTipsPanel, BasePanel, popup, allOut, scienceNode, VipNode, vipBtn, GotoScience, GotoVip)
 public:
  void OnShow(const Args& args) override;

 private:
  void GotoScience();
  void GotoVip();

  BasePopup* popup = nullptr;
  SceneObject *allOut = nullptr, *scienceNode = nullptr, *VipNode = nullptr;
  Button* vipBtn = nullptr;
};
