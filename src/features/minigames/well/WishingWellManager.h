// The wishing well: some free wishes a day, further ones for gold at a rising price. Each wish for a resource
// brings more than the one before it, up to a cap.
#pragma once

#include "core/Singleton.h"

class WishingWellManager : public BaseGameSingleton<WishingWellManager> {
  COMPONENT(WishingWellManager, BaseGameSingleton<WishingWellManager>)
 public:
  static constexpr int WISHING_WELL_ITEM_COUNT =
      5;  // wells, counted from 1: food, wood, stone, ore and ingots

  static int GetResourceType(int id);
  static int GetUsedFreeCount(int id);  // today
  static int GetUsedGoldCount(int id);
  static int GetUsedAllCount(int id) { return GetUsedFreeCount(id) + GetUsedGoldCount(id); }
  static int64_t GetFreeCount();  // free wishes left today, for all wells together
  static int GetCost(int id);     // of the next wish, in gold
  static int64_t GetReward(int id);
  static bool IsItemUnLock(int id);

  void Request(int id);

 protected:
  void OnStart() override;
  void ClearData() override { isWishing = false; }

 private:
  void OnCounted(const Message&) { isWishing = false; }
  bool isWishing = false;  // and it isn't counted yet
};
