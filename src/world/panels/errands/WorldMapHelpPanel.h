// Reinforces an ally's city, or a tower or the throne that the alliance holds: how many soldiers are there,
// and how many fit in.
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"
#include "world/GridClickInfo.h"

class WorldMapHelpPanel : public BasePanel {
  COMPONENT(WorldMapHelpPanel, BasePanel, popup, checkBtn, sendBtn, selfSendBtn, numLabel, bar,
            OnCheckBtnClick, OnSendBtnClick)
 public:
  void OnShow(const Args& args) override;  // the tile
  void OnCheckBtnClick();                  // whose soldiers they are
  void OnSendBtnClick();

 private:
  int PointType() const;

  BasePopup* popup = nullptr;
  SceneObject *checkBtn = nullptr, *sendBtn = nullptr, *selfSendBtn = nullptr;
  Label* numLabel = nullptr;
  ProgressBar* bar = nullptr;

  GridClickInfo gridInfo;
};
