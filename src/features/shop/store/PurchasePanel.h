// The store: a list of what is on offer, and the page of the chosen tab.
#pragma once

#include "features/shop/store/PurchasePages.h"
#include "features/shop/store/StorePage.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

struct PurchaseTabRow {
  const PurchaseTab::Kind* kind;
  bool isChosen;
};

class PurchaseLeftItem : public LoopGridItem<PurchaseTabRow> {
  COMPONENT(PurchaseLeftItem, LoopGridItem<PurchaseTabRow>, chosen, labels, redPoint, SelTrue)
 public:
  void SelTrue();  // tells "MSG_PURCHASETAB_CHANGE"

 protected:
  void Show(const PurchaseTabRow& tab) override;

 private:
  SceneObject* chosen = nullptr;
  std::vector<Label*> labels;  // on the plain and on the chosen tab
  PurchaseRedPointTip* redPoint = nullptr;
  int type = 0;
  bool isChosen = false;
};

class PurchasePanel : public PanelWith<StorePage> {
  COMPONENT(PurchasePanel, PanelWith<StorePage>, detailTr, loopGrid, runLight, BtnInfo, labNo, BtnInfoClick)
 protected:
  void OnCreate() override;
  void Show(const StorePage& page) override;

 private:
  void OnTab(const Message& message);
  void OnStoreChanged();
  void ListTabs();
  void ShowDetailData();
  void ShowMarquee();
  void BtnInfoClick();

  SceneObject *detailTr = nullptr, *BtnInfo = nullptr, *labNo = nullptr;
  UILoopGrid* loopGrid = nullptr;
  PurchaseHorseRunLight* runLight = nullptr;
  std::vector<PurchaseTabRow> Tabs;
  std::map<int, Ref<PurchaseDetailPanel>> AllDetails;  // by type
  int curType = 0, curDetailId = 0;
  std::string marquee;  // that runs
};
