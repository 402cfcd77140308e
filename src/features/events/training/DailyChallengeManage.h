// The daily trainings: how far the player is in each, and what he has bought for its coins.
// "DAILY_TRAIN_INFO_UPDATE" and "DAILY_TRAIN_SHOPRECORD_UPDATE" tell of changes.
#pragma once

#include <optional>

#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"
#include "features/shop/shelves/ShopRecord.h"
#include "proto/DailyTrain.pb.h"

class DailyChallengeManage : public BaseGameSingleton<DailyChallengeManage> {
  COMPONENT(DailyChallengeManage, BaseGameSingleton<DailyChallengeManage>)
 public:
  OrderedMap<int, pb::DailyTrainInfo> AllTrainInfo;  // by type
  ::ShopRecord ShopRecord;

  static int CastleLevelNeeded();  // 0 once it is open
  static bool IsDailyOpen() { return CastleLevelNeeded() == 0; }
  // The highest stage passed: of one type, or of all together for type 0. None for a type that isn't known.
  std::optional<int> Progress(int type) const;

  void Daily_GetInfo();
  void Daily_GetShopRecord();
  void CountPurchase(int shopId, int num);

 protected:
  void ClearData() override;
};
