// In a shop for a resource: the pack on offer that brings more of it, for money. Hidden while there is none.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/shop/store/UserPurchase.h"

class PackAdvert : public Component {
  COMPONENT(PackAdvert, Component, purchaseIcon, purchaseName, purchaseDes, purchaseTime, purchasePrice,
            BuyPurchase, ShowPurchasePanel)
 public:
  // The pack's type, 0 for none, and the resource that it brings.
  void Init(int newBundleType, int newResource);

 protected:
  void OnStart() override;

 private:
  void ShowPurchase();
  void ShowTime();
  void BuyPurchase();
  void ShowPurchasePanel();

  Image* purchaseIcon = nullptr;
  Label *purchaseName = nullptr, *purchaseDes = nullptr, *purchaseTime = nullptr, *purchasePrice = nullptr;
  int bundleType = 0, resource = 0;
  int askedAt = 0;  // the end of an offer, for which the list has been asked for
  Pack pack;
};
