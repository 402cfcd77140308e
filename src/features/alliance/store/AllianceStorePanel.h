// The alliance's shop, for honour. Members buy from the stock with their own; managers add to the stock with
// the alliance's.
#pragma once

#include "data/tables/ShopTables.h"
#include "features/alliance/NewAllianceManager.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

struct AllianceStorePanelItemData {
  const ConfShopAlliance::Item* row = nullptr;
  bool isStock = false;   // it is bought for the stock, not from it
  int64_t itemCount = 0;  // in stock
};

class AllianceStorePanelItem : public LoopGridItem<AllianceStorePanelItemData> {
  COMPONENT(AllianceStorePanelItem, LoopGridItem<AllianceStorePanelItemData>, itemCommon, LabName, Unlock,
            Lock, Icon, LabCost, LabLock, LabLimit, ItemClick)
 protected:
  void Show(const AllianceStorePanelItemData& data) override;

 private:
  void ItemClick();

  ItemCommon* itemCommon = nullptr;
  Label *LabName = nullptr, *LabCost = nullptr, *LabLock = nullptr, *LabLimit = nullptr;
  SceneObject *Unlock = nullptr, *Lock = nullptr;
  Image* Icon = nullptr;
};

class AllianceStorePanel : public BasePanel {
  COMPONENT(AllianceStorePanel, BasePanel, baseTab, Page, Icon, LabRes, LoopGrid, LabNo, BtnInfoClick)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  enum ShopType { Stock = 1, Store = 2 };

  void TabClick(int index);
  void Request(ShopType wanted);
  void AskAgain() { Request(asked); }
  void RefreshRes();
  void RefreshItemList();
  void OnRecvStoreInfoChange(const Message& message);
  void OnRecvItemClick(const Message& message);
  void Buy(const AllianceStorePanelItemData& item);
  void Restock(const AllianceStorePanelItemData& item);
  void BtnInfoClick();

  BaseTabNew* baseTab = nullptr;
  SceneObject *Page = nullptr, *LabNo = nullptr;
  Image* Icon = nullptr;
  Label* LabRes = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  ShopType type = Store, asked = Store;  // the page that is shown, and the one that may still be on its way
  std::shared_ptr<pb::GetAllianceShopResp> shop;
  int64_t res = 0;  // the honour that pays here
  std::vector<AllianceStorePanelItemData> loopData;
};
