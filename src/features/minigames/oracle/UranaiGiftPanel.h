// Choosing the gifts of the next fortunes: so many of each kind.
#pragma once

#include "engine/widgets/Button.h"
#include "features/minigames/oracle/UranaiManager.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"

class UranaiGiftPanelLeftItem : public Component {
  COMPONENT(UranaiGiftPanelLeftItem, Component, Select, LabTitle, LabCount, ItemClick)
 public:
  void Init(const ConfPurchaseFreeDraw::Item& newKind);
  void Refresh();
  void ItemClick();

 private:
  SceneObject* Select = nullptr;
  Label *LabTitle = nullptr, *LabCount = nullptr;
  // Points into the config table; Init sets it, and has to run before Refresh or ItemClick, which
  // read it unchecked.
  const ConfPurchaseFreeDraw::Item* kind = nullptr;
};

class UranaiGiftPanelMiddleItem : public LoopGridItem<UranaiManager::Gift> {
  COMPONENT(UranaiGiftPanelMiddleItem, LoopGridItem<UranaiManager::Gift>, icon, Select, ItemClick)
 protected:
  void Show(const UranaiManager::Gift& row) override;

 private:
  void ItemClick();
  ItemCommon* icon = nullptr;
  SceneObject* Select = nullptr;
  // The row this cell shows at the moment. Show replaces it whenever the grid gives the cell
  // another gift.
  UranaiManager::Gift gift = nullptr;
};

class UranaiGiftPanel : public BasePanel {
  COMPONENT(UranaiGiftPanel, BasePanel, GridLeft, GridMiddle, GridRight, LabChosen, BtnConfirm, Confirm)
 public:
  void OnShow(const Args& args) override;
  // Sets curType and refills gifts before it redraws, because the entries read both while they are
  // drawn.
  void ChooseKind(int kind);
  void Choose(UranaiManager::Gift gift);  // or not any more
  int CurType() const { return curType; }
  bool IsChosen(int gift) const { return std::ranges::count(selectGift, gift) > 0; }
  int CountOf(int kind) const;  // chosen

 protected:
  void OnCreate() override;

 private:
  void Refresh();
  void Confirm();
  void OnTable(const Message& message);

  UIGrid_SLG *GridLeft = nullptr, *GridRight = nullptr;
  UILoopGrid* GridMiddle = nullptr;
  Label* LabChosen = nullptr;
  Button* BtnConfirm = nullptr;
  int curType = 0;
  // Ids in the order of choosing, which is also their order in GridRight. No id stands here twice,
  // since Choose takes a second tap as giving the gift back.
  std::vector<int> selectGift;
  // GridMiddle gets the address of this vector in OnCreate, so it is refilled in place, and
  // RefreshData must follow each change.
  std::vector<UranaiManager::Gift> gifts;  // of the current kind
};
