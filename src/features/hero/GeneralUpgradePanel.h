// The lord has reached a new level: what it brings. Its rewards fly to their counters when the window goes.
#pragma once

#include "player/widgets/GeneralImage.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"

class GeneralUpgradePanel : public BasePanel {
  COMPONENT(GeneralUpgradePanel, BasePanel, LabTitle, LabPower, LabTalent, ItemCommonGrid, figure)
 public:
  void OnShow(const Args& args) override;  // pb::GeneralUpgradeMsg
  // A tap that was meant for what lay there before doesn't close it.
  void CloseSelf() override;

 protected:
  void OnDestroy() override;

 private:
  void Played();

  Label *LabTitle = nullptr, *LabPower = nullptr, *LabTalent = nullptr;
  UIGrid_SLG* ItemCommonGrid = nullptr;
  GeneralImage* figure = nullptr;
  bool played = false;  // it can be seen
};
