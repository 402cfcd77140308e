/*
 * Lists the offers that badges can buy and sends the player's choice to OpenServerManager. The
 * panel keeps no state of its own beyond a copy of the offers: requests change the manager's
 * record, the manager sends a message, and Refresh copies the record and redraws the rows.
 */
#include "features/events/newserver/OpenServerExchangeList.h"

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/Language.h"
#include "engine/text/Text.h"
#include "features/events/ActivityManager.h"
#include "player/widgets/ShowGoods.h"
#include "ui/lists/ShowFromStart.h"

REGISTER_COMPONENT(OpenExchangeItem)
REGISTER_COMPONENT(OpenServerExchangeList)

void OpenExchangeItem::Show(const OpenExchangeItemVO& offer) {
  ShowGoods(*rewards, offer.item->Reward);
  ShowFromStart(*rewards);
  left->SetText(Text::Format(Language::GetLang("vipshop_buynum"), offer.LeftExchangeNumber()));
  // An offer with Vip 0 is open to everyone and shows no level.
  vip->SetActive(offer.item->Vip > 0);
  vip->SetText(Text::Format(Language::GetLang("open_server_vip"), offer.item->Vip));
  price->SetText(Text::Grouped(offer.Price()));
  const auto& record = OpenServerManager::instance().Record();
  // Offers left, VIP level and badges must all suffice; at a price of 30, 29 badges leave the
  // button unusable. The record is tested before its points are read.
  btnExchange->SetUsable(offer.LeftExchangeNumber() > 0 && offer.IsReachVIPLevel() && record &&
                         record->badgePoint >= offer.Price());
}

void OpenExchangeItem::Exchange() {
  // The row may have lost its place in the list, or the event may have ended, since it was drawn.
  if (!IsIndexExit() || !ActivityManager::StillRuns(OpenServerManager::kEvent)) return;
  OpenServerManager::instance().ReqOpenServerExchange(m_datas.At<OpenExchangeItemVO>(m_index).item->Id);
}

void OpenServerExchangeList::OnCreate() {
  // The second message is there for the VIP level, which decides whether a row's button can be
  // used.
  RefreshOn({MsgDef::MSG_ACTIVITY_LOAD_OPEN_EXCHANGE, MsgDef::MSG_USERGENERAL_UPDATE},
            &OpenServerExchangeList::Refresh);
  RefreshOn({MsgDef::MSG_ACTIVITY_LOAD_OPEN_SERVER}, &OpenServerExchangeList::Restock);
  list->CreateScrollView<OpenExchangeItem>(&offers);
}

void OpenServerExchangeList::OnShow(const Args&) {
  if (!OpenServerManager::instance().Record()) return CloseSelf();
  OpenServerManager::instance().ReqOpenExchangeInfo();
  // Shows the offers already known while the answers are under way.
  Refresh();
}

// After a new login the event comes without them.
void OpenServerExchangeList::Restock() {
  const auto& record = OpenServerManager::instance().Record();
  // Asking just when the list is empty keeps ordinary task updates, which send the same message,
  // from loading the offers again.
  if (record && record->exchangeList.empty()) OpenServerManager::instance().ReqOpenExchangeInfo();
}

void OpenServerExchangeList::Refresh() {
  const auto& record = OpenServerManager::instance().Record();
  if (!record) return;  // a new login brings it again
  badges->SetText(NumberUtils::GetNumberFormatComma(record->badgePoint));
  // The scroll view was given the address of this vector in OnCreate, so it is refilled in place.
  offers = record->exchangeList;
  list->RefreshData();
}
