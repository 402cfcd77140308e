// Gold instead of time, resources or items: what it costs, and the dialogs that ask before it is spent.
//
//   GoldPrices::SpendGold([=] { UserQueue::instance().SpeedUpRequestByGold(queueId); }, queue->GetCost());
//
// The server decides the real price. -1 stands for what gold can't buy.
#pragma once

#include <cstdint>
#include <functional>

#include "data/tables/Cells.h"
#include "player/GoldPrices.h"

class GoldPrices {
 public:
  using Action = std::function<void()>;

  // Seconds; one gold for every 24 that have begun.
  static int64_t CalcTime2Gold(int64_t seconds);
  // The part of so many times the cost that the player lacks. Only food, wood, stone and ore can be bought.
  static int64_t CalcResource2Gold(const sintint& resource, int64_t multple);
  // By how much the second cost is above the first.
  static int64_t CalcResource2Gold(const sintint& resource, const sintint& resourceB, int64_t multple);
  static double CalcResource2GoldByTypePrivate(int type, int64_t cost);
  static int64_t CalcSurplusItemGold(const sintint& itemPairList, int64_t multple);

  // Runs the action once the player has agreed, at once when no confirmation is wanted any more. With too
  // little gold it offers to buy some, and runs neither action.
  static void SpendGold(Action action, int64_t cost, Action actionCancel = {});
  // Runs the action if the whole cost is there, else once what is missing has been bought. Either cost may be
  // missing.
  static void SpendResourceAndItem(Action action, const sintint* resData, const sintint* itemData,
                                   int64_t resMultple = 1);

  // What is missing of so many times the cost.
  static sintlong GetResourceLack(const sintint& cost, int64_t multple);
  static sintint GetItemLack(const sintint& cost, int64_t multple = 1);
  // The second cost less the first, for the ids of the second.
  static sintlong GetCostResourceByString(const sintint& cost, const sintint& cost2);

  // Whether the city is far enough to know this resource.
  static bool IsShowResByType(int type);
  static bool CanBuyResource(int type);  // whether the game has the shop for it
  // Opens the shop that sells the resource, or says that none does. The target is the amount wanted, if any.
  static void BuyResource(int type, int64_t target = -1);
};
