// The monster research: for a time, monsters of one level to kill, each with a gift.
#pragma once

#include "core/Singleton.h"
#include "proto/CriminalMsg.pb.h"

struct MonsterResearchTaskData {
  enum State : int { ToKill, Killed, Empty };
  int missionID = 0;    // in ConfBuildingPoliceMission
  int rewardState = 0;  // of a killed monster; 0: its gift waits
  int missionState = ToKill;
};

class MonsterResearchData : public BaseGameSingleton<MonsterResearchData> {
  COMPONENT(MonsterResearchData, BaseGameSingleton<MonsterResearchData>)
 public:
  std::vector<MonsterResearchTaskData> monsterReseachTasks;
  pb::CriminalResp missionData;
  int curMonsterLevel = 0, curMonsterID = 0;  // in ConfMapMonster
  int finishTime = 0;

 protected:
  void OnStart() override;
  void ClearData() override {}  // each answer replaces all

 private:
  // Whoever asked: the answer opens the panel.
  void OnReceiveMonsterResearchTasks(const Message& message);
  void OnReceiveMonsterData(const Message& message);  // where the next monster is
};
