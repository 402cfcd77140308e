// The pages that list packs: gold, the specials of the recharge panel, the daily ones, the cards and the
// fund.
#pragma once

#include "features/shop/store/StoreLines.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

class PurchaseGold : public StoreListPage {
  COMPONENT(PurchaseGold, StoreListPage)
 protected:
  std::vector<StoreLine> Lines() const override;
};

// The packs of one group, or those that are recommended.
class PurchaseSpecials : public StoreListPage {
  COMPONENT(PurchaseSpecials, StoreListPage)
 public:
  static constexpr int kRecommended = -1;
  void Show(int group) override;
  void ShowPack(int group, int packId);  // and moves there

 protected:
  std::vector<StoreLine> Lines() const override;

 private:
  int group = kRecommended;
};

class PurchaseSpecialsDaily : public StoreListPage {
  COMPONENT(PurchaseSpecialsDaily, StoreListPage, chest, redPoint, subscriptionBtn, GetDailyreward,
            OpenSubscription)
 protected:
  std::vector<StoreLine> Lines() const override;
  void ShowHeader() override;

 private:
  void GetDailyreward();
  void OpenSubscription();
  Button *chest = nullptr, *subscriptionBtn = nullptr;
  SceneObject* redPoint = nullptr;
};

class PurchaseMonthCard : public StoreListPage {
  COMPONENT(PurchaseMonthCard, StoreListPage)
 protected:
  std::vector<StoreLine> Lines() const override;
};

// What a card gives at once, and what each day.
struct CardDetails {
  static constexpr UIDataInfo& panel = UIConst::PurchaseMonthCardDetailPanel;
  int id = 0;
};
class PurchaseMonthCardDetailPanel : public PanelWith<CardDetails> {
  COMPONENT(PurchaseMonthCardDetailPanel, PanelWith<CardDetails>, basePopup, imItem, dailyItems)
 protected:
  void Show(const CardDetails& card) override;

 private:
  BasePopup* basePopup = nullptr;
  UIGrid_SLG *imItem = nullptr, *dailyItems = nullptr;
};

// Bought once; then each castle level that it names pays.
class PurchaseFund : public StoreListPage {
  COMPONENT(PurchaseFund, StoreListPage, btn_buy, buygold, btn_buyed, buyinfo, Buy)
 public:
  void Show(int id) override;

 protected:
  std::vector<StoreLine> Lines() const override;
  void ShowHeader() override;

 private:
  void Buy();
  SceneObject *btn_buy = nullptr, *btn_buyed = nullptr;
  Label *buygold = nullptr, *buyinfo = nullptr;
};
