// A pack that the store recommends, as a large card: in a window of its own, and one after another on a page.
#pragma once

#include "features/shop/store/StoreLines.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePage.h"
#include "world/panels/monsters/FigureView.h"

// Fills a card from a pack and lets the player buy it; the window and the page below each own such
// a card and decide which pack it shows. The window remembers an id and looks the pack up at each
// update. The page holds a list of packs with an index, and both arrows and drags end in Turn. A
// card must be filled by ShowDataInfo before Buy has an id to work with.
class PurchaseRecommendItem : public Component {
  COMPONENT(PurchaseRecommendItem, Component, picture, figure, tag, discount, tittle, left, gold2, desc,
            itemGrid, alliance, allianceGrid, limit, btnPreLabel, btnlabel, Buy, AskForOffers)
 public:
  bool ShowDataInfo(const pb::ExchangeMsg& pack);  // false for one that the tables don't know
  bool IsOptional(std::string_view) const override { return true; }

 private:
  void Buy();
  void AskForOffers() { UserPurchase::instance().GetPurchaseData(); }

  int id = 0;
  Image* picture = nullptr;
  FigureView* figure = nullptr;
  SceneObject* tag = nullptr;
  Label *tittle = nullptr, *discount = nullptr, *gold2 = nullptr, *desc = nullptr, *limit = nullptr;
  Label *btnPreLabel = nullptr, *btnlabel = nullptr;
  TimeCompent* left = nullptr;
  UIGrid_SLG *itemGrid = nullptr, *allianceGrid = nullptr;
  SceneObject* alliance = nullptr;
};

struct RecommendedPack {
  static constexpr UIDataInfo& panel = UIConst::purchaseRecommendItemPanel;
  int id = 0;
  // Reads the first argument without a test, so the list must hold at least the id of the pack.
  static RecommendedPack From(const Args& args) { return {static_cast<int>(args[0].ToInt())}; }
};

class PurchaseRecommendItemPanel : public PanelWith<RecommendedPack> {
  COMPONENT(PurchaseRecommendItemPanel, PanelWith<RecommendedPack>, card)
 protected:
  void OnCreate() override;
  void Show(const RecommendedPack& shown) override;

 private:
  void ShowDataInfo();

  PurchaseRecommendItem* card = nullptr;
  int id = 0;
};

class PurchaseRecommend : public PurchaseDetailPanel {
  COMPONENT(PurchaseRecommend, PurchaseDetailPanel, card, points, preBtn, nextBtn, PreClick, NextClick)
 public:
  void Show(int id) override;

 protected:
  void OnCreate() override;

 private:
  void GetDatas();
  // Redraws the card, arrows and points, and clamps the index, so the clicks below needn't know
  // whether they are at an end.
  void Turn(int by);
  void PreClick() { Turn(-1); }
  void NextClick() { Turn(1); }
  // Starts each drag from zero; OnDrag adds the steps up and OnDragEnd judges the sum.
  void OnDragStart(Collider*) { dragged = 0; }
  void OnDrag(Collider*, Vector2 way) { dragged += way.x; }
  void OnDragEnd(Collider*);

  // Replaced as a whole at each update, after which Turn has to bring curIndex back into range.
  std::vector<Pack> RecommendExchangeMsgs;
  // Between 0 and the last card after each Turn, and 0 when there are none.
  int curIndex = 0;
  float dragged = 0;
  PurchaseRecommendItem* card = nullptr;
  BasePage* points = nullptr;
  SceneObject *preBtn = nullptr, *nextBtn = nullptr;
};
