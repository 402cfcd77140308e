// The player's quests, as the server tells them: the two main lines, side and daily quests, chapters and
// achievements, and the requests that claim their rewards.
//
// Each family has its message, "MSG_MAINQUEST_UPDATE" and the like, which carries the records that changed
// (QuestList). "MSG_CHAPTERQUEST_INFO_UPDATE" tells of another chapter, "MSG_DAILYQUEST_UPDATE" also of the
// chests that the points of the day open.
#pragma once

#include <memory>
#include <span>
#include <vector>

#include "core/Singleton.h"
#include "data/tables/MissionTables.h"
#include "engine/values/OrderedMap.h"
#include "features/quests/QuestInfo.h"
#include "net/Packet.h"
#include "ui/UIConst.h"

namespace pb {
class ChapterQuestInfoResp;
}

// Opens what a finished chapter gave.
struct ChapterFinished {
  static constexpr UIDataInfo& panel = UIConst::ChapterMissionRewardPanel;
  int id = 0;  // row of ConfMissionChapter
};

class UserMission : public BaseGameSingleton<UserMission> {
  COMPONENT(UserMission, BaseGameSingleton<UserMission>, DailyTimeRefresh, TotalDailyPoint,
            Mission_Daily_GetInfo, Mission_Chapter_GetInfo, GetMainDisplayMissionCanReceiveBoxsCount)
 public:
  using Quest = std::shared_ptr<QuestInfo>;
  using QuestList = std::vector<Quest>;
  using Quests = OrderedMap<int, Quest>;

  UserMission();
  ~UserMission() override;

  // Always there; without an id until the server tells of one.
  const Quest MainMission = std::make_shared<QuestInfo>(), MainMission2 = std::make_shared<QuestInfo>();
  // By their ids, and by the groups of their tables: the latest of each.
  Quests SideMissions, SideGroupMissions;
  Quests AchievementMissions, AchievementGroupMissions;
  Quests DailyMissions, ChapterMissions;

  int DailyTimeRefresh = 0;             // when the day's quests start anew, in server time
  int TotalDailyPoint = 0;              // of the day
  OrderedMap<int, int> DailyAwardInfo;  // the day's chests, from 1; a value of 1: claimed
  std::unique_ptr<pb::ChapterQuestInfoResp> ChapterQuestInfo;  // none until the server tells of it

  void Mission_GetData(int type);
  void Mission_RecieveData(int type, int configID);  // claims
  void Mission_Daily_GetInfo();
  void Mission_Daily_GetReward(int id);
  void Mission_Chapter_GetInfo();  // asks once, however often it is called before the answer
  void Mission_Chapter_GetReward(int id);

  // An own quest by its id, made when the server hasn't told of it. None for the second main line.
  Quest GetDataByTypeID(int type, int id);
  Quest GetMainDisplayMission() const;  // of the main lines, the one to do next; or none
  int GetMainDisplayMissionCanReceiveBoxsCount() const;
  int GetRewardCount() const;          // quests and chests that wait to be claimed, chapters aside
  int GetRewardCount(int type) const;  // those of a family, side quests counting with the main lines
  bool IsChestClaimed(int chest) const { return DailyAwardInfo.ValueOr(chest, 0) == 1; }
  // As lists show them: what can be claimed first, what was claimed last.
  static void Sort(QuestList& quests);

  // The current chapter: its row, or null, and its quests.
  const ConfMissionChapter::Item* CurrentChapter() const;
  QuestList CurrentChapterQuests();
  bool IsChapterLineOver() const;

  // The first quest of these kinds along the main line, from this one on; or null.
  static const ConfMissionMain::Item* GetMainQuest(int id, std::span<const int> missionType);
  Quest GetMainQuesetBuildAbout() const;

 protected:
  void OnStart() override;
  void ClearData() override;

 private:
  template<class List>
  void SetMissionData(const List& quests);
  template<class List>
  void SetAwardInfo(const List& chests);
  Quest Merge(const QuestInfo& info);
  bool IsSecondLineOpen() const;

  void OnLogin(const Message& message);
  void OnQuests(const Message& message);
  void OnFinished(const Message& message);
  void OnPush(const Message& message);
  void OnDailyInfo(const Message& message);
  void OnDailyReward(const Message& message);
  void OnChapterInfo(const Message& message);
  void OnChapterReward(const Message& message);

  bool isAskingForChapter = false;
};
