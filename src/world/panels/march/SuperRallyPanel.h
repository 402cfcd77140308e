// Asks how a rally whose order is ready shall be begun: as it is, or for gold as a super rally.
#pragma once

#include "engine/widgets/Label.h"
#include "proto/WorldMsg.pb.h"
#include "ui/PanelWith.h"

class SuperRallyPanel : public PanelWith<pb::WorldMarchReq> {
  COMPONENT(SuperRallyPanel, PanelWith<pb::WorldMarchReq>, moneyLabel, OnRallyBtnClick, OnSuperRallyBtnClick)
 public:
  void Show(const pb::WorldMarchReq& order) override;

 private:
  void OnRallyBtnClick();
  void OnSuperRallyBtnClick();
  void Leave();

  Label* moneyLabel = nullptr;
  pb::WorldMarchReq req;
};
