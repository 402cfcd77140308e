// Has a building of the alliance built where its ghost stands.
#pragma once

#include "world/panels/moving/GhostPanel.h"

class MoveFortPanel : public GhostPanel {
  COMPONENT(MoveFortPanel, GhostPanel, cancelBtn, OnSureBtnClick)
 public:
  // The ghost's anchor, the ghost, and the building's row of ConfAllianceBuilding.
  void OnShow(const Args& args) override;
  void OnSureBtnClick();

 private:
  Button* cancelBtn = nullptr;
  int buildingId = 0;
};
