/*
 * Draws goods on their shelves and carries a purchase from the button to the order. ShopItem hands
 * its good to ShopPanel::Buy, which turns it down or opens the dialog for the count. The dialog's
 * answer goes through GoldPrices, and from there to the Order() of the shop at hand.
 */
#include "features/shop/shelves/ShopPanel.h"

#include <algorithm>

#include "core/text/NumberUtils.h"
#include "core/time/TimeUtils.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "player/dialogs/ConfirmBuyVipShopPanel.h"
#include "ui/UIManager.h"

REGISTER_COMPONENT(ShopItem)
REGISTER_COMPONENT(ShopPanel)

void ShopItem::Show(const ShopGood& good) {
  shopItem->InitItem(good.itemId, good.num);
  label_name->SetText(RewardIds::GetCommonItemName(good.itemId));
  label_name->SetColor(RewardIds::GetItemColorByQuality(RewardIds::GetQualityByCommonID(good.itemId)));
  label_limit->SetText(good.limit);
  label_des->SetText(good.lock);
  sprite_discount->SetActive(!good.discount.empty());
  sprite_discount->SetSprite(good.discountBadge);
  label_discount->SetText(good.discount);
  btn_Buy->SetActive(good.lock.empty());
  for (auto [currency, amount] : *good.price) {
    RewardIds::SetIconByID(currency, *costIcon);
    label_gold->SetText(NumberUtils::GetNumberFormatComma(amount));
  }
}

void ShopItem::Buy() {
  if (IsIndexExit()) handleUI<ShopPanel>()->Buy(m_datas.At<ShopGood>(m_index));
}

void ShopPanel::OnCreate() {
  goodsGrid->CreateScrollView<ShopItem>(&goods);
  if (model) model->Show("role2");
}

void ShopPanel::Buy(const ShopGood& good) {
  if (IsRefused(good)) return;
  if (good.most < 1) return UIManager::Tell("vipshop_buynum0_tip");
  // This runs after Buy() has returned, when `goods` may have been refilled, so it copies the id
  // and the price pointer instead of holding on to `good`. The Ref lets the order be dropped if
  // the panel is gone by then.
  auto pay = [shop = Ref<ShopPanel>(this), id = good.id, price = good.price](int count) {
    auto order = [=] {
      if (shop) shop->Order(id, count);
    };
    // A gold price is multiplied here, so 50 gold for 3 pieces asks for 150; other prices go on
    // with the count beside them.
    const int64_t gold = price->ValueOr(RewardIds::GOLD, 0);
    if (gold > 0) return GoldPrices::SpendGold(order, gold * count);
    GoldPrices::SpendResourceAndItem(order, price, price, count);
  };
  UIManager::Open(GoodToBuy{.itemId = good.itemId,
                            .num = good.num,
                            .price = *good.price,
                            .max = good.most,
                            .action = std::move(pay)});
}

void ShopPanel::TellBought() {
  UIManager::Tell("vipshop_buy_tips_0");
}

// With a time of 1000, the call at 1001 returns true and notes 1000 in askedFor, and the one at
// 1002 returns false; a new time makes it ready again. An unknown time of 0 equals the initial
// askedFor, so it shows no text and asks for nothing.
bool ShopPanel::ShowRenewal(int time) {
  const int left = time - TimeUtils::GetCurrentTimeSec();
  const std::string text = TimeUtils::GetDDHHMMSS(std::max(left, 0));
  resetTime->SetText(time == 0 ? "" : Text::Format(Language::GetLang("vipshop_reset_time"), text));
  return left < 0 && std::exchange(askedFor, time) != time;
}
