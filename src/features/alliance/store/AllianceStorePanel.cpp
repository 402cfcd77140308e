/*
 * Runs a shop with two tabs: in one the player buys goods with his own resource, in the other
 * goods are added to the stock at the alliance's expense. A tab click asks the server, and the
 * reply sets the type and shop that both refresh methods draw from. A clicked good sends its index
 * as a message, which the panel turns into Buy or Restock; the dialog opened there places the
 * order. A pushed change closes that dialog and asks again.
 */
#include "features/alliance/store/AllianceStorePanel.h"

#include <algorithm>
#include <limits>

#include "core/MsgDef.h"
#include "core/text/NumberUtils.h"
#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/RewardIds.h"
#include "engine/text/Text.h"
#include "features/alliance/store/AlliancePurchaseLoglPanel.h"
#include "net/Packet.h"
#include "net/ProtoDef.h"
#include "player/UserResource.h"
#include "player/dialogs/ConfirmBuyVipShopPanel.h"
#include "ui/UIManager.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(AllianceStorePanelItem)
REGISTER_COMPONENT(AllianceStorePanel)

namespace {

NewAllianceManager& Alliance() {
  return NewAllianceManager::instance();
}

// Resource 0 means that the table names no price. The item then shows no icon and a cost of 0,
// while the amount of 1 gives Buy and Restock something to divide by.
struct Price {
  int resource = 0, amount = 1;
};

Price PriceOf(const AllianceStorePanelItemData& data) {
  const sintint& price = data.isStock ? data.row->PriceAlliance : data.row->PricePlayer;
  if (price.empty()) return {};
  // One resource pays for a good: the map's first entry counts and further ones are ignored.
  const auto [resource, amount] = *price.begin();
  return {resource, amount};
}

// What a request can name of it.
int Count(int64_t most) {
  // Limits before the cast: 3000000000 becomes 2147483647, where a bare cast would give a negative
  // count.
  return static_cast<int>(std::min<int64_t>(most, std::numeric_limits<int>::max()));
}

}  // namespace

// ---- a good

void AllianceStorePanelItem::Show(const AllianceStorePanelItemData& data) {
  const ConfShopAlliance::Item& row = *data.row;
  itemCommon->InitItem(row.ItemId, 1);
  LabName->SetText(RewardIds::GetCommonItemName(row.ItemId));
  LabName->SetColor(RewardIds::GetItemColorByQuality(RewardIds::GetQualityByCommonID(row.ItemId)));
  // Reaching the level is enough: a good with Unlock 5 opens at level 5.
  const bool isUnlocked = Alliance().AllianceLevel >= row.Unlock;
  Unlock->SetActive(isUnlocked);
  Lock->SetActive(!isUnlocked);
  LabLock->SetText(Text::Format(Language::GetLang("alliance_label_store_item_unlock_tip"), row.Unlock));
  const Price price = PriceOf(data);
  Icon->SetActive(price.resource != 0);
  Icon->SetSprite(RewardIds::GetResourceIconByType(price.resource));
  // Without a resource the cost is written as 0, not as the default amount of 1.
  LabCost->SetText(NumberUtils::GetNumberFormatComma(price.resource != 0 ? price.amount : 0));
  LabLimit->SetText(data.isStock ? ""
                                 : Text::Format(Language::GetLang("vipshop_limit"),
                                                NumberUtils::GetNumberFormatComma(data.itemCount)));
}

void AllianceStorePanelItem::ItemClick() {
  if (!IsIndexExit()) return;
  const AllianceStorePanelItemData& data = m_datas.At<AllianceStorePanelItemData>(m_index);
  // Locked goods are listed too and can be clicked, so the level is compared again here with its
  // value at the click.
  if (Alliance().AllianceLevel < data.row->Unlock) return UIManager::Tell("alliance_panel_14");
  // Only the index travels; the panel looks the good up in its own loopData.
  MsgDef::MSG_ALLIANCE_STORE_ITEM_CLICK.Send(m_index);
}

// ---- the shop

void AllianceStorePanel::OnCreate() {
  RefreshOn({MsgDef::MSG_USERRESOURCE_UPDATE}, &AllianceStorePanel::RefreshRes);
  // Each good compares its Unlock with the alliance's level, so a new level means drawing the list
  // again.
  RefreshOn({MsgDef::MSG_ALLIANCE_ALLIANCE_LEVEL_UPDATE}, &AllianceStorePanel::RefreshItemList);
  RefreshOn({Packet(ProtoDef::PUSH_LOGIN_PUSH)}, &AllianceStorePanel::AskAgain);
  // The grid keeps pointing at loopData, which RefreshItemList refills in place.
  LoopGrid->CreateScrollView<AllianceStorePanelItem>(&loopData);
  WhileShown::Listen(this, Packet(ProtoDef::PUSH_ALLIANCE_INFO_MODIFIED),
                     &AllianceStorePanel::OnRecvStoreInfoChange);
  WhileShown::Listen(this, MsgDef::MSG_ALLIANCE_STORE_ITEM_CLICK, &AllianceStorePanel::OnRecvItemClick);
}

void AllianceStorePanel::OnShow(const Args&) {
  // Hidden until the first reply, so that no page stands there without its data.
  Page->SetActive(false);
  baseTab->InitTab(
      "", Language::GetLang("alliance_btn_store"),
      {{Language::GetLang("alliance_btn_store")}, {Language::GetLang("alliance_btn_stock")}}, 0,
      [this](int tab) { TabClick(tab); }, [this] { CloseSelfAndParents(); }, [this] { CloseSelf(); });
}

