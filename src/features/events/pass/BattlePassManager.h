// The battle pass: tasks bring experience, each level has a reward on three tracks, of which two are bought,
// and chests have milestones of their own.
#pragma once

#include <array>

#include "core/Singleton.h"
#include "features/events/ActivityVO.h"
#include "net/Granted.h"
#include "proto/ActivityMsg.pb.h"

enum class PassTrack : int { Silver = 1, Gold, Diamond };

struct BattleBassRewardVO {
  enum State : int { Locked = -1, Open, Claimable, Claimed };
  const ConfEventBattlePassRank::Item* item = nullptr;
  std::array<int, 3> states{Locked, Locked, Locked};  // by track

  sintint GoodsOf(PassTrack track) const;
  // The reward that a row shows.
  std::pair<int, int> FirstOf(PassTrack track) const;
};

struct BattlePassEventVO {
  enum State : int { NONE, CAN, GOT };
  const ConfEventBattlePassMission::Item* item = nullptr;
  int type = 1;  // 1: of the day, 2: glory
  int process = 0, state = NONE;

  std::string eventDesc() const;  // "(3/10) Defeat 10 monsters"
  void Goto() const;
};

struct BattlePassTimesVO {
  int id = 0, point = 0, rewardid = 0;
  int state = BattlePassEventVO::NONE;
};

struct BattlePassVO : ActivityContentVO {
  static constexpr int BOX_ITEM_ID = 1044162, KEY_ITEM_ID = 1044163;
  int currentLevel = 0, currentLevelExp = 0, OpenBoxTimes = 0;
  std::vector<BattleBassRewardVO> rewardList;
  std::vector<BattlePassEventVO> dailyTaskList, gloryTaskList;
  std::vector<BattlePassTimesVO> openBoxTimeStates;

  int currentLevelTotalExp() const;  // up to the next level
  bool IsMaxLevel() const { return currentLevel >= std::ssize(rewardList); }
  int LeftTime() const;
  int LevelDiamond() const;  // gold for one point of experience
  bool IsEnabled(PassTrack track) const;
  int BuffOf(PassTrack track) const;     // more experience, in percent
  int ProductOf(PassTrack track) const;  // row of ConfPurchase that unlocks it
  bool CanGet(const BattlePassTimesVO& milestone) const;
  float MilestonesPassed() const;  // 0 at the first, 1 at the last
  bool HaveReward() const;
  static int64_t chestBoxCount();
  static int64_t keyCount();
  static bool HaveTaskReward(const std::vector<BattlePassEventVO>& tasks);

 private:
  std::vector<int> Numbers(std::string_view ConfEvent::Item::*column) const;
};

class BattlePassManager : public BaseGameSingleton<BattlePassManager> {
  COMPONENT(BattlePassManager, BaseGameSingleton<BattlePassManager>)
 public:
  const std::shared_ptr<BattlePassVO>& Pass() const { return pass; }  // none until the server tells of it

  void OpenBattlePassChest();  // once it is known what there is to open
  void ReqBattlePassInfo(Granted<> then = {});
  void ReqBattlePassReward(int type, int taskId);      // 0: all
  void ReqGetBattlePassAward(int medalId, int level);  // 0, 0: all
  void ReqBuyBattlePass(int toLevel);                  // 0: the next one
  void ReqBattlePassOpenBox(int times, bool withKey);
  void ReqBattlePassTimes(int id);

 protected:
  void OnStart() override;
  void ClearData() override { pass = nullptr; }

 private:
  void Seed(const pb::GetBattlePassInfoResp& info);
  template<class Awards>
  void SeedAwards(const Awards& awards);
  template<class Tasks>
  void SeedTasks(const Tasks& tasks, int type);
  void Changed() const;  // tells the pages, and the event's red point
  void pushBattlePassTask(const Message& message);
  void PushBattlePassUpgrade(const Message& message);
  void OnNewDay(const Message&);

  std::shared_ptr<BattlePassVO> pass;
};
