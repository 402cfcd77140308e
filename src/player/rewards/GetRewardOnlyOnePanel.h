// A single reward with its description. When the window goes, it flies to its counter.
#pragma once

#include "player/widgets/ItemCommon.h"
#include "proto/CommonMsg.pb.h"
#include "ui/PanelWith.h"

struct OneReward {
  static constexpr UIDataInfo& panel = UIConst::GetRewardOnlyOnePanel;
  pb::RewardMsg reward;
};

class GetRewardOnlyOnePanel : public PanelWith<OneReward> {
  COMPONENT(GetRewardOnlyOnePanel, PanelWith<OneReward>, ItemCommon, LabName, LabDes)
 protected:
  void Show(const OneReward& won) override;
  void OnDestroy() override;

 private:
  class ItemCommon* ItemCommon = nullptr;
  Label* LabName = nullptr;
  Label* LabDes = nullptr;
};
