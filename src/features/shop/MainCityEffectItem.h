// One good of a quick shop: the player uses what he has of it, or buys it, at once into use where the shop
// says so. Goods for a hero go to him.
#pragma once

#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/LoopGridBaseItem.h"

class MainCityEffectItem : public LoopGridItem<const ConfShopQuick::Item*> {
  COMPONENT(MainCityEffectItem, LoopGridItem<const ConfShopQuick::Item*>, label_name, label_des, shopItem,
            btn_haved, btn_nothaved, costIcon, label_gold, UseItem, BuyItem)
 public:
  static int Owned(const ConfShopQuick::Item& row);

 protected:
  void Show(const ConfShopQuick::Item* const& row) override;

 private:
  class QuickShop& Shop() const;
  const ConfItem::Item* Good() const;
  int AmountOfOne() const;  // what one of the items gives
  bool IsLocked() const;    // a shield that may not begin yet; tells the player
  void UnlessRunning(std::function<void()> action) const;
  void WithRoomFor(int count, std::function<void()> action) const;  // in the hero's levels

  void UseItem();
  void Use(int count) const;
  void BuyItem();
  void Buy() const;

  Label *label_name = nullptr, *label_des = nullptr;
  ItemCommon* shopItem = nullptr;
  Button *btn_haved = nullptr, *btn_nothaved = nullptr;
  Image* costIcon = nullptr;
  Label* label_gold = nullptr;
  const ConfShopQuick::Item* mShopData = nullptr;
};
