// The items that the player has, on five tabs, and the one that he has chosen: what it does, and the button
// that uses it.
#pragma once

#include "player/UserItem.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/TabBars.h"

class BagPanel : public BasePanel {
  COMPONENT(BagPanel, BasePanel, baseTab, bagGrid, selItemIcon, selItemName, selItemDes, havedtemValue,
            noItems, itemDetail, canbatchuse, tweenTr, baseBar, btnMax, useRow, btnUseLabel, MaxNum, UseItem)
 public:
  // Items gained since the player last looked: of one tab, or of all.
  static int64_t CountNew(int bagType = 0);

  void OnShow(const Args& args) override;
  void Select(int id);
  bool IsSelected(int id) const { return id == selected; }
  void MaxNum();  // all of them, and back to one
  void UseItem();

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  void ShowItems(int tab);
  void RefreshData();
  void ListItems();
  void ForgetNew();  // of those that are shown
  void ShowNewOnTabs();
  void ShowItemDetail();

  BaseTabNew* baseTab = nullptr;
  UILoopGrid* bagGrid = nullptr;
  ItemCommon* selItemIcon = nullptr;
  Label *selItemName = nullptr, *selItemDes = nullptr, *havedtemValue = nullptr;
  SceneObject *noItems = nullptr, *itemDetail = nullptr;
  SceneObject* canbatchuse = nullptr;  // says that several can be used at once
  SceneObject* tweenTr = nullptr;      // slides in
  BaseBar* baseBar = nullptr;
  Button* btnMax = nullptr;
  SceneObject* useRow = nullptr;  // while it can be used from here
  Label* btnUseLabel = nullptr;

  std::vector<int> items;  // on the shown tab, by their ids
  int shownTab = -1;
  int selected = 0;  // item; 0: none
  UserItem shown;    // as its detail tells
};

class BagItem : public LoopGridItem<int> {
  COMPONENT(BagItem, LoopGridItem<int>, item, newAdd, SelItem)
 public:
  void SelItem();

 protected:
  void Show(const int& id) override;

 private:
  ItemCommon* item = nullptr;
  SceneObject* newAdd = nullptr;
};
