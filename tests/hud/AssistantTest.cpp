/*
 * Checks which rows the assistant lists, what its bubble says and when it shows, what a row's
 * button offers and which building the player is led to. The fixture loads small tables and starts
 * the managers. Most tests then build a player with a login made of building rows and work queues,
 * and ask AssistantManager about him. Times are given relative to kNow, so that what is left of a
 * queue is exact.
 */
#include "hud/AssistantManager.h"

#include "city/CityManager.h"
#include "city/panels/BuildingListPanel.h"
#include "features/hero/UserGeneral.h"
#include "player/RoleData.h"
#include "player/UserEnergy.h"
#include "player/UserQueue.h"
#include "player/UserResource.h"
#include "proto/CommonMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

class AssistantTest : public PlayerTest {
 protected:
  AssistantTest() {
    std::string rows = "Id\tBuildingType\tLevel\tName\n";
    // A row's id is type * 100 + level, so 402 is type 4 at level 2. The tests name buildings by
    // these ids alone. Level 6 is the highest there is for each type.
    for (int type : {1, 4, 5, 6, 7, 9, 15}) {
      for (int level = 1; level <= 6; ++level) {
        rows += Concat(type * 100 + level, '\t', type, '\t', level, "\t7\n");
      }
    }
    LoadTables({{"ConfBuilding", rows},
                {"ConfBuildingAmount", "Id\tBuildNum\n1\t15:1\n"},
                {"ConfParameter", "Id\tValue\nBuildingList1\t1501\nBuildingFreeTime\t20\n"},
                {"ConfPlayerSkill", "Id\n1\n2\n3\n"},
                {"ConfPlayerTalent", "Id\tType\tLevel\tPlayerSkill\n1\t1\t1\t1\n2\t2\t1\t2\n3\t3\t1\t3\n"},
                {"ConfArmy", "Id\tArmyType\n1020001\t1\n"}});
    Start<CityManager, UserGeneral, UserQueue, UserEnergy, DayCount, AssistantManager>();
    // nextGift is static because LoginWith is, so it outlives a test and has to be set back here
    // after one that moved it.
    nextGift = kNow + 3600;
  }
  // The table row also serves as the building's own id. That lets a test compare tapped ids with
  // rows, but one login can't hold two buildings of the same type and level.
  static void LoginWith(const std::vector<int>& rows, const std::vector<pb::UserQueueMsg>& queues = {}) {
    pb::LoginResponseMsg reply;
    for (int row : rows) {
      auto* building = reply.mutable_buildinglist()->add_buildinglist();
      building->set_id(row);
      building->set_itemid(row);
    }
    for (auto& queue : queues) *reply.mutable_queuelist()->add_queuelist() = queue;
    // Each login tells when the next gift is due. An hour ahead keeps it out of the way; kNow
    // makes it due.
    pb::DayCountMsg* gift = reply.add_daycounts();
    gift->set_type(17);
    gift->set_value(nextGift);
    Login(reply);
  }
  // The start lies as far back as the end lies ahead, so a queue is half done: 60 gives a progress
  // of 0.5 with 01:00 left. With 0 it ends right now and counts as idle.
  static pb::UserQueueMsg Queue(int id, int type, int left, int item = 0) {
    pb::UserQueueMsg queue;
    queue.set_qid(id);
    queue.set_type(type);
    queue.set_itemid(item);
    queue.set_expiretime(UserQueueMsg::kForever);
    queue.set_starttime(kNow - left);
    queue.set_finishtime(kNow + left);
    queue.set_endtime(kNow + left);
    return queue;
  }
  inline static int nextGift = kNow + 3600;
  // Without those that are always there: builders, marches and energy.
  static std::vector<int> Sections() {
    std::vector<int> list = AssistantManager::GetAssistantList();
    // Filters by the thousands of the id: 1010, 5010 and 8010 go, while 2010, 3020 and 7010 stay.
    std::erase_if(list, [](int id) { return id < 2000 || id / 1000 == 5 || id >= 8000; });
    return list;
  }
};

TEST_F(AssistantTest, ListsWhatThePlayerHas) {
  using Ids = std::vector<int>;
  // A round thousand heads its group and comes only with a row of that group: building 501 brings
  // 3020 and with it 3000, while 101 alone brings neither.
  struct {
    Ids buildings;
    int skills;
    Ids rows;
  } cases[] = {
      {{101}, 0, {}},
      {{101, 501}, 0, {3000, 3020}},
      {{101, 401, 601, 901}, 0, {2000, 2010, 3000, 3010, 3011, 3030}},
      {{101}, 3, {4000, 4010, 4011, 4020, 4021, 4030}},
  };
  for (auto& one : cases) {
    LoginWith(one.buildings);
    // The manager lives through all cases, so talents of the case before must go. Talent line n
    // then gives skill n, as the table pairs them.
    UserGeneral::instance().Talents = {};
    for (int line = 1; line <= one.skills; ++line) UserGeneral::instance().Talents[line] = 1;
    EXPECT_EQ(Sections(), one.rows);
  }
  EXPECT_EQ(AssistantManager::GetAssistantList().front(), 1000);
  EXPECT_EQ(AssistantManager::GetAssistantList().back(), 8010);
}

