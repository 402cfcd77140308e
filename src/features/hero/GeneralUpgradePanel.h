// The lord has reached a new level: what it brings. Its rewards fly to their counters when the window goes.
#pragma once

#include "player/widgets/GeneralImage.h"
#include "player/widgets/ItemCommon.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"

struct ReachedLordLevel {
  static constexpr UIDataInfo& panel = UIConst::generalUpgradePanel;
  pb::GeneralUpgradeMsg reached;
  int levels = 1;  // gained since he was told last; the rewards are those of all
};

class GeneralUpgradePanel : public PanelWith<ReachedLordLevel> {
  COMPONENT(GeneralUpgradePanel, PanelWith<ReachedLordLevel>, LabTitle, LabPower, LabTalent, ItemCommonGrid,
            figure)
 public:
  // A tap that was meant for what lay there before doesn't close it.
  void CloseSelf() override;

 protected:
  void Show(const ReachedLordLevel& told) override;
  void OnDestroy() override;

 private:
  void Played();

  Label *LabTitle = nullptr, *LabPower = nullptr, *LabTalent = nullptr;
  UIGrid_SLG* ItemCommonGrid = nullptr;
  GeneralImage* figure = nullptr;
  bool played = false;  // it can be seen
};
