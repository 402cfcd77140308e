// Calls a boss to where its ghost stands.
#pragma once

#include "world/panels/moving/GhostPanel.h"

class MoveBossPanel : public GhostPanel {
  COMPONENT(MoveBossPanel, GhostPanel, OnSureBtnClick)
 public:
  // The ghost's anchor, the ghost, the boss's type (0 for the newcomers' one) and how hard it is.
  void OnShow(const Args& args) override;
  void OnSureBtnClick();

 private:
  int bossType = 0, difficult = 0;
};
