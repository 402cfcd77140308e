// The pages of the store. Each tells of its tab where it lives:
//
//   const PurchaseTab cards{{.type = MonthCard, .order = 110, .page = "PurchaseMonthCard",
//                            .isListed = [] { return SwitchServerData::instance().GetSwitchBool(9); },
//                            .marquee = "purchasehorselight_monthcard", .hasRules = true}};
//
// The page is a layout whose class derives from PurchaseDetailPanel. It is made when its tab is first chosen,
// and `Show` runs each time.
#pragma once

#include "engine/widgets/Label.h"
#include "features/shop/store/UserPurchase.h"
#include "ui/BaseUI.h"

class PurchaseDetailPanel : public Component {
  COMPONENT(PurchaseDetailPanel, Component)
 public:
  BaseUI* purchasePanel = nullptr;  // which shows the page
  virtual void Show(int id) = 0;    // the detail that the store was opened for, 0 for none
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  PurchaseDetailPanel() = default;
  void ResetDepth() const {
    if (purchasePanel) purchasePanel->ResetPanelDepth();
  }
  void ReportOpened() const;  // to the analytics of payments
  // Hears of changes in the store while the page is shown, once a frame at most.
  template<class T>
  void RefreshOn(std::initializer_list<std::string_view> messages, void (T::*refresh)()) {
    Refresher::On(static_cast<T*>(this), messages, refresh);
  }
};

class PurchaseTab {
 public:
  struct Kind {
    PurchaseType type;
    int order;  // within the store, the lowest first
    std::string_view page;
    bool (*isListed)();
    std::string_view marquee = {};              // the key of the line that runs above the page
    std::string (*currentMarquee)() = nullptr;  // the text itself, where it depends on what is on offer
    bool hasRules = false;                      // the text "purchase_des_" and the type's number
    std::string (*title)() = nullptr;           // none: the text "purchase_type_" and the type's number
  };
  explicit PurchaseTab(const Kind& kind);
  static const std::vector<Kind>& All();  // by order
  static const Kind* Of(int type);
};

// How many things can be claimed under a tab or behind a button.
class PurchaseRedPointTip : public Component {
  COMPONENT(PurchaseRedPointTip, Component)
 public:
  void InitType(int type);

 protected:
  void OnCreate() override;

 private:
  void RefreshData(const Message&) { Refresh(); }
  void Refresh();
  int questType = 0;
};

// A line of text that runs through a frame, again and again.
class PurchaseHorseRunLight : public Component {
  COMPONENT(PurchaseHorseRunLight, Component, pre, next)
 public:
  void InitLight(const std::string& text);

 private:
  Label *pre = nullptr, *next = nullptr;  // one follows the other
};
