// The goals of the event that gives something back for gold spent.
#pragma once

#include "features/shop/store/StoreLines.h"

class PurchaseRebateCostGold : public StoreListPage {
  COMPONENT(PurchaseRebateCostGold, StoreListPage)
 protected:
  void OnCreate() override;
  std::vector<StoreLine> Lines() const override;
  int EndTime() const override;
};
