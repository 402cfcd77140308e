// Timed events, and the gift for being online.
#pragma once

#include "core/Singleton.h"

class ActivityManager : public BaseGameSingleton<ActivityManager> {
  COMPONENT(ActivityManager, BaseGameSingleton<ActivityManager>, OnlineRewardRequest)
 public:
  // When the next gift is there, by the server's clock.
  static int OnlineRewardTime();
  void OnlineRewardRequest();  // answered by "MSG_ONLINE_REWARD_GET"

 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  void OnOnlineReward(const Message& message);
};
