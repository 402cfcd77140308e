// Before a rally: how long it waits for the alliance, and against players whether it is a super rally, which
// costs gold.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"
#include "world/GridClickInfo.h"

class AssemblyChooseTimePanel : public BasePanel {
  COMPONENT(AssemblyChooseTimePanel, BasePanel, popup, grid, superRow, toggle, goldLabel, configBtn,
            GetBtnValue, ToggleFunc, InfoFunc, ConfirmFunc)
 public:
  void OnShow(const Args& args) override;  // the tile

 private:
  void GetBtnValue(const std::string& number);
  void ToggleFunc();
  void InfoFunc();
  void ConfirmFunc();
  void Refresh();
  int RallyType() const;

  BasePopup* popup = nullptr;
  std::vector<SceneObject*> grid;   // marks the durations; their numbers are the server's
  SceneObject* superRow = nullptr;  // only against players
  Toggle* toggle = nullptr;
  Label* goldLabel = nullptr;
  Button* configBtn = nullptr;

  GridClickInfo gridInfo;
  int curTimeValue = -1;
  int costGoldValue = 0;
};
