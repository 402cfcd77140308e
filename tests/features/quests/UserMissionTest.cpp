// What the server tells of quests, and what their records say.
#include "features/quests/UserMission.h"

#include "city/CityManager.h"
#include "player/UserQueue.h"
#include "proto/LoginMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

class UserMissionTest : public PlayerTest {
 protected:
  UserMissionTest() {
    // The main line is a ring, 11 to 12 to 13 and back to 11. Of the second line, 62 differs from
    // 61 only in its Unlock of 4. The side quests 21 and 22 share group 1. All of it is loaded
    // before the managers start.
    LoadTables({
        {"ConfMissionMain",
         "Id\tType\tCondition\tNum\tNext\tName\tDesc\n"
         "11\t3\t7\t50\t12\t1\t2\n12\t2\t15\t1500\t13\t1\t2\n13\t15\t0\t0\t11\t1\t2\n"},
        {"ConfMissionMainSecond",
         "Id\tType\tUnlock\tCondition\tNum\tNum2\tName\tDesc\n"
         "61\t69\t0\t15\t3\t5\t1\t3\n62\t69\t4\t15\t3\t5\t1\t3\n"},
        {"ConfMissionSide",
         "Id\tGroup\tType\tCondition\tNum\tName\tDesc\n21\t1\t8\t5\t1\t1\t2\n22\t1\t8\t5\t9\t1\t2\n"},
        {"ConfMissionDaily", "Id\tType\tNum\tScore\tName\tDesc\n31\t68\t5\t20\t1\t1\n32\t58\t5\t20\t1\t1\n"},
        {"ConfEventCost", "Id\tType\tNum\tDesc\n91\t68\t5\t1\n"},
        {"ConfParameter", "Id\tValue\nDailyReward\t20,40,60\n"},
        {"ConfBuilding", "Id\tBuildingType\tLevel\tName\n1501\t15\t1\t4\n"},
        {"ConfArmy", "Id\tName\n7\tinfantry\n"},
        {"ConfLanguage",
         "Id\tEN\n1\tDo {0}\n2\t{1} of {0}\n3\t{0} of {2} at {1}\n4\tFarm\ninfantry\tInfantry\n"},
    });
    UseLanguage(LanguageType::EN);
    Start<UserMission, UserQueue, CityManager>();
  }
  // Builds a quest as the server tells it. In these tests state 2 is one whose reward can be
  // claimed, and 3 is no longer counted.
  static pb::QuestInfo Quest(int type, int id, int state, int dayScore = 0) {
    pb::QuestInfo quest;
    quest.set_type(type);
    quest.set_id(id);
    quest.set_resutl(state);
    quest.set_dayscore(dayScore);
    return quest;
  }
  // Sends all the quests in one message, which is what lets a test see that a family is announced
  // once and not per quest.
  static void Push(std::initializer_list<pb::QuestInfo> quests) {
    pb::QuestUpdateResp push;
    for (const pb::QuestInfo& quest : quests) *push.add_quests() = quest;
    Receive(ProtoDef::PUSH_USERQUESTMSG, push);
  }
  UserMission& missions = UserMission::instance();
};

TEST_F(UserMissionTest, EachFamilyIsToldOnceAndKeptByIdAndGroup) {
  Hear({MsgDef::MSG_MAINQUEST_UPDATE, MsgDef::MSG_SIDEQUEST_UPDATE, MsgDef::MSG_DAILYQUEST_UPDATE,
        MsgDef::MSG_CHAPTERQUEST_UPDATE});
  // Neither an empty push nor the types 106 and 7 may cause an announcement.
  Push({});
  Push({Quest(106, 5, 2), Quest(7, 5, 2)});
  EXPECT_TRUE(Heard().empty());
  // Five quests make three announcements: types 6 and 1 share the main one, and the two daily
  // quests share theirs.
  Push({Quest(6, 61, 0), Quest(1, 11, 2), Quest(2, 21, 3), Quest(3, 31, 0, 20), Quest(3, 32, 2, 45)});
  EXPECT_EQ(Heard(), (std::vector<std::string>{"MSG_MAINQUEST_UPDATE", "MSG_SIDEQUEST_UPDATE",
                                               "MSG_DAILYQUEST_UPDATE"}));
  // Quest 22 takes the place of 21 in the group, while both stay in the map by id.
  Push({Quest(2, 22, 2)});
  EXPECT_EQ(missions.SideGroupMissions.at(1)->id, 22);
  EXPECT_EQ(missions.SideMissions.at(21)->id, 21) << "the quest before keeps its own record";
  EXPECT_EQ(missions.GetDataByTypeID(QuestInfo::Side, 22), missions.SideMissions.at(22));
  EXPECT_EQ(missions.TotalDailyPoint, 45);
  // Quests 11, 22 and 32 are in state 2, and 45 points reach the chests at 20 and 40 but not the
  // one at 60: 3 + 2 = 5.
  EXPECT_EQ(missions.GetRewardCount(), 5) << "main, side, daily, two chests";

  pb::GetDailyAwardResp chest;
  // Once the first chest is marked as taken, only the one at 40 is left.
  chest.add_info()->set_id(1);
  chest.mutable_info(0)->set_staus(1);
  Receive(ProtoDef::DAILYMISSION_BOX_GETREWARD, chest);
  EXPECT_EQ(missions.GetMainDisplayMissionCanReceiveBoxsCount(), 1);
}

