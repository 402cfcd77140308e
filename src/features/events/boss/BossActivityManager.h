// The bosses that players and alliances call to the world map while their event runs: each player one of his
// own, and officers one for their alliance, as hard as they choose. Alliances are ranked by how they fare;
// the event's last days are for giving out the chests that they have won.
#pragma once

#include "core/Singleton.h"
#include "data/tables/EventWarTables.h"
#include "features/events/boss/BossDamage.h"
#include "net/Granted.h"
#include "proto/WorldMsg.pb.h"

// As requests and the map name them.
enum class BossType { OfNewcomers, Personal, OfAlliance };

class BossActivityManager : public BaseGameSingleton<BossActivityManager> {
  COMPONENT(BossActivityManager, BaseGameSingleton<BossActivityManager>)
 public:
  BossActivityManager();

  using Place = Granted<pb::PointMsg>;

  void RequestBossActivityInfo();                  // "MSG_ACTIVITY_BOSS_UI_INFO"
  void RequestBossPos(BossType type, Place then);  // where it could stand
  void CallBoss(BossType type, int level, int xPos, int yPos);
  void RequestRankList(int start, int end);            // "MSG_ACTIVITY_BOSS_ALLIANCE_RANKLIST"
  void RequestRewardAllocation();                      // "MSG_ACTIVITY_BOSS_REWARD_ALLOCATION"
  void AllocateReward(int64_t uid, int32_t rewardId);  // "MSG_ACTIVITY_BOSS_REWARD_ALLOCATION_SUCCESS"

  const pb::CallBossInfo& personalInfo() const { return info.personal(); }
  // None without an alliance.
  const pb::CallBossInfo* allianceInfo() const { return info.has_alliance() ? &info.alliance() : nullptr; }
  bool isAllowDistribution() const { return info.isallowdistribution(); }
  bool bossActivityRewarding() const;  // the time of the alliances' chests
  int endTime() const { return info.endtime(); }

  BossDamage damage;
  pb::CallBossRankListResp ranking;
  pb::AllianceBossDistributionInfo distribution;

  // ---- the tables
  static int personalBossMaxScore();
  static int allianceBossMaxScore();
  static const ConfEventBossAlliance::Item* GetPersonalBossItem();
  static const ConfEventBossAlliance::Item* GetAllianceBossItemByDifficult(int difficult);
  static const ConfEventBossAlliance::Item* GetConfAllianceBossItemByBossId(int bossId);
  static int GetAllianceBossMaxDifficult();
  static int64_t HpOf(int bossId);  // row of ConfTroopBoss

 protected:
  void ClearData() override;

 private:
  pb::CallBossAttackActivityUIResp info;
};
