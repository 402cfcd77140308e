#include "world/marches/MarchItems.h"

#include "data/ConfigLoader.h"
#include "player/UserResource.h"
#include "proto/CommonMsg.pb.h"

const ConfItem::Item* MarchItems::ItemThatDoes(int effect) {
  const ConfItem::Item* first = nullptr;
  for (const ConfItem::Item& item : ConfigLoader::Get<ConfItem>().dict) {
    const std::vector<int> does = NumberList(item.EffectBuff);
    if (does.empty() || does[0] != effect) continue;
    if (UserResource::instance().GetItemAmout(item.Id) > 0) return &item;
    if (!first) first = &item;
  }
  return first;
}

void MarchItems::Use(int effect, Order order) {
  if (auto* item = ItemThatDoes(effect)) UseItem(*item, std::move(order));
}

void MarchItems::UseItem(const ConfItem::Item& item, Order order) {
  pb::EffectCostReq cost;
  cost.set_itemid(item.Id);
  cost.set_amount(1);
  if (UserResource::instance().GetItemAmout(item.Id) > 0) return order(cost);
  cost.set_ispurchase(true);
  UserResource::SpendGold([order, cost] { order(cost); }, item.Price);
}