// A claimable quest goes first, and the main line wins if both are. When the first line is in
// state 1, quest 61 takes over only while the second builder is there, and 62 with its Unlock of 4
// doesn't take over at all.
TEST_F(UserMissionTest, TheNextMainQuestIsChosenFromBothLines) {
  struct {
    int first, second, secondId;
    bool hasBuilder;
    int shown;
  } cases[] = {{2, 2, 61, true, 11},  {0, 2, 61, false, 61}, {0, 0, 61, true, 11}, {1, 0, 61, true, 61},
               {1, 0, 61, false, 11}, {1, 0, 62, true, 11},  {3, 1, 61, true, 61}, {3, 0, 61, false, 11}};
  for (const auto& one : cases) {
    for (int queue : {11, 12}) {
      pb::UserQueueMsg builder;
      builder.set_qid(queue);
      builder.set_type(UserQueue::BUILDING);
      // Queue 11 runs on in every case; queue 12 has run out unless the case has the builder. Both
      // are sent each time, so nothing is left over from the case before.
      builder.set_expiretime(queue == 11 || one.hasBuilder ? kNow + 1000 : kNow - 1000);
      Receive(ProtoDef::PUSH_QUEUE_MSG, builder);
    }
    Push({Quest(1, 11, one.first), Quest(6, one.secondId, one.second)});
    EXPECT_EQ(missions.GetMainDisplayMission()->id, one.shown)
        << one.first << one.second << one.secondId << one.hasBuilder;
  }
}

// The quest's type decides where its condition is looked up: 7 is found among the armies as
// Infantry, 15 among the buildings as Farm. Where there is nothing to look up, the placeholders
// stay, and an unknown id or type gives empty texts.
TEST_F(UserMissionTest, TextsAndProgressComeFromTheRow) {
  struct {
    int type, id;
    const char *name, *des;
  } cases[] = {{1, 11, "Do Infantry", "50 of Infantry"},
               {1, 12, "Do Farm", "1,500 of Farm"},
               {1, 13, "Do {0}", "{1} of {0}"},
               {2, 21, "Do {0}", "{1} of {0}"},  // a monster that no table knows
               {3, 31, "Do 5", "Do 5"},
               {6, 61, "Do 3", "3 of Farm at 5"},
               {109, 91, "", "Do 5"},
               {1, 99, "", ""},
               {50, 11, "", ""}};
  for (const auto& one : cases) {
    const QuestInfo::Texts texts = QuestInfo(one.type, one.id).GetDes();
    EXPECT_EQ(texts.name, one.name) << one.id;
    EXPECT_EQ(texts.des, one.des) << one.id;
  }
  // A progress of 2000 is shown as no more than the 1500 that are asked for.
  QuestInfo quest(QuestInfo::Main, 12, "2000");
  EXPECT_EQ(quest.GetDes().des, "1,500/1,500 of Farm");
  quest.process = 300;
  EXPECT_EQ(quest.GetProcessStr(), "300/1,500");
  // 300 of 1500 is 0.2.
  EXPECT_FLOAT_EQ(quest.GetProcessValue(), 0.2f);
  // A claimable quest is shown as full, even though its process still says 300.
  quest.resutl = QuestInfo::Claimable;
  EXPECT_EQ(quest.GetProcessStr(), "1,500/1,500");
  // Nothing in the line matches 77. The search follows Next from 11 through 12 and 13 and has to
  // stop when it meets 11 again, or it would never end.
  constexpr int kNone[] = {77};
  EXPECT_EQ(UserMission::GetMainQuest(11, kNone), nullptr) << "the line leads back to its start";
}

}  // namespace
