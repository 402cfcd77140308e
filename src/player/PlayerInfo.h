// Single facts about the player that many features ask for.
#pragma once

#include "core/RectPoint.h"
#include "core/Singleton.h"

class PlayerInfo : public BaseGameSingleton<PlayerInfo> {
  COMPONENT(PlayerInfo, BaseGameSingleton<PlayerInfo>)
 public:
  static int64_t Uid();         // by which others know him; 0 before the first login
  static int Kingdom();         // his own, also while he looks at another
  static int Zone();            // the server that he is on
  static Vector2Int City();     // its tile on the world map
  static int64_t AllianceId();  // below 1: none
  static bool HasAlliance() { return AllianceId() > 0; }
  static void SetAllianceId(int64_t id);  // by the alliance's manager, before it tells anybody else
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
