// What is done to a march with an item: calling it back, speeding it up. The player uses one that he has, or
// agrees to buy one for gold.
//
//   MarchItems::Use(BuffDef::MARCH_CALL_BACK, [id](const pb::EffectCostReq& cost) {
//     WorldMap::instance().SendMarchCallbackReq(cost, id, false);
//   });
#pragma once

#include <functional>

#include "data/tables/ItemTables.h"

namespace pb {
class EffectCostReq;
}

class MarchItems {
 public:
  using Order = std::function<void(const pb::EffectCostReq& cost)>;
  // With the first item that has this effect; one that the player owns comes before the others.
  static void Use(int effect, Order order);
  static void UseItem(const ConfItem::Item& item, Order order);
  static const ConfItem::Item* ItemThatDoes(int effect);
};
