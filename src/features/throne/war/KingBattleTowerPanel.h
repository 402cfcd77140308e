// A tower of the throne during the great battle: who holds it, and when and how hard it fires.
#pragma once

#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"
#include "world/GridClickInfo.h"

class KingBattleTowerPanel : public PanelWith<GridClickInfo, BaseUI> {
  using Base = PanelWith<GridClickInfo, BaseUI>;
  COMPONENT(KingBattleTowerPanel, Base, popup, occupyLabel, timeLabel, percentLabel)
 protected:
  void Show(const GridClickInfo& tile) override;
  void SecUpdate() override;

 private:
  bool IsFiring() const;
  BasePopup* popup = nullptr;
  Label *occupyLabel = nullptr, *timeLabel = nullptr, *percentLabel = nullptr;
  GridClickInfo gridInfo;
};
