// Events of five days, each with another way to earn points: rewards at thresholds of the day, and a ranking
// of each day and of them all.
#pragma once

#include <map>

#include "core/Singleton.h"
#include "features/events/ActivityVO.h"
#include "features/events/ranking/EventRankBoard.h"

// The goals of a day, for the castle level that the player began with.
struct WestOverlordPointVO {
  const ConfEventWestlord::Item* item = nullptr;
  int currentPoint = 0;

  int PointCount() const;
  int point(int index) const;   // of a threshold, from 1
  int Reward(int index) const;  // row of ConfReward
};

struct WestOverlordVO : ActivityContentVO {
  enum State : int { Running, Claimable, Claimed };
  int currentStep = 1;
  int curPoint = 0, curRank = 0;      // of the day
  int totalPoint = 0, totalRank = 0;  // of the event
  int castleLevel = 0;
  std::map<int, int> rewardStatus;                              // by threshold, from 1
  std::map<int, std::vector<pb::PlayerRankInfo>> dashBoardDic;  // by day; 0: all
  std::array<int, 5> points{};                                  // of each day, as the rankings tell them

  int LeftTime() const;
  int StepLeftTime() const;                  // until the next day's goals
  bool IsStepOver() const;                   // of the goals that were told last
  const WestOverlordPointVO* Today() const;  // or none
  std::vector<RankReward> GetRewardList(int step) const;

  void Seed(const pb::GetWestLordActInfoResp& info);
  template<class Points>
  void SeedPointInfos(const Points& points, bool isWhole);
  void FindOwnPlace();        // in the ranking of all days
  void CountRewards() const;  // for the event's red point

 private:
  std::vector<WestOverlordPointVO> pointItemList;
};

struct WestRankDesc {
  std::string Content, Point;
};

class WestOverlordManager : public BaseGameSingleton<WestOverlordManager> {
  COMPONENT(WestOverlordManager, BaseGameSingleton<WestOverlordManager>)
 public:
  using Record = std::shared_ptr<WestOverlordVO>;
  Record Find(int activityId);  // made at first

  void ReqWestOverLordInfo(int activityId);
  void ReqWestOverLordRank(int activityId, int step);  // 0: of the whole event
  void Claim(int activityId, int index);
  // How points of a type are earned.
  static std::vector<WestRankDesc> GetRankDayDesc(int type);

 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  void PushWestOverLordRank(const Message& message);
  void OnNewDay(const Message&);
  std::map<int, Record> WestOverLordDic;
};
