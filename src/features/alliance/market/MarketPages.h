// The pages of the caravan market: one plans a trip, one chooses its places, and one sells merchants.
#pragma once

#include "engine/widgets/Button.h"
#include "features/alliance/market/MarketManager.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/lists/UILoopGrid.h"

// A place of the trip, or one that can be chosen.
struct MarketPanelDataItem {
  MarketManager::Member AllianceMember;  // none: still free
  int Panel1Index = 0;                   // its number on the trip, from 1; 0 for a choice
};

class MarketPanelItem : public LoopGridItem<MarketPanelDataItem> {
  COMPONENT(MarketPanelItem, LoopGridItem<MarketPanelDataItem>, place, fort, photo, nameLabel, positionLabel,
            caravanLabel, merchant, selected, lock, lockLabel, add, ItemClick, GotoPosition)
 protected:
  void OnCreate() override;
  void Show(const MarketPanelDataItem& data) override;

 private:
  void ShowPlace(const pb::AllianceMember& member);
  void ShowSelected();
  void ItemClick();
  void GotoPosition();

  SceneObject *place = nullptr, *fort = nullptr;
  GeneralPhoto* photo = nullptr;
  Label *nameLabel = nullptr, *positionLabel = nullptr, *caravanLabel = nullptr;
  Image* merchant = nullptr;  // one that the player could win there
  SceneObject *selected = nullptr, *lock = nullptr, *add = nullptr;
  Label* lockLabel = nullptr;
  MarketManager::Member member;
  int slot = 0;
};

// Plans a trip and sends the caravan.
class MarketPanelPanel1 : public Component {
  COMPONENT(MarketPanelPanel1, Component, alliance, noAlliance, countLabel, timeLabel, grid, BtnGoClick,
            BtnAllianceClick)
 public:
  void Init(const MarketManager::Members& select);
  bool HasPlaces() const { return alliance->IsActiveSelf(); }  // none for a player without an alliance

 protected:
  void OnCreate() override;

 private:
  void ShowTime();
  void BtnGoClick();
  void WarnOfLongTrip();
  void Go();
  void BtnAllianceClick();

  SceneObject *alliance = nullptr, *noAlliance = nullptr;
  Label *countLabel = nullptr, *timeLabel = nullptr;
  UILoopGrid* grid = nullptr;
  std::vector<MarketPanelDataItem> rows;
  MarketManager::Members trip;
  int time = 0;  // that it takes, in seconds
};

// Chooses the places.
class MarketPanelPanel2 : public Component {
  COMPONENT(MarketPanelPanel2, Component, countLabel, grid, none, btnSelect, BtnSelectClick, BtnConfirmClick)
 public:
  void Init(MarketManager::Members select);
  bool IsSelect(const MarketManager::Member& member) const;

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnSelect(const Message& message);
  void ShowCount();
  void BtnSelectClick();
  void BtnConfirmClick();

  Label* countLabel = nullptr;
  UILoopGrid* grid = nullptr;
  SceneObject* none = nullptr;
  Button* btnSelect = nullptr;
  std::vector<MarketPanelDataItem> rows;
  MarketManager::Members tempSelect;
  int maxCount = 0;
  bool doFunc1 = true;  // the quick choice fills up next, else it clears
};

class BuyMerchantItem : public LoopGridItem<int> {
  COMPONENT(BuyMerchantItem, LoopGridItem<int>, icon, nameLabel, desLabel, owned, btnBuy, priceLabel,
            BtnBuyClick)
 protected:
  void Show(const int& id) override;

 private:
  void BtnBuyClick();

  Image* icon = nullptr;
  Label *nameLabel = nullptr, *desLabel = nullptr, *priceLabel = nullptr;
  SceneObject *owned = nullptr, *btnBuy = nullptr;
  int merchantId = 0, price = 0;
};

// Sells merchants.
class MarketPanelPanel3 : public Component {
  COMPONENT(MarketPanelPanel3, Component, timeLabel, grid)
 public:
  void Init();
  void ShowTime();

 protected:
  void OnCreate() override;

 private:
  void Refresh() { grid->RefreshData(); }  // who is hired keeps his place until the page is opened again

  Label* timeLabel = nullptr;
  UILoopGrid* grid = nullptr;
  std::vector<int> merchants;
};
