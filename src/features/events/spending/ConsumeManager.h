// Events that reward the spending of gold: tasks that grow with it, and for one of them a ranking. The record
// of each is replaced as a whole whenever the server tells of it.
#pragma once

#include "core/Singleton.h"
#include "features/events/ActivityVO.h"
#include "features/events/ranking/EventRankBoard.h"

struct ConsumePointVO {
  enum State : int { Running, Claimable, Claimed };
  const ConfEventCost::Item* item = nullptr;
  int currentPoint = 0, state = Running;

  std::string eventDesc() const;  // "(320/500) Spend 500 gold"
};

struct ConsumeVO : ActivityContentVO {
  int curRank = 0, curPoint = 0;  // a rank below 1: none
  std::vector<ConsumePointVO> pointItemList;
  pb::CostActivityInfoResp costInfo;  // as the server told it, for pages with tasks of their own
  std::vector<pb::PlayerRankInfo> dashBoardList;

  explicit ConsumeVO(const pb::CostActivityInfoResp& info);
  void Claim(int questId);
  int LeftTime() const;
  int eventType() const;
  bool HaveRedPoint() const;
  std::string formatRank() const;
  std::string Desc() const;  // the rules

  std::vector<RankReward> GetRewardList() const;
};

class ConsumeManager : public BaseGameSingleton<ConsumeManager> {
  COMPONENT(ConsumeManager, BaseGameSingleton<ConsumeManager>)
 public:
  static constexpr int CONSUME_TYPE = 1101;
  using Record = std::shared_ptr<ConsumeVO>;

  static bool IsConsumeSwitchOpen();  // what the main screen's button goes by
  static bool IsSwitchOpen();         // the store's rebates go by it too
  void ReqConsumeActivity(int eventType);
  void ReqConsumeReward(int questId, int activityId);
  void ReqConsumeRank(int activityId);

  bool IsOpen(int eventType) const;
  Record GetConsumeByEventType(int eventType) const;  // or none
  bool HaveRedPoint(int eventType) const;

 protected:
  void OnStart() override;
  // The records stay until the greeting brings the next ones, so that a page keeps its place.
  void ClearData() override {}

 private:
  void Take(const pb::CostActivityInfoResp& info);
  Record Find(int activityId) const;
  void OnRecvLoginPush(const Message& message);
  void RespConsumeActivity(const Message& message);
  void OnEvents(const Message&);
  std::vector<Record> consumeList;
};
