// The shops whose goods stand on shelves, each with its price, its limit and a button: the VIP shop, the item
// shop and the training shop.
//
//   class ItemShopPanel : public ShopPanel {
//     COMPONENT(ItemShopPanel, ShopPanel)
//     void Order(int id, int count) override;  // asks the server, and then TellBought()
//
// A shop fills `goods` from the rows of its table and says what keeps the player from buying one.
#pragma once

#include "data/tables/Cells.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "world/panels/monsters/FigureView.h"

struct ShopGood {
  static constexpr int kNoLimit = 99;  // of one purchase

  template<class Row>
  explicit ShopGood(const Row& row) : id(row.Id), itemId(row.ItemId), num(row.Num), price(&row.Price) {}

  int id;  // of its row, which orders name
  int itemId, num;
  const sintint* price;
  int most = kNoLimit;     // that the player can still buy
  std::string limit = {};  // what he reads of that
  std::string lock = {};   // what he has to reach first; empty: nothing
  std::string discount = {}, discountBadge = {};
};

class ShopItem : public LoopGridItem<ShopGood> {
  COMPONENT(ShopItem, LoopGridItem<ShopGood>, shopItem, label_name, label_des, label_limit, sprite_discount,
            label_discount, costIcon, label_gold, btn_Buy, Buy)
 public:
  static int64_t KeyOf(const ShopGood& good) { return good.id; }

 protected:
  void Show(const ShopGood& good) override;

 private:
  void Buy();

  ItemCommon* shopItem = nullptr;
  Label *label_name = nullptr, *label_des = nullptr, *label_limit = nullptr;
  Image* sprite_discount = nullptr;
  Label* label_discount = nullptr;
  Image* costIcon = nullptr;
  Label* label_gold = nullptr;
  SceneObject* btn_Buy = nullptr;
};

class ShopPanel : public BasePanel {
  COMPONENT(ShopPanel, BasePanel, goodsGrid, resetTime, model)
 public:
  // Asks how many, and then for the gold or whatever they cost.
  void Buy(const ShopGood& good);
  // Not all have goods that are renewed, or a shopkeeper.
  bool IsOptional(std::string_view field) const override { return field == "resetTime" || field == "model"; }

 protected:
  ShopPanel() = default;
  void OnCreate() override;
  virtual bool IsRefused(const ShopGood& /*good*/) const { return false; }  // tells the player why
  virtual void Order(int id, int count) = 0;
  static void TellBought();
  // How long it is until the goods are renewed. True once that time has come, and once only for each time:
  // the server then has to be asked.
  bool ShowRenewal(int time);

  std::vector<ShopGood> goods;
  UILoopGrid* goodsGrid = nullptr;

 private:
  Label* resetTime = nullptr;
  FigureView* model = nullptr;  // the shopkeeper
  int askedFor = 0;
};
