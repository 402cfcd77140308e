// How many of a shop's good to buy, with the whole price.
//
//   ConfirmBuyVipShopPanel::OpenConfirmPanelByShop([=](int count) { Order(id, count); }, *good,
//   99);
//
// It checks neither purse nor limits: the action does.
#pragma once

#include "data/tables/ShopTables.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BasePopup.h"

struct GoodToBuy {
  static constexpr UIDataInfo& panel = UIConst::confirmBuyVipShopPanel;
  int itemId = 0;
  int num = 1;    // for one purchase
  sintint price;  // of one purchase
  int max = 1;
  const char* titleKey = "confirm_buy_item";
  std::function<void(int count)> action = {};
};

class ConfirmBuyVipShopPanel : public PanelWith<GoodToBuy> {
  COMPONENT(ConfirmBuyVipShopPanel, PanelWith<GoodToBuy>, basePopup, baseBar, label_name, label_des,
            itemCommon, costIcon, costNumgold, Use)
 public:
  using Buy = std::function<void(int count)>;

  static void OpenConfirmPanelByShop(Buy action, const ConfShop::Item& item, int max);
  static void OpenConfirmPanelByAllianceBuy(Buy action, const ConfShopAlliance::Item& item, int max);
  static void OpenConfirmPanelByAllianceRestock(Buy action, const ConfShopAlliance::Item& item, int max);

  void Use();

 protected:
  void Show(const GoodToBuy& wanted) override;

 private:
  void SelItemNum(int64_t value);

  BasePopup* basePopup = nullptr;
  BaseBar* baseBar = nullptr;
  Label* label_name = nullptr;
  Label* label_des = nullptr;
  ItemCommon* itemCommon = nullptr;
  Image* costIcon = nullptr;
  Label* costNumgold = nullptr;
  GoodToBuy good;
};
