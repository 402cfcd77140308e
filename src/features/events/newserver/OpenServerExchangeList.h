// What the badges of a kingdom's first days buy.
#pragma once

#include "engine/widgets/Button.h"
#include "features/events/newserver/OpenServerManager.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"

// A row for one offer. What can be bought is judged in Show, so the row has to be redrawn when
// badges, VIP level or the number left change.
class OpenExchangeItem : public LoopGridItem<OpenExchangeItemVO> {
  COMPONENT(OpenExchangeItem, LoopGridItem<OpenExchangeItemVO>, rewards, left, vip, btnExchange, price,
            Exchange)
 public:
  // The offer's config id identifies it even if its place in the list changes.
  static int64_t KeyOf(const OpenExchangeItemVO& offer) { return offer.item->Id; }

 protected:
  void Show(const OpenExchangeItemVO& offer) override;

 private:
  void Exchange();
  UIGrid_SLG* rewards = nullptr;
  Label *left = nullptr, *vip = nullptr, *price = nullptr;
  Button* btnExchange = nullptr;
};

// Needs the manager's record: without one it closes itself as soon as it is shown.
class OpenServerExchangeList : public BasePanel {
  COMPONENT(OpenServerExchangeList, BasePanel, badges, list)
 public:
  void OnShow(const Args&) override;

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void Restock();
  Label* badges = nullptr;
  UILoopGrid* list = nullptr;
  // A copy, so the rows do not hang on a record that the manager may replace.
  std::vector<OpenExchangeItemVO> offers;
};
