// Has a building of the alliance built where its ghost stands.
#pragma once

#include "ui/PanelWith.h"
#include "world/panels/moving/GhostPanel.h"

struct FortToBuild {
  static constexpr UIDataInfo& panel = UIConst::moveFortPanel;
  WorldGhost* ghost = nullptr;
  int buildingId = 0;  // row of ConfAllianceBuilding
};

class MoveFortPanel : public PanelWith<FortToBuild, GhostPanel> {
  COMPONENT(MoveFortPanel, PanelWith, cancelBtn, OnSureBtnClick)
 public:
  void OnSureBtnClick();

 protected:
  void Show(const FortToBuild& fort) override;

 private:
  Button* cancelBtn = nullptr;
  int buildingId = 0;
};
