// Goods at a discount for players whose VIP time runs. Their VIP level unlocks them.
#pragma once

#include "engine/widgets/ProgressBar.h"
#include "features/shop/shelves/ShopPanel.h"

class VipShopPanel : public ShopPanel {
  COMPONENT(VipShopPanel, ShopPanel, curVipLevelContnet, nextVipLevelContnet, canUpGa, maxLevelGa,
            vipPointSlider, vipPointProcess, btnLabel, OpenVipPointShop)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;
  bool IsRefused(const ShopGood& good) const override;
  void Order(int id, int count) override;

 private:
  void RefreshData();
  void ShowLevel();
  void OpenVipPointShop();

  Label *curVipLevelContnet = nullptr, *nextVipLevelContnet = nullptr;
  SceneObject *canUpGa = nullptr, *maxLevelGa = nullptr;  // below the highest level, and on it
  ProgressBar* vipPointSlider = nullptr;
  Label *vipPointProcess = nullptr, *btnLabel = nullptr;
};
