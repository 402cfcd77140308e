// What a VIP level's box holds, and what the daily chest has brought.
#pragma once

#include "features/shop/vip/VipBox.h"
#include "player/rewards/GetRewardPanelItem.h"
#include "proto/GeneralMsg.pb.h"
#include "ui/widgets/BasePopup.h"

// Declares the popups that open from a VipLevelBox and from the server's message about the daily
// points. Both receive their data through Show. VipBoxPanel passes its data on to a VipBox, while
// VipPointPanel just prints the numbers.
class VipBoxPanel : public PanelWith<VipLevelBox> {
  COMPONENT(VipBoxPanel, PanelWith<VipLevelBox>, Popup, ItemGrid, box)
 protected:
  void OnCreate() override;
  void Show(const VipLevelBox& shown) override;

 private:
  BasePopup* Popup = nullptr;
  UIGrid_SLG* ItemGrid = nullptr;
  VipBox* box = nullptr;
};

// The message itself is the argument, so today's and tomorrow's points are shown as the server
// sent them, with nothing worked out here.
class VipPointPanel : public PanelWith<pb::VipPointRewardMsg> {
  COMPONENT(VipPointPanel, PanelWith<pb::VipPointRewardMsg>, LabTodayPoint, LabDay, LabTomorrowPoint)
 protected:
  void Show(const pb::VipPointRewardMsg& points) override;

 private:
  Label *LabTodayPoint = nullptr, *LabDay = nullptr, *LabTomorrowPoint = nullptr;
};
