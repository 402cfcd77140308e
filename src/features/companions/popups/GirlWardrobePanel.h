// The companions' shop, which has new goods every few hours, and the pieces that the player holds.
#pragma once

#include "engine/widgets/Button.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"
#include "ui/widgets/TabBars.h"

// One good in the shop. The price is kept as numbers beside its labels, because a tap chooses the
// way of paying from them.
class GirlWardrobePanelPanel1Item : public Component {
  COMPONENT(GirlWardrobePanelPanel1Item, Component, ItemCommon, LabName, IconCost, LabCost, btnBuy, BtnClick)
 public:
  void Init(int newShopId);
  // Changes the button alone, so it can run after each purchase without moving the row.
  void ShowSold();

 private:
  void BtnClick();

  ::ItemCommon* ItemCommon = nullptr;
  Label* LabName = nullptr;
  Image* IconCost = nullptr;
  Label* LabCost = nullptr;
  Button* btnBuy = nullptr;
  // The good's row in ConfBeautyShop, and its price as a RewardIds type and an amount.
  int shopId = 0, costType = 0, costValue = 0;
};

// The shop's half. Init runs each time its tab is chosen, so it must bear being repeated.
class GirlWardrobePanelPanel1 : public Component {
  COMPONENT(GirlWardrobePanelPanel1, Component, LabTime, Grid)
 public:
  void Init();

 protected:
  void OnCreate() override;

 private:
  void RefreshList();
  // Touches only the time label, so the timer can call it without rebuilding the rows.
  void SecUpdate();
  void OnBought(const Message& message);
  void OnRenewed(const Message& message);

  Label* LabTime = nullptr;
  UIGrid_SLG* Grid = nullptr;
};

// One piece held. It gets just the id, and finds the name, colour and count itself.
class GirlWardrobePanelPanel2Item : public LoopGridItem<int> {
  COMPONENT(GirlWardrobePanelPanel2Item, LoopGridItem<int>, ItemCommon, LabName, LabDes)
 protected:
  void Show(const int& piece) override;

 private:
  ::ItemCommon* ItemCommon = nullptr;
  Label *LabName = nullptr, *LabDes = nullptr;
};

class GirlWardrobePanelPanel2 : public Component {
  COMPONENT(GirlWardrobePanelPanel2, Component, NoEquip, LoopGrid)
 public:
  void Init();

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();

  // Shown when loopData comes back empty.
  SceneObject* NoEquip = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  std::vector<int> loopData;
};

// Tab 0 belongs to Panel1 and tab 1 to Panel2; the one not chosen is inactive.
class GirlWardrobePanel : public BasePanel {
  COMPONENT(GirlWardrobePanel, BasePanel, Popup, Tabs, Panel1, Panel2)
 public:
  void OnShow(const Args& args) override;

 private:
  void ShowTab(int tab);

  BasePopup* Popup = nullptr;
  BaseSimpleTab* Tabs = nullptr;
  GirlWardrobePanelPanel1* Panel1 = nullptr;
  GirlWardrobePanelPanel2* Panel2 = nullptr;
};
