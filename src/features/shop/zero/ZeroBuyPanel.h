// The zero-price offer: a tab for each pack, and one for the gold recharged.
#pragma once

#include "data/tables/PurchaseTables.h"
#include "features/shop/store/StoreLines.h"
#include "ui/widgets/TabBars.h"

// Which tab is shown is not stored here but in ZeroBuyManager::count, so code that changes it must
// call Refresh afterwards.
class ZeroBuyPanel : public BasePanel {
  COMPONENT(ZeroBuyPanel, BasePanel, baseTab, timeLabel, upTab, bg_hero, nameLable, heroDesLabel, grid,
            heroBtn, cost, boughtLabel, loopGrid, BtnSendBuyHero, OnClickExplain)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  void ShowRound();
  void ShowTab(int tab);
  void Refresh();
  void ShowOffer(const ConfPurchaseReturn::Item& row);
  void ListRewards();
  void OnPurchase(const Message&);
  void BtnSendBuyHero();
  void OnClickExplain();

  BaseTabNew* baseTab = nullptr;
  TimeCompent* timeLabel = nullptr;
  SceneObject *upTab = nullptr, *heroBtn = nullptr;
  Image* bg_hero = nullptr;
  Label *nameLable = nullptr, *heroDesLabel = nullptr, *cost = nullptr, *boughtLabel = nullptr;
  UIGrid_SLG* grid = nullptr;
  UILoopGrid* loopGrid = nullptr;
  // The index is the tab's number. The rows belong to the config table, not to the panel.
  std::vector<const ConfPurchaseReturn::Item*> offers;  // one for each tab but the last
  // The grid holds this vector's address, so refill it in place and call RefreshData after each
  // change.
  std::vector<StoreLine> rewards;
};
