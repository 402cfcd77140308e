// The subscription: its gift for each day, its buffs and its terms.
#pragma once

#include "features/shop/store/StoreLines.h"

class PurchaseSubscription : public PurchaseDetailPanel {
  COMPONENT(PurchaseSubscription, PurchaseDetailPanel, loopGrid_daily, effectGrid, btn_getrewad, labGet,
            btn_buy, labBuy, btn_recover, btngray, subscriptionDes, Buy, GetReward, ShowSubscriptionRoles,
            GrayClick)
 public:
  void Show(int id) override;

 protected:
  void OnCreate() override;

 private:
  void GetDatas();
  void ShowButtons();
  void Buy();
  void GetReward();
  void ShowSubscriptionRoles();
  void GrayClick();
  void OnBound(const Message&);

  UIGrid_SLG *loopGrid_daily = nullptr, *effectGrid = nullptr;
  Button *btn_getrewad = nullptr, *btn_buy = nullptr;
  Label *labGet = nullptr, *labBuy = nullptr, *subscriptionDes = nullptr;
  SceneObject *btn_recover = nullptr, *btngray = nullptr;
  Action whenBound;  // to an account, which this page has asked for
};
