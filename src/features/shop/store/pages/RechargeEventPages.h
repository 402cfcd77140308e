// The pages of the events that reward recharging. Each record of the server is a goal with its progress.
#pragma once

#include "data/tables/PurchaseTables.h"
#include "features/shop/store/StoreLines.h"

// One line for each goal, with the way to the gold until it is reached.
class RechargeGoalsPage : public StoreListPage {
  COMPONENT(RechargeGoalsPage, StoreListPage)
 protected:
  RechargeGoalsPage(PurchaseType type, UserPurchase::EventType event, bool toGold)
      : type(type), event(event), toGold(toGold) {}
  // False for a goal that the tables don't know.
  virtual bool Describe(const pb::RechargeActData& record, StoreLine& line) const = 0;
  std::vector<StoreLine> Lines() const override;
  int EndTime() const override;

 private:
  PurchaseType type;
  UserPurchase::EventType event;
  bool toGold;  // the recharge panel opens with its gold
};

// So many purchases of one product.
class PurchaseRebate1 : public RechargeGoalsPage {
  COMPONENT(PurchaseRebate1, RechargeGoalsPage)
 public:
  PurchaseRebate1() : RechargeGoalsPage(REBATE_1, UserPurchase::Rebate1Type, true) {}

 protected:
  bool Describe(const pb::RechargeActData& record, StoreLine& line) const override;
};

// So much gold bought.
class PurchaseRebate2 : public RechargeGoalsPage {
  COMPONENT(PurchaseRebate2, RechargeGoalsPage)
 public:
  PurchaseRebate2() : RechargeGoalsPage(REBATE_2, UserPurchase::Rebate2Type, false) {}

 protected:
  using RechargeGoalsPage::RechargeGoalsPage;
  bool Describe(const pb::RechargeActData& record, StoreLine& line) const override;
};

// The same with a single small goal.
class PurchaseSmall : public PurchaseRebate2 {
  COMPONENT(PurchaseSmall, PurchaseRebate2)
 public:
  PurchaseSmall() : PurchaseRebate2(SMALL, UserPurchase::SmallType, false) {}

 protected:
  std::vector<StoreLine> Lines() const override;
};

// Each day has a free part and one that is bought.
struct ContinuousDay {
  int day;
  StoreLine free, paid;
};

class PurchaseContinuousItem : public LoopGridItem<ContinuousDay> {
  COMPONENT(PurchaseContinuousItem, LoopGridItem<ContinuousDay>, Day, free, paid)
 public:
  static int KeyOf(const ContinuousDay& row) { return row.day; }

 protected:
  void Show(const ContinuousDay& row) override;

 private:
  Label* Day = nullptr;
  StoreRow *free = nullptr, *paid = nullptr;
};

class PurchaseContinuous : public PurchaseDetailPanel {
  COMPONENT(PurchaseContinuous, PurchaseDetailPanel, list, LabTime)
 public:
  void Show(int id) override;

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void MoveToToday();
  std::vector<ContinuousDay> days;
  std::pair<int, int> today;  // the round's end and the day whose free part was shown last
  UILoopGrid* list = nullptr;
  TimeCompent* LabTime = nullptr;
};