TEST_F(AssistantTest, SaysWhatMattersMost) {
  pb::LoginResponseMsg reply;
  pb::UserQueueMsg first = Queue(1, UserQueue::BUILDING, 0), research = Queue(2, UserQueue::SCIENCE, 0),
                   camp = Queue(3, UserQueue::MOB_TRAINING, 0);
  // Captures the queues by reference and logs in anew on each call, so a change to one of them
  // counts from the next call on.
  auto said = [&] {
    LoginWith({101, 401, 901}, {first, research, camp});
    return AssistantManager::GetBubbleText();
  };
  EXPECT_EQ(said(), "assistant_bubble_1") << "a builder is idle";
  first = Queue(1, UserQueue::BUILDING, 60, 402);
  EXPECT_EQ(said(), "assistant_bubble_2") << "nothing is researched";
  first.set_targetid(901);
  EXPECT_EQ(said(), "assistant_bubble_3") << "no research while its building is raised";
  research = Queue(2, UserQueue::SCIENCE, 60);
  // The builder moves from 901 to 401, so now the camp is the building that is raised, and its
  // training can't be proposed although its queue is idle.
  first.set_targetid(401);
  EXPECT_NE(said(), "assistant_bubble_3") << "no training while the camp is raised";
  // A gift whose time is exactly now is due already.
  nextGift = kNow;
  EXPECT_EQ(said(), "assistant_bubble_13") << "a gift before all work";
  EXPECT_TRUE(AssistantManager::Look(7010).button.isGreen);
}

TEST_F(AssistantTest, ABuildersRowTellsAndHelps) {
  pb::UserQueueMsg builder = Queue(1, UserQueue::BUILDING, 60, 406);
  builder.set_targetid(401);
  builder.set_helpflag(1);
  LoginWith({101, 401}, {builder});
  AssistantRow row = AssistantManager::Look(1010);
  EXPECT_FLOAT_EQ(row.progress, 0.5f);
  EXPECT_EQ(row.otherProgressText, "01:00");
  EXPECT_EQ(row.button.caption, "queueSpeedUp_1");
  EXPECT_FALSE(row.button.closesList);
  // 15 of the 60 seconds are left, which is below the 20 of BuildingFreeTime in the table.
  SetTime(kNow + 45);
  EXPECT_EQ(AssistantManager::Look(1010).button.caption, "buildingUpgrade_4") << "the last seconds are free";

  EXPECT_EQ(AssistantManager::Look(1020).button.caption, "buildingWorker_10") << "never hired";
  pb::UserQueueMsg second = Queue(2, UserQueue::BUILDING, 0);
  // The queue is still in the list, but its own time ran out a second ago, so the row offers the
  // hiring again as if there were none.
  second.set_expiretime(kNow - 1);
  LoginWith({101}, {builder, second});
  EXPECT_EQ(AssistantManager::Look(1020).button.caption, "buildingWorker_10") << "gone again";
  // A row that can't be used is still returned, with an empty press.
  EXPECT_FALSE(AssistantManager::Look(1030).button.press);
  EXPECT_FALSE(AssistantManager::Look(4010).button.press) << "the lord has no skill";
}

TEST_F(AssistantTest, TheBubbleRestsAfterTheLastClosing) {
  AssistantManager& assistant = AssistantManager::instance();
  Hear({MsgDef::MSG_ASSISTANT_BUBBLE});
  assistant.ResetBubbleTime();
  // The second reset starts the wait over: 80 seconds after the first one the bubble still rests,
  // and it shows 61 seconds after the second. The message comes once, so the first wait leaves
  // nothing behind.
  FrameLoop::Step(40);
  assistant.ResetBubbleTime();
  FrameLoop::Step(40);
  EXPECT_FALSE(assistant.IsShowBubble());
  FrameLoop::Step(21);
  EXPECT_TRUE(assistant.IsShowBubble());
  EXPECT_EQ(Heard().size(), 1u);
}

TEST_F(AssistantTest, LeadsToTheNextBuilding) {
  std::vector<int64_t> tapped;
  // Logs in, listens on each building for a tap, lets the assistant act and returns the ids it has
  // tapped. An empty result means that it tapped none.
  auto next = [&](const std::vector<int>& rows, const std::vector<pb::UserQueueMsg>& queues = {}) {
    LoginWith(rows, queues);
    tapped.clear();
    for (auto& [id, building] : CityManager::instance().MyAllBuildings()) {
      // A building that outlives the login still has its listener; a second one would report the
      // same tap twice.
      if (!building->BuildClick.IsEmpty()) continue;  // it has stayed
      building->BuildClick.Add(&AssistantManager::instance(), [&tapped, id = id] { tapped.push_back(id); });
    }
    AssistantManager::BuildingAssistantFunction();
    return tapped;
  };
  EXPECT_EQ(next({101}), std::vector<int64_t>()) << "a farm is missing";
  // 1501 comes from BuildingList1 in the table: with no building of that type the assistant opens
  // the list of buildings at this row.
  EXPECT_EQ(OpenedPanel::Of(UIConst::buildingListPanel)[0].Or(BuildMenu()).rowId, 1501);
  // 902 and 402 share level 2, the lowest here. 402 is taken although 902 comes first in the
  // login.
  EXPECT_EQ(next({1503, 902, 402, 106}), std::vector<int64_t>{402}) << "the lowest, and of two the older one";
  pb::UserQueueMsg builder = Queue(1, UserQueue::BUILDING, 60, 403);
  // The queue's target takes 402 out of the choice, which leaves 902 as the lowest.
  builder.set_targetid(402);
  EXPECT_EQ(next({1503, 902, 402, 106}, {builder}), std::vector<int64_t>{902}) << "that one is being raised";
  EXPECT_EQ(next({1506, 106}), std::vector<int64_t>()) << "all are as high as they get";
}

}  // namespace
