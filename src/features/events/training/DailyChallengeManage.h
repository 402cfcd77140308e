// The daily trainings: each has a weekday and a ladder of stages, whose troops the player fights one after
// another. This keeps how far he is in each, and what he has bought for their coins.
//
// "DAILY_TRAIN_INFO_UPDATE" tells of changes to the trainings, "DAILY_TRAIN_DETAIL_INFO_UPDATE" of those to
// their stages, and "DAILY_TRAIN_SHOPRECORD_UPDATE" of what was bought.
#pragma once

#include <optional>

#include "core/Singleton.h"
#include "data/tables/MissionTables.h"
#include "engine/values/OrderedMap.h"
#include "features/shop/shelves/ShopRecord.h"
#include "net/Granted.h"
#include "proto/DailyTrain.pb.h"

struct DailyTraining {
  enum Reward : int { Claimable = 1, Claimed = 2 };

  pb::DailyTrainInfo info;
  OrderedMap<int, pb::DailyTrainStageInfo> AllInfo;  // by the stage's row, once it has been asked for

  bool IsOpen() const { return info.isopen() == 1; }
  bool IsLocked(int stage) const { return stage > info.process() + 1; }
  bool HasBox() const { return info.rewardstatus() == Claimable; }
  std::string Progress() const;  // "3/10"
};

class DailyChallengeManage : public BaseGameSingleton<DailyChallengeManage> {
  COMPONENT(DailyChallengeManage, BaseGameSingleton<DailyChallengeManage>)
 public:
  using Stage = ConfDailyTrainStage::Item;

  OrderedMap<int, DailyTraining> AllTrainInfo;  // by type
  ::ShopRecord ShopRecord;

  static int CastleLevelNeeded();  // 0 once it is open
  static bool IsDailyOpen() { return CastleLevelNeeded() == 0; }
  // None for a type that isn't known, which a new player's are until the server has told of them.
  DailyTraining* Find(int type) { return AllTrainInfo.TryGetValue(type); }
  // The highest stage passed: of one type, or of all together for type 0. None for a type that isn't known.
  std::optional<int> Progress(int type) const;

  // What the tables say.
  static const ConfDailyTrain::Item* GetDailyTrainDataByType(int type);
  static const Stage* StageOf(int type, int stage);
  static std::string DayOf(const ConfDailyTrain::Item& training);  // its weekday
  static bool IsToday(const ConfDailyTrain::Item& training);
  static std::string NameOf(const Stage& stage);  // "Stage 3"
  static std::string PortraitOf(const Stage& stage);

  // The buffs that count in a training, and what a list of the server says of one.
  static std::vector<int> BuffIds();
  static int64_t ValueOf(const google::protobuf::RepeatedPtrField<pb::BuffMsg>& buffs, int id);

  void Daily_GetInfo();
  void Daily_Detail_GetInfo(int type);
  void Daily_GetShopRecord();
  void CountPurchase(int shopId, int num);

  // The rewards are shown, and both kinds of chests are marked as taken.
  void Daily_GetTypeReward(int type);
  void Daily_GetBoxReward(const Stage& stage);

  // The result counts as soon as it is there. It is told to whoever asked, if he still exists.
  void StartBattle(const Stage& stage, Granted<pb::DailyTrainChallengeRsp> then);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void TakeDetails(const pb::DailyTrainDetailRsp& told);
  void TakeResult(const Stage& stage, const pb::DailyTrainChallengeRsp& result);
  void OnGreeted(const Message& message);
  void OnNewDay(const Message&);
  void OnStageTold(const Message& message);
  bool wasShopKnown = false;  // before the login
};
