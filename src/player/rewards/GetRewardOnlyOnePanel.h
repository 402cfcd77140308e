// A single reward with its description. When the window goes, it flies to its counter.
#pragma once

#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"

class GetRewardOnlyOnePanel : public BasePanel {
  COMPONENT(GetRewardOnlyOnePanel, BasePanel, ItemCommon, LabName, LabDes)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnDestroy() override;

 private:
  class ItemCommon* ItemCommon = nullptr;
  Label* LabName = nullptr;
  Label* LabDes = nullptr;
};