void AllianceStorePanel::TabClick(int index) {
  Request(index == 0 ? Store : Stock);
}

// The page follows its reply; one that is no longer wanted is left out.
void AllianceStorePanel::Request(ShopType wanted) {
  // asked changes at once, type and shop only with the reply, so until then these two still
  // describe the page on display. If Store and then Stock are clicked, a late reply for Store
  // finds asked at Stock and is dropped.
  asked = wanted;
  Alliance().GetAllianceStoreInfoRequest(wanted, {this, [this, wanted](const auto& reply) {
                                                    if (asked != wanted) return;
                                                    type = wanted;
                                                    shop = reply;
                                                    Page->SetActive(true);
                                                    RefreshRes();
                                                    RefreshItemList();
                                                  }});
}

void AllianceStorePanel::RefreshRes() {
  // Resource updates can arrive before the first reply, when there is nothing to draw yet.
  if (!shop) return;
  const int resource = type == Store ? RewardIds::ALLIANCEDONATION_PERSONAL : RewardIds::ALLIANCEDONATION;
  // The player's own balance pays in the store; the alliance's, as the reply gave it, pays for
  // stock. Buy and Restock work out their largest count from res.
  res = type == Store ? UserResource::instance().GetResourceByType(resource) : shop->honnor();
  Icon->SetSprite(RewardIds::GetResourceIconByType(resource));
  LabRes->SetText(NumberUtils::GetNumberFormatComma(res));
}

void AllianceStorePanel::RefreshItemList() {
  if (!shop) return;
  const auto& rows = ConfigLoader::Get<ConfShopAlliance>().dict;
  loopData.clear();
  if (type == Stock) {
    // The stock tab lists the whole table, since any good in it may be added. The store tab lists
    // what the reply names.
    for (const ConfShopAlliance::Item& row : rows) loopData.push_back({&row, true});
  } else {
    for (const pb::ItemLongSpecMsg& good : shop->itemlist()) {
      // A good whose id has no row in the table is left out, as there would be no price or level
      // to show for it.
      if (auto* row = rows.TryGetValue(good.itemid())) loopData.push_back({row, false, good.itemcount()});
    }
  }
  LoopGrid->RefreshData();
  LabNo->SetActive(loopData.empty());
}

// What the dialog offers goes by what there was: it goes when that changes.
void AllianceStorePanel::OnRecvStoreInfoChange(const Message& message) {
  constexpr int kStoreChanged = 4, kStockChanged = 6;
  const auto changes = GameBase::Packet::Read<pb::MultiInt32Resp>(message);
  // Goes by asked and not by type: if another tab's reply is on its way, that tab is the one to
  // renew. Changes to the other tab are ignored, as a click on it asks afresh.
  if (std::ranges::count(changes.params(), asked == Store ? kStoreChanged : kStockChanged) == 0) return;
  UIManager::instance().CloseUI(UIConst::confirmBuyVipShopPanel);
  Request(asked);
}

void AllianceStorePanel::OnRecvItemClick(const Message& message) {
  // The cast turns a negative index into a huge one, so the single test below covers both ends. It
  // also stops a click on a place that a shorter list no longer has.
  const auto index = static_cast<size_t>(MsgDef::MSG_ALLIANCE_STORE_ITEM_CLICK.In(message));
  if (index >= loopData.size()) return;
  type == Store ? Buy(loopData[index]) : Restock(loopData[index]);
}

void AllianceStorePanel::Buy(const AllianceStorePanelItemData& item) {
  // Tested before the price, so that an empty shelf isn't reported as a lack of points.
  if (item.itemCount < 1) return UIManager::Tell("alliance_store_sold_out");
  const int price = PriceOf(item).amount;
  // The smaller of what is left and what he can pay for: with 5 left, 1000 points and a price of
  // 300 it is min(5, 3) = 3. A price of 0 or less gives 0, which avoids the division and ends in
  // the refusal below.
  const int64_t most = price > 0 ? std::min(item.itemCount, res / price) : 0;
  if (most < 1) return UIManager::Tell("alliance_personal_honor_not_enough");
  // The id is copied because item refers into loopData, which a refresh may clear while the dialog
  // is open.
  ConfirmBuyVipShopPanel::OpenConfirmPanelByAllianceBuy(
      [id = item.row->Id](int count) { Alliance().AllianceStoreBuyRequest(Store, id, count); }, *item.row,
      Count(most));
}

void AllianceStorePanel::Restock(const AllianceStorePanelItemData& item) {
  if (!Alliance().IsAtLeastR4()) return UIManager::Tell("alliance_common_permission_denied");
  const int price = PriceOf(item).amount;
  // Here the alliance's balance is the one limit: 299 at a price of 300 gives 0 and is refused,
  // 600 allows 2.
  const int64_t most = price > 0 ? res / price : 0;
  if (most < 1) return UIManager::Tell("alliance_honor_not_enough");
  // He may have lost his rank by the time he confirms.
  ConfirmBuyVipShopPanel::OpenConfirmPanelByAllianceRestock(
      [id = item.row->Id](int count) {
        if (!Alliance().IsAtLeastR4()) return UIManager::Tell("alliance_common_permission_denied");
        Alliance().AllianceStoreBuyRequest(Stock, id, count);
      },
      *item.row, Count(most));
}

void AllianceStorePanel::BtnInfoClick() {
  // isStock is fixed when the log is asked for, so changing tabs before the reply doesn't give it
  // the wrong title.
  Alliance().GetAllianceStoreLogRequest(type, {this, [isStock = type == Stock](const auto& reply) {
                                                 UIManager::Open(AllianceShopLog{isStock, reply});
                                               }});
}
