// The invasion of the barbarians: an officer of the alliance calls them, and whoever holds them off brings
// points to himself and to his alliance.
//
// "MSG_BARBARIANINFO_UPDATE" and "MSG_BARBARIANRANK_UPDATE" tell of each answer.
#pragma once

#include <optional>

#include "core/Singleton.h"
#include "net/Granted.h"
#include "proto/WorldMsg.pb.h"

class BarbarianManage : public BaseGameSingleton<BarbarianManage> {
  COMPONENT(BarbarianManage, BaseGameSingleton<BarbarianManage>, GetInfo)
 public:
  enum Ranking : int { Players = 1, Alliances };

  std::optional<pb::RallyBossAttackActivityUIResp> Data;  // none before the first answer
  std::vector<pb::RallyBossAttackRankListItem> RankPersonInfo, RankAllianceInfo;
  int64_t MyRank = 0, MyRankAlliance = 0;  // points, as the rankings tell them
  bool IsRunning() const { return Data && Data->openflag() >= 1; }
  int MaxLevel() const;  // the hardest that the alliance's points have opened; 0: none

  void GetInfo();
  void GetRankInfo(Ranking ranking);
  // Where they come from.
  void StartActivity(int level, Granted<pb::PointMsg> then);

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  void RespSavageRanks(const Message& message);
};
