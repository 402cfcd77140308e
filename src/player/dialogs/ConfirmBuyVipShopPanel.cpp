/*
 * Asks how many of a good to buy and shows what they cost together. The three openers turn a row
 * of a shop table into a GoodToBuy, each with the price that applies to it. Show keeps a copy and
 * sets the bar from 1 to max, the bar's callback updates the cost, and Use passes the count to the
 * caller's action before it closes the panel.
 */
#include "player/dialogs/ConfirmBuyVipShopPanel.h"

#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ConfirmBuyVipShopPanel)

void ConfirmBuyVipShopPanel::OpenConfirmPanelByShop(Buy action, const ConfShop::Item& item, int max) {
  // Designated initializers must stand in the order in which GoodToBuy declares its fields.
  UIManager::Open(GoodToBuy{
      .itemId = item.ItemId, .num = item.Num, .price = item.Price, .max = max, .action = std::move(action)});
}

void ConfirmBuyVipShopPanel::OpenConfirmPanelByAllianceBuy(Buy action, const ConfShopAlliance::Item& item,
                                                           int max) {
  // num is left at 1 here, so one purchase is shown as one item.
  UIManager::Open(
      GoodToBuy{.itemId = item.ItemId, .price = item.PricePlayer, .max = max, .action = std::move(action)});
}

void ConfirmBuyVipShopPanel::OpenConfirmPanelByAllianceRestock(Buy action, const ConfShopAlliance::Item& item,
                                                               int max) {
  UIManager::Open(GoodToBuy{.itemId = item.ItemId,
                            .price = item.PriceAlliance,
                            .max = max,
                            .titleKey = "confirm_buy_item_2",
                            .action = std::move(action)});
}

void ConfirmBuyVipShopPanel::Show(const GoodToBuy& wanted) {
  // A copy, because the bar's callback and Use read it after Show has returned.
  good = wanted;
  basePopup->SetTitle(Language::GetLang(good.titleKey));
  itemCommon->InitItem(good.itemId, good.num);
  label_name->SetText(RewardIds::GetCommonItemName(good.itemId));
  label_name->SetColor(RewardIds::GetItemColorByQuality(RewardIds::GetQualityByCommonID(good.itemId)));
  label_des->SetText(RewardIds::GetCommonItemDes(good.itemId));
  // There is one icon and one cost label, so a price is expected to have a single currency. Of
  // several, the last would stay visible.
  for (auto [currency, amount] : good.price) RewardIds::SetIconByID(currency, *costIcon);
  baseBar->Init(1, good.max, 1, [this](int64_t value) { SelItemNum(value); });
}

void ConfirmBuyVipShopPanel::SelItemNum(int64_t value) {
  for (auto [currency, amount] : good.price) {
    // The price of one purchase times the count: 3 at 250 show 750.
    costNumgold->SetText(NumberUtils::GetNumberFormatComma(value * amount));
  }
}

void ConfirmBuyVipShopPanel::Use() {
  // Calling an empty std::function would throw.
  if (good.action) good.action(static_cast<int>(baseBar->GetValue()));
  CloseSelf();
}
