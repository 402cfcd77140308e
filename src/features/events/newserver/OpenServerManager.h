// The first days of a kingdom: tasks that open day by day bring points, and points open chests.
#pragma once

#include "core/Singleton.h"
#include "features/events/ActivityVO.h"
#include "proto/ActivityMsg.pb.h"

struct OpenServerEventVO {
  enum State : int { NONE, CAN, GOT };
  const ConfEventSevenDay::Item* item = nullptr;
  int process = 0, state = NONE;

  std::string Desc() const;  // "(1/2) Train 50 troops"
  bool HasGoTo() const;
  void GoTo() const;
};

// What badges buy: each so often.
struct OpenExchangeItemVO {
  const ConfEventExchange::Item* item = nullptr;
  int exchangeCount = 0;

  int Price() const;  // in badges
  int LeftExchangeNumber() const { return std::max(item->Count - exchangeCount, 0); }
  bool IsReachVIPLevel() const;
};

struct OpenServerVO : ActivityContentVO {
  pb::GetUserServerActInfoResp info;
  std::vector<OpenServerEventVO> eventList;
  int badgePoint = 0;  // the points that haven't been spent yet
  std::vector<OpenExchangeItemVO> exchangeList;

  int unlockIndex() const;  // of the newest day, from 0
  int leftTime() const;
  // What can be claimed comes first, and what was claimed last. Days and tabs are counted from 1.
  std::vector<OpenServerEventVO> TasksOf(int day, int tab) const;
  bool HaveReward(int day, int tab = 0) const;  // 0: on any tab

  // Chests have a free part and one for VIPs.
  enum Box : int { Nothing = 1, FreeTaken, AllTaken };
  Box StateOf(int box) const;
};

class OpenServerManager : public BaseGameSingleton<OpenServerManager> {
  COMPONENT(OpenServerManager, BaseGameSingleton<OpenServerManager>)
 public:
  static constexpr int kEvent = 1400001, kDays = 5;
  const std::shared_ptr<OpenServerVO>& Record() const { return record; }  // none until the server tells of it

  void ReqOpenServerInfo();
  void ReqOpenServerReward(int taskId);
  enum Parts : int { Free = 1, Vip = 2 };
  void OpenBoxRequest(int id, int parts);
  void ReqOpenExchangeInfo();  // and the badges
  void ReqOpenServerExchange(int id);

 protected:
  void OnStart() override;
  void ClearData() override { record = nullptr; }

 private:
  template<class Tasks>
  void SeedEventList(const Tasks& tasks);
  void Changed() const;
  void SeedExchange(const pb::GetServerActExchangeInfoResp& told);
  void RespActivityOpenServerInfo(const Message& message);
  void OnNewDay(const Message&);
  std::shared_ptr<OpenServerVO> record;
};
