// A single reward with its description. When the window goes, it flies to its counter.
#pragma once

#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class GetRewardOnlyOnePanel : public BasePanel {
  COMPONENT(GetRewardOnlyOnePanel, BasePanel, Popup, ItemCommon, LabName, LabDes)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnDestroy() override;

 private:
  BasePopup* Popup = nullptr;
  class ItemCommon* ItemCommon = nullptr;
  Label* LabName = nullptr;
  Label* LabDes = nullptr;
};
