// Reinforces an ally's city, or a tower or the throne that the alliance holds: how many soldiers are there,
// and how many fit in.
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "ui/PanelWith.h"
#include "world/GridClickInfo.h"

class WorldMapHelpPanel : public PanelWith<GridClickInfo> {
  COMPONENT(WorldMapHelpPanel, PanelWith<GridClickInfo>, checkBtn, sendBtn, selfSendBtn, numLabel, bar,
            OnCheckBtnClick, OnSendBtnClick)
 public:
  void Show(const GridClickInfo& tile) override;
  void OnCheckBtnClick();  // whose soldiers they are
  void OnSendBtnClick();

 private:
  int PointType() const;

  SceneObject *checkBtn = nullptr, *sendBtn = nullptr, *selfSendBtn = nullptr;
  Label* numLabel = nullptr;
  ProgressBar* bar = nullptr;

  GridClickInfo gridInfo;
  int64_t room = 0;  // soldiers that still fit in
};
