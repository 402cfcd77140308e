// The caravan market: the merchant who is on offer today, and beside him the pages.
#pragma once

#include "features/alliance/market/MarketPages.h"
#include "ui/BaseUI.h"
#include "ui/widgets/BasePopup.h"

class MarketPanel : public BasePanel {
  COMPONENT(MarketPanel, BasePanel, Title, merchantIcon, merchantName, merchantDes, BtnBuyMerchant, Panel1,
            Panel2, Panel3, BtnBuyClick, BtnQuestionClick)
 public:
  void OnShow(const Args& args) override;

  void ShowPanel1();
  void ShowPanel2();
  void ShowPanel3();
  void SetSelect(MarketManager::Members select);

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void Show(Component* page);
  void ShowMerchant();
  void OnAllianceChanged(const Message& message);
  void OnTradeStarted(const Message& message);
  void OnNewList(const Message& message);
  void BtnBuyClick() { ShowPanel3(); }
  void BtnQuestionClick();

  BaseTitle* Title = nullptr;
  Image* merchantIcon = nullptr;  // the one on offer
  Label *merchantName = nullptr, *merchantDes = nullptr;
  SceneObject* BtnBuyMerchant = nullptr;
  MarketPanelPanel1* Panel1 = nullptr;
  MarketPanelPanel2* Panel2 = nullptr;
  MarketPanelPanel3* Panel3 = nullptr;
  MarketManager::Members Select;  // the places of the next trip
};
