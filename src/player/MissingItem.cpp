/*
 * Sends the player to one place that has the item, chosen by the sign of ShopQuick and, where that
 * is 0, by BundleType.
 */
#include "player/MissingItem.h"

#include "core/MsgDef.h"
#include "features/events/training/DailyChallengeManage.h"
#include "features/shop/QuickShopPanel.h"
#include "features/shop/store/UserPurchase.h"
#include "ui/UIManager.h"

bool MissingItem::CanBuy(const ConfItem::Item& item) {
  return item.ShopQuick != 0 || item.BundleType != 0;
}

void MissingItem::Buy(const ConfItem::Item& item, int count) {
  UIManager& ui = UIManager::instance();
  // Asked for event shops alone, so a locked daily challenge holds back no other item.
  const int castleLevel = item.ShopQuick < 0 ? DailyChallengeManage::CastleLevelNeeded() : 0;
  if (castleLevel > 0) {
    UIManager::Tell("bag_tip_2", castleLevel);
  } else if (!CanBuy(item)) {
    UIManager::Tell("item_key_notenough");
  } else if (item.ShopQuick > 0) {
    QuickShop::OpenForItem(item, count);
  } else if (item.ShopQuick < 0) {
    // The sign only marks an event shop: -3 opens shop 3.
    ui.OpenUI(UIConst::eventItemShopPanel, {-item.ShopQuick});
  } else {
    UserPurchase::instance().GetItemByPurchase({item.BundleType});
  }
}
