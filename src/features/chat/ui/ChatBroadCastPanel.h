// Offers to buy what a broadcast takes, for this one.
#pragma once

#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

struct BroadCastOffer {
  static constexpr UIDataInfo& panel = UIConst::ChatBroadCastPanel;
  std::function<void()> send;  // once it has been paid
};

class ChatBroadCastPanel : public PanelWith<BroadCastOffer> {
  COMPONENT(ChatBroadCastPanel, PanelWith<BroadCastOffer>, basePopup, itemCommon, lblDesc, lblGold, BuyAndUse)
 protected:
  void Show(const BroadCastOffer& offer) override;

 private:
  void BuyAndUse();

  BasePopup* basePopup = nullptr;
  ItemCommon* itemCommon = nullptr;
  Label *lblDesc = nullptr, *lblGold = nullptr;
  std::function<void()> send;
};
