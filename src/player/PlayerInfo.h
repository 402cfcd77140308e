// Single facts about the player that many features ask for.
#pragma once

#include "core/Singleton.h"

class PlayerInfo : public BaseGameSingleton<PlayerInfo> {
  COMPONENT(PlayerInfo, BaseGameSingleton<PlayerInfo>)
 public:
  static int64_t AllianceId();  // below 1: none
  static bool HasAlliance() { return AllianceId() > 0; }
  // The row of ConfPlayerLevel, by which resources are priced.
  static int LordLevel() { return instance().lordLevel; }

 protected:
  void OnStart() override;
  void ClearData() override {}

 private:
  void OnLogin(const Message& message);
  void OnLordChanged(const Message& message);
  int lordLevel = 1;
};
