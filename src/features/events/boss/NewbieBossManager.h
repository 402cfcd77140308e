// The boss that new players call to the world map while their event runs.
#pragma once

#include "features/events/boss/BossActivityManager.h"

class NewbieBossManager : public BaseGameSingleton<NewbieBossManager> {
  COMPONENT(NewbieBossManager, BaseGameSingleton<NewbieBossManager>)
 public:
  NewbieBossManager();

  void RequestNewBossActivityInfo();                        // "MSG_ACTIVITY_NEW_BOSS_UI_INFO"
  void RequestNewBossPos(BossActivityManager::Place then);  // where it could stand
  void CallNewBoss(int xPos, int yPos);

  const pb::RookieBossInfo& personalInfo() const { return info; }
  BossDamage damage;

  static int newbieBossMaxScore();
  static const ConfEventBossNewPlayer::Item* GetNewbieBossItem();  // none when the table is empty

 protected:
  void ClearData() override;

 private:
  pb::RookieBossInfo info;
};
