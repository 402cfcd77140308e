// What is done to a march with an item: calling it back, speeding it up. The player uses one that he has, or
// agrees to buy one for gold.
//
//   MarchItems::UseItem(item, [id](const pb::EffectCostReq& cost) {
//     WorldMap::instance().SendWorldMarchSpeedup(cost, id, false);
//   });
#pragma once

#include <functional>
#include <vector>

#include "data/tables/ItemTables.h"
#include "net/Granted.h"

namespace pb {
class EffectCostReq;
class WorldMarchResp;
}  // namespace pb

class MarchItems {
 public:
  using Order = std::function<void(const pb::EffectCostReq& cost)>;
  static void UseItem(const ConfItem::Item& item, Order order);
  static std::vector<const ConfItem::Item*> ItemsThatDo(int effect);
  // The first of them; one that the player owns comes before the others.
  static const ConfItem::Item* ItemThatDoes(int effect);
  // One that gathers, camps, guards something or waits with a rally. The request names an item as all do, but
  // the server takes none for it.
  static void CallBack(int64_t marchId);
  // One on its way, or a rally with all who have joined it. Asks first; `done` runs once the player has
  // agreed.
  static void AskToCallBack(const pb::WorldMarchResp& march, Granted<> done = {});
};
