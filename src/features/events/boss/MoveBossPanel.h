// Calls a boss to where its ghost stands.
#pragma once

#include "ui/PanelWith.h"
#include "world/panels/moving/GhostPanel.h"

struct BossToCall {
  static constexpr UIDataInfo& panel = UIConst::moveBossPanel;
  WorldGhost* ghost = nullptr;
  int type = 0;  // 0: the newcomers' one
  int difficult = 0;
};

class MoveBossPanel : public PanelWith<BossToCall, GhostPanel> {
  COMPONENT(MoveBossPanel, PanelWith, OnSureBtnClick)
 public:
  void OnSureBtnClick();

 protected:
  void Show(const BossToCall& called) override;

 private:
  BossToCall boss;
};
