// Goods for the coins of the daily trainings. Progress there unlocks them.
#pragma once

#include "features/shop/shelves/ShopPanel.h"

class EventItemShopPanel : public ShopPanel {
  COMPONENT(EventItemShopPanel, ShopPanel)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;
  void Order(int id, int count) override;

 private:
  void RefreshData();
};
