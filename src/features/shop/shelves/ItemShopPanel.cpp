/*
 * Stocks the base shop's shelves from the ConfShop table, one tab at a time, and sends the order
 * once ShopPanel has settled the count and the payment. A tab change refills `goods` in place,
 * because the grid was created on that very vector, and then takes the grid back to its start.
 */
#include "features/shop/shelves/ItemShopPanel.h"

#include <algorithm>

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "data/tables/ShopTables.h"
#include "features/hero/UserGeneral.h"
#include "net/Ask.h"
#include "net/ProtoDef.h"
#include "player/UserResource.h"
#include "proto/BuildingMsg.pb.h"

REGISTER_COMPONENT(ItemShopPanel)

void ItemShopPanel::OnShow(const Args&) {
  std::vector<BaseTabNewData> tabs;
  for (const char* key : {"bag_tap_1", "bag_tap_2", "bag_tap_3", "bag_tap_4"}) {
    tabs.push_back({Language::GetLang(key)});
  }
  baseTab->InitTab(
      "icon_title_bag", Language::GetLang("shop_btn_1"), tabs, 0, [this](int tab) { ShowItems(tab); },
      [this] { CloseSelf(); });
}

void ItemShopPanel::ShowItems(int tab) {
  std::vector<const ConfShop::Item*> rows;
  for (const ConfShop::Item& row : ConfigLoader::Get<ConfShop>().dict) {
    const bool isForVip = row.Id == 1001 || row.Id == 1002;
    // Tabs count from 0 and the table's types from 1: tab 2 lists the rows of Type 3.
    if (row.Type == tab + 1 && (!isForVip || UserGeneral::IsVipOpen())) rows.push_back(&row);
  }
  // Stable, so rows of equal Order stay as the table has them.
  std::ranges::stable_sort(rows, {}, &ConfShop::Item::Order);
  goods.clear();
  for (auto* row : rows) goods.emplace_back(*row);
  goodsGrid->ResetToBegin();
}

void ItemShopPanel::Order(int id, int count) {
  pb::BuildingReqMsg request;
  request.mutable_item1()->set_itemid(id);
  request.mutable_item1()->set_itemcount(count);
  Ask(&UserResource::instance(), ProtoDef::C2S_ITEMSHOP_BUY, request, TellBought);
}
