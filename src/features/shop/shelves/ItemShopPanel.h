// The general store, with four tabs of goods.
#pragma once

#include "features/shop/shelves/ShopPanel.h"
#include "ui/widgets/TabBars.h"

class ItemShopPanel : public ShopPanel {
  COMPONENT(ItemShopPanel, ShopPanel, baseTab)
 public:
  void OnShow(const Args& args) override;

 protected:
  void Order(int id, int count) override;

 private:
  void ShowItems(int tab);
  BaseTabNew* baseTab = nullptr;
};
