// The garrison of the throne or of one of its towers: who guards it, how many fit in, and for how long it has
// held. Its leader can pay for a super garrison.
#pragma once

#include "player/widgets/WorldPointIcon.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"
#include "world/marches/WorldMapMarch.h"
#include "world/panels/troops/Garrison.h"

class ThroneTroopsDetailPanel : public PanelWith<GridClickInfo> {
  COMPONENT(ThroneTroopsDetailPanel, PanelWith<GridClickInfo>, title, icon, memberLabel, troopLabel,
            timeLabel, bar, superTimeLabel, bottom, activeMoneyLabel, activeBtn, grid,
            OnSuperEncampmentBtnClick, OnClickExplain, InfoFunc)
 public:
  void Show(const GridClickInfo& tile) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override { UpdateTimeLabel(); }

 private:
  void OnPoint(const Message& message);
  void AskReport();
  void ShowGarrison(const Garrison& garrison);
  void UpdateTimeLabel();
  void OnSuperEncampmentBtnClick();
  void OnClickExplain();
  void InfoFunc();

  BaseTitle* title = nullptr;
  WorldPointIcon* icon = nullptr;
  Label *memberLabel = nullptr, *troopLabel = nullptr, *timeLabel = nullptr;
  ProgressBar* bar = nullptr;
  Label* superTimeLabel = nullptr;
  SceneObject* bottom = nullptr;
  Label* activeMoneyLabel = nullptr;
  Button* activeBtn = nullptr;
  RallyRows* grid = nullptr;

  GridClickInfo gridInfo;
};
