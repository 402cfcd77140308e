/*
 * Fills a popup that offers the broadcast item for gold. Buying closes the popup first, then
 * passes the offer's callback and the price to the gold spending.
 */
#include "features/chat/ui/ChatBroadCastPanel.h"

#include "core/text/NumberUtils.h"
#include "data/RewardIds.h"
#include "features/chat/ChatVO.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"

REGISTER_COMPONENT(ChatBroadCastPanel)

namespace {
constexpr int kItem = ChatVO::ITEM_BROADCAST_ID;
// Gives 0 when the item has no data.
int Price() {
  auto* item = UserResource::GetItemData(kItem);
  return item ? item->Price : 0;
}
}  // namespace

void ChatBroadCastPanel::Show(const BroadCastOffer& offer) {
  send = offer.send;
  basePopup->SetTitle(RewardIds::GetCommonItemName(kItem));
  itemCommon->InitItem(kItem, -1);
  lblDesc->SetText(RewardIds::GetCommonItemDes(kItem));
  lblGold->SetText(NumberUtils::GetNumberFormatComma(Price()));
}

void ChatBroadCastPanel::BuyAndUse() {
  CloseSelf();
  GoldPrices::SpendGold(send, Price());
}
