/*
 * Finds an item with the wanted effect in the item table and makes it the cost that goes out with
 * a request about a march. AskToCallBack opens a panel and hands it a callback that leads to
 * UseItem, which gives the order at once or puts a gold purchase before it. CallBack goes through
 * neither.
 */
#include "world/marches/MarchItems.h"

#include "data/ConfigLoader.h"
#include "data/Language.h"
#include "player/BuffDef.h"
#include "player/GoldPrices.h"
#include "player/UserResource.h"
#include "player/dialogs/ConfirmPanelProp.h"
#include "proto/CommonMsg.pb.h"
#include "ui/UIManager.h"
#include "world/WorldMap.h"
#include "world/marches/MarchKinds.h"

std::vector<const ConfItem::Item*> MarchItems::ItemsThatDo(int effect) {
  std::vector<const ConfItem::Item*> items;
  for (const ConfItem::Item& item : ConfigLoader::Get<ConfItem>().dict) {
    // Only the first number of EffectBuff is compared; an item with an empty list matches nothing.
    const std::vector<int> does = NumberList(item.EffectBuff);
    if (!does.empty() && does[0] == effect) items.push_back(&item);
  }
  return items;
}

const ConfItem::Item* MarchItems::ItemThatDoes(int effect) {
  const auto items = ItemsThatDo(effect);
  for (auto* item : items) {
    if (UserResource::instance().GetItemAmout(item->Id) > 0) return item;
  }
  // With none owned the first match still comes back, so that UseItem can buy it; null means that
  // no item has the effect.
  return items.empty() ? nullptr : items.front();
}

void MarchItems::CallBack(int64_t marchId) {
  const ConfItem::Item* item = ItemThatDoes(BuffDef::MARCH_CALL_BACK);
  if (!item) return;
  pb::EffectCostReq cost;
  cost.set_itemid(item->Id);
  cost.set_amount(1);
  cost.set_ispurchase(true);
  WorldMap::instance().SendMarchCallbackReq(cost, marchId, false);
}

void MarchItems::AskToCallBack(const pb::WorldMarchResp& march, Granted<> done) {
  using March = pb::WorldMarchResp;
  const bool isRally =
      MarchKinds::IsOneOf(march.type(), {March::ALLIANCE_RALLY_BATTLE, March::RALLY_BOSS,
                                         March::RALLY_KING_WAR, March::KING_CITY_LEADER_MARCH});
  const ConfItem::Item* item =
      ItemThatDoes(isRally ? BuffDef::RALLY_MARCH_CALL_BACK : BuffDef::MARCH_CALL_BACK);
  if (!item) return;
  // The callback is run later by the panel, so it keeps the march's id and not the reference.
  auto callBack = [done, item, isRally, id = march.marchid()] {
    UseItem(*item, [id, isRally](const pb::EffectCostReq& cost) {
      WorldMap::instance().SendMarchCallbackReq(cost, id, isRally);
    });
    done();
  };
  UIManager::Open(MarchItemToSpend{callBack, Language::GetLang("troops_callback_btn"),
                                   Language::GetLang("call_back_tips"), 1, item->Id, march.marchid()});
}

void MarchItems::UseItem(const ConfItem::Item& item, Order order) {
  pb::EffectCostReq cost;
  cost.set_itemid(item.Id);
  cost.set_amount(1);
  if (UserResource::instance().GetItemAmout(item.Id) > 0) return order(cost);
  cost.set_ispurchase(true);
  // When gold is needed, the order goes out only from this callback, with its cost already marked
  // as a purchase.
  GoldPrices::SpendGold([order, cost] { order(cost); }, item.Price);
}
