// Before a rally: how long it waits for the alliance, and against players whether it is a super rally, which
// costs gold.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"
#include "world/GridClickInfo.h"

struct RallyTarget {
  static constexpr UIDataInfo& panel = UIConst::assemblyChooseTimePanel;
  GridClickInfo tile = {};
  int bossId = 0;  // one of those in a camp
};

class AssemblyChooseTimePanel : public PanelWith<RallyTarget> {
  COMPONENT(AssemblyChooseTimePanel, PanelWith<RallyTarget>, grid, superRow, toggle, goldLabel, configBtn,
            GetBtnValue, ToggleFunc, InfoFunc, ConfirmFunc)
 public:
  void Show(const RallyTarget& chosen) override;

 private:
  void GetBtnValue(const std::string& number);
  void ToggleFunc();
  void InfoFunc();
  void ConfirmFunc();
  void Refresh();
  int RallyType() const;

  std::vector<SceneObject*> grid;   // marks the durations; their numbers are the server's
  SceneObject* superRow = nullptr;  // only against players
  Toggle* toggle = nullptr;
  Label* goldLabel = nullptr;
  Button* configBtn = nullptr;

  RallyTarget target;
  int curTimeValue = -1;
  int costGoldValue = 0;
};
