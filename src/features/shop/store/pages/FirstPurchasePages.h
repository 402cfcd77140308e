// Two offers that stand alone: the first purchase, and the second builder. One without a price is earned by
// recharging.
#pragma once

#include "features/shop/store/StoreLines.h"

class FigureView;

class SingleOfferPage : public PurchaseDetailPanel {
  COMPONENT(SingleOfferPage, PurchaseDetailPanel, pre, figure, loopGrid, des1, des2, des3, barValue, btn_buy,
            btn_buyLabel, btn_get, btn_geted, Buy, GetReward)
 public:
  void Show(int id) override;

 protected:
  explicit SingleOfferPage(PurchaseType type = FIRSTRECHARGE) : type(type) {}
  void OnCreate() override;

 private:
  void GetDatas();
  void Buy();
  void GetReward();

  PurchaseType type;
  Pack pack;
  Image* pre = nullptr;
  FigureView* figure = nullptr;  // instead of it: who comes with the pack
  UIGrid_SLG* loopGrid = nullptr;
  Label *des1 = nullptr, *des2 = nullptr, *des3 = nullptr;
  Label *barValue = nullptr, *btn_buyLabel = nullptr;
  SceneObject *btn_buy = nullptr, *btn_get = nullptr, *btn_geted = nullptr;
};

class PurchaseFirst : public SingleOfferPage {
  COMPONENT(PurchaseFirst, SingleOfferPage)
};

class PurchaseBuildingQueue : public SingleOfferPage {
  COMPONENT(PurchaseBuildingQueue, SingleOfferPage)
 public:
  PurchaseBuildingQueue() : SingleOfferPage(BUILDINGQUEUE) {}
};
