// Where gold and packs are bought: a tab for each group of packs that has some left, and the gold.
#pragma once

#include "features/shop/store/StorePage.h"
#include "features/shop/store/pages/PackPages.h"
#include "ui/widgets/TabBars.h"

class RechargePanel : public PanelWith<RechargePage> {
  COMPONENT(RechargePanel, PanelWith<RechargePage>, baseTab, specials, gold)
 protected:
  void OnCreate() override;
  void Show(const RechargePage& page) override;

 private:
  void OnStoreChanged();
  void ListTabs(size_t chosen);
  void ShowTab(int tab);

  BaseTabNew* baseTab = nullptr;
  PurchaseSpecials* specials = nullptr;
  PurchaseGold* gold = nullptr;
  std::vector<int> groups;  // of packs, in the order of their tabs; the gold follows
  int packToShow = 0;
};
