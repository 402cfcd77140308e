// The player's own alliance: which one it is, and his rank in it.
//
// "MSG_ALLIANCE_MYALLIANCE_UPDATE" carries the id of his new alliance, 0 when he has left.
#pragma once

#include <string>

#include "core/Singleton.h"

namespace pb {
class AllianceBasicInfo;
}

class NewAllianceManager : public BaseGameSingleton<NewAllianceManager> {
  COMPONENT(NewAllianceManager, BaseGameSingleton<NewAllianceManager>, AllianceId, AllianceTag, AllianceName,
            AllianceLevel, MyRank)
 public:
  int AllianceId = 0;  // below 1: he has none
  std::string AllianceTag, AllianceName;
  int AllianceLevel = 0;
  int MyRank = 0;  // 10 for a new member to 60 for the leader

  // Whether he may decide for the alliance.
  bool IsAtLeastR4() const { return MyRank >= 40; }

  void EnterAllianceData(const pb::AllianceBasicInfo& alliance, bool isCreat);
  void LeaveAllianceData();

 protected:
  void OnStart() override;
  void ClearData() override { LeaveAllianceData(); }

 private:
  void OnRecvLoginPush(const Message& message);
  void OnRecvApplyAccepted(const Message& message);
  void OnRecvAllianceBeKicked(const Message& message);
  void Tell();
};
