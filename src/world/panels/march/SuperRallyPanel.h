// Asks how a rally whose order is ready shall be begun: as it is, or for gold as a super rally.
#pragma once

#include "engine/widgets/Label.h"
#include "proto/WorldMsg.pb.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class SuperRallyPanel : public BasePanel {
  COMPONENT(SuperRallyPanel, BasePanel, popup, moneyLabel, OnRallyBtnClick, OnSuperRallyBtnClick)
 public:
  void OnShow(const Args& args) override;  // the order

 private:
  void OnRallyBtnClick();
  void OnSuperRallyBtnClick();
  void Leave();

  BasePopup* popup = nullptr;
  Label* moneyLabel = nullptr;
  pb::WorldMarchReq req;
};
