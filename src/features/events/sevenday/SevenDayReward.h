// A reward for each of seven days on which the player signs in. "MSG_SEVENDAY_REWARD" tells of each change.
#pragma once

#include "core/Singleton.h"
#include "engine/values/OrderedMap.h"
#include "proto/ActivityMsg.pb.h"

class SevenDayReward : public BaseGameSingleton<SevenDayReward> {
  COMPONENT(SevenDayReward, BaseGameSingleton<SevenDayReward>)
 public:
  OrderedMap<int, pb::SevenLoginInfo> Datas;  // by day, from 1
  int CanGetRewardDay = 0;                    // the day that he can claim, else the last one he has; 0: none

  bool CanGetReward() const;
  void GetReward();
  void GetSevenDayRewardInfo();  // asks the server

 protected:
  void OnStart() override;
  void ClearData() override {}  // what is known stays until the server tells of the next player

 private:
  void OnLogin(const Message& message);
  void OnInfo(const Message& message);
  void SetInfo(const pb::GetSevenLoginInfoResp& told);
};
