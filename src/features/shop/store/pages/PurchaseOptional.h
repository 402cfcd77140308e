// The page of the boxes with contents of one's own choice, and the window in which they are picked.
#pragma once

#include "features/shop/store/StoreLines.h"
#include "features/shop/store/pages/PurchaseOptainalManager.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

// Lets the player choose a box on the page and fill it in a separate window. The page remembers
// the chosen box and hands just its type to the window through BoxToFill. The window keeps its own
// list of picks and derives the rows it shows from that. Boxes and awards that can be tapped hold
// the number they send, and finished picks come back through PurchaseOptainalManager, so page and
// window need no pointer to each other.
class PurchaseOptionalBoxItem : public Component {
  COMPONENT(PurchaseOptionalBoxItem, Component, box, selectSpr, addNum, boxName, Select)
 public:
  void Init(const ConfPurchaseOptional::Item& row, bool isChosen);

 private:
  void Select();  // tells "MSG_PURCHASE_OPTIONAL_SELECT_BOX"
  Image* box = nullptr;
  SceneObject* selectSpr = nullptr;
  Label *addNum = nullptr, *boxName = nullptr;
  // Set in Init and sent by Select.
  int boxType = 0;
};

class PurchaseOptionalAwardItem : public Component {
  COMPONENT(PurchaseOptionalAwardItem, Component, addBg, item, awardName)
 public:
  void Init(const ConfPurchaseOptionalShop::Item* award);  // none: an empty place

 private:
  SceneObject* addBg = nullptr;
  ItemCommon* item = nullptr;
  Label* awardName = nullptr;
};

class PurchaseOptional : public PurchaseDetailPanel {
  COMPONENT(PurchaseOptional, PurchaseDetailPanel, openTime, boxs, awards, boxAward, boxAwardRedPoint, change,
            addExp, getTimes, buyBtn, needMoney, AddAward, Buy, GetFreeBox)
 public:
  void Show(int id) override;

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void OnSelectBox(const Message& message);
  void AddAward();
  void Buy();
  void GetFreeBox();

  Label *openTime = nullptr, *addExp = nullptr, *getTimes = nullptr, *needMoney = nullptr;
  UIGrid_SLG *boxs = nullptr, *awards = nullptr;
  Button *boxAward = nullptr, *buyBtn = nullptr;
  SceneObject *boxAwardRedPoint = nullptr, *change = nullptr;  // the latter: of what is picked
  // Refresh looks this type up again among the boxes on offer; -1 means that there is none.
  int selectBoxType = -1;
  // Points into the config table and isn't owned; null while no box is on offer.
  const ConfPurchaseOptional::Item* selectBoxRecord = nullptr;
};

// ---- the window

struct BoxToFill {
  // Ties the argument to its window, so that UIManager::Open needs nothing but a BoxToFill.
  static constexpr UIDataInfo& panel = UIConst::purchaseOptionalSelectAwardPanel;
  int type = 0;
};

struct AwardData {
  // Never null: Refresh takes the address of a table row, and KeyOf and Show rely on that.
  const ConfPurchaseOptionalShop::Item* shopData;
  bool SelStatus;
};

class PurchaseOptionalSelectedAwardItem : public LoopGridItem<AwardData> {
  COMPONENT(PurchaseOptionalSelectedAwardItem, LoopGridItem<AwardData>, item, awardName, selectObj, Select)
 public:
  // The id stays the same when the rows are rebuilt and SelStatus changes.
  static int KeyOf(const AwardData& row) { return row.shopData->Id; }

 protected:
  void Show(const AwardData& row) override;

 private:
  void Select();  // tells "MSG_PURCHASE_OPTIONAL_SELECT_AWARD_INDEX"
  ItemCommon* item = nullptr;
  Label* awardName = nullptr;
  SceneObject* selectObj = nullptr;
  // Copied in Show, since Select isn't given the row.
  int id = 0;
};

class PurchaseOptionalSelectAwardPanel : public PanelWith<BoxToFill> {
  COMPONENT(PurchaseOptionalSelectAwardPanel, PanelWith<BoxToFill>, loopGrid, addItemNum, Confirm)
 protected:
  void OnCreate() override;
  void Show(const BoxToFill& box) override;

 private:
  void Refresh();
  void OnSelect(const Message& message);
  void Confirm();

  UILoopGrid* loopGrid = nullptr;
  Label* addItemNum = nullptr;
  int boxType = 0;
  PurchaseOptainalManager::Picks picks;  // saved once they are confirmed
  // Derived from boxType and picks, and read by the list through its address.
  std::vector<AwardData> rows;
};
