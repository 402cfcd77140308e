/*
 * Checks that queues keep their identity while messages change them, which states and buttons
 * follow from a job's times, and when a builder counts as free. Jobs written in seconds from now
 * become messages, come in by login or push, and are read back through UserQueue. A login replaces
 * the whole list, and setting the clock stands for waiting. States also depend on the player's
 * armies and equipment, so those stores are started too.
 */
#include "city/panels/BuildingWorkerPanel.h"
#include "features/alliance/NewAllianceManager.h"
#include "player/UserQueue.h"

#include "features/equipment/UserEquipment.h"
#include "player/PlayerInfo.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "proto/GeneralMsg.pb.h"
#include "tests/player/InAlliance.h"
#include "tests/player/PlayerFixture.h"

namespace {

using QueueState = UserQueueMsg::QueueState;

// end is the time left, while expire is an absolute time. The clock is read when a job is
// converted into a message. The full length is 400 seconds whatever end says: from 100 seconds ago
// to 300 ahead.
struct Job {
  int id, type, item, end;  // seconds from now
  int64_t target = 0;
  int expire = UserQueueMsg::kForever;
  operator pb::UserQueueMsg() const {
    pb::UserQueueMsg queue;
    queue.set_qid(id);
    queue.set_type(type);
    queue.set_itemid(item);
    queue.set_targetid(target);
    queue.set_expiretime(expire);
    const int now = TimeUtils::GetCurrentTimeSec();
    queue.set_starttime(now - 100);
    queue.set_endtime(now + 300);
    queue.set_finishtime(now + end);
    return queue;
  }
};

class UserQueueTest : public PlayerTest {
 protected:
  UserQueueTest() {
    LoadTables({{"ConfParameter", "Id\tValue\nBuildingFreeTime\t300\n"},
                {"ConfItem", "Id\tEffectBuff\n1\t1051015,60\n2\t,1051014\n3\t1051014,60\n4\t1051016,60\n"}});
    Start<UserQueue, UserResource, UserBuff, UserEquipment, PlayerInfo>();
    Dispatcher::Add(MsgDef::MSG_QUEUE_UPDATE, this, &UserQueueTest::Hear);
  }
  void Hear(const Message& message) { changed = MsgDef::MSG_QUEUE_UPDATE.In(message); }
  void LoginWith(std::initializer_list<Job> jobs) {
    pb::LoginResponseMsg reply;
    for (const Job& job : jobs) *reply.mutable_queuelist()->add_queuelist() = job;
    Login(reply);
  }
  UserQueueMsg& Queue(int id) { return *queues.GetQueueById(id); }

  UserQueue& queues = UserQueue::instance();
  // The queue announced last. As a Ref it doesn't keep a dropped queue alive.
  Ref<UserQueueMsg> changed;
};

TEST_F(UserQueueTest, PanelsKeepTheQueueThatTheyWereGiven) {
  LoginWith({{11, UserQueue::BUILDING, 5, 400, 7}});
  Ref<UserQueueMsg> held = queues.GetQueueByType(UserQueue::BUILDING, 7);
  // Progress is the share of the 400 seconds that has passed: with 400 to go it is 0, with 100 to
  // go it is 1 - 100 / 400 = 0.75.
  EXPECT_FLOAT_EQ(held->GetProcess(), 0);
  Receive(ProtoDef::PUSH_QUEUE_MSG, Job{11, UserQueue::BUILDING, 5, 100, 7});
  EXPECT_EQ(changed, held);
  EXPECT_EQ(held->GetEndTime(), 100);
  EXPECT_FLOAT_EQ(held->GetProcess(), 0.75f);
  Receive(ProtoDef::QUEUE_BUY, Job{12, UserQueue::BUILDING, 0, 0});
  EXPECT_EQ(queues.QueueList(UserQueue::ALL).size(), 2u);
  // The order differs from before, so a queue has to be matched by its id and not by its place.
  LoginWith({{12, UserQueue::BUILDING, 0, 0}, {11, UserQueue::BUILDING, 5, 60, 7}});
  EXPECT_EQ(held, queues.GetQueueById(11)) << "a login that tells of it again closes no panel";
  EXPECT_EQ(held->GetEndTime(), 60);
  EXPECT_EQ(queues.QueueList(UserQueue::ALL).size(), 2u);
  Login({});
  EXPECT_EQ(held, nullptr);
}

TEST_F(UserQueueTest, AJobIsWorkThenSomethingToCollect) {
  int riders = 1020001;
  LoginWith({{11, UserQueue::BUILDING, 5, 0},
             {31, UserQueue::MOB_TRAINING, riders, 0, riders},
             {71, UserQueue::HOSPITAL, 7, 0},
             {81, UserQueue::EQUIP, 7, 0}});
  pb::UserArmyMsg army;
  army.set_armyid(riders);
  auto states = [&] {
    std::string text;
    // One digit for each queue: builder, training, hospital, equipment. 3 means nothing to do, 1
    // work under way, 2 something to collect.
    for (int id : {11, 31, 71, 81}) text += Concat(static_cast<int>(Queue(id).GetState()));
    return text;
  };
  EXPECT_EQ(states(), "3333");
  army.set_training(10);
  army.set_trainfinishtime(kNow + 1);
  army.set_healing(1);
  Receive(ProtoDef::PUSH_USERARMYMSG, army);
  // The training queue's own time is up, but the army trains for another second, so 31 is at work.
  // The healed soldier gives 71 something to collect.
  EXPECT_EQ(states(), "3123");
  SetTime(kNow + 1);
  pb::UserEquipmentMsg forged;
  forged.set_equipid(1);
  forged.set_state(EquipmentPiece::Forging);
  Receive(ProtoDef::PUSH_USEREQUIPMENT, forged);
  EXPECT_EQ(states(), "3222");
  // One second earlier the finish times of the queues lie ahead, which makes the four busy
  // whatever the army and the equipment say.
  SetTime(kNow - 1);
  EXPECT_EQ(states(), "1111");
}

TEST_F(UserQueueTest, TheLastMinutesOfABuilderAreFree) {
  LoginWith({{11, UserQueue::BUILDING, 5, 324},
             {21, UserQueue::SCIENCE, 5, 24},
             {91, UserQueue::WALL_REPAIR, 5, 24}});
  BeInAlliance(1);
  UserQueueMsg &builder = Queue(11), &research = Queue(21), &wall = Queue(91);
  // 324 seconds less the 300 free ones leave 24, which cost one gold. When those have passed, the
  // rest is free and the other buttons give way.
  EXPECT_EQ(builder.GetRealEndTime(), 24);
  EXPECT_EQ(builder.GetCost(), 1);
  EXPECT_TRUE(builder.IsShowAllianceHelpBtn());
  builder.helpFlag = 1;
  EXPECT_TRUE(builder.IsShowSpeedUpBtn());
  SetTime(kNow + 24);
  EXPECT_TRUE(builder.IsShowFreeBtn() && !builder.IsShowSpeedUpBtn() && !builder.IsShowAllianceHelpBtn());
  EXPECT_EQ(builder.GetCost(), 0);

  // Item 3 suits both queues, 1 just the builder and 4 just the research. Item 2 has an empty
  // field before its comma and suits neither.
  EXPECT_EQ(builder.GetAvailableSpeedUpItem(), (std::vector<int>{1, 3}));
  EXPECT_EQ(research.GetAvailableSpeedUpItem(), (std::vector<int>{3, 4}));
  EXPECT_FALSE(builder.CanItemSpeedUp());
  pb::UserItemList items;
  items.add_itemlist()->set_itemid(3);
  items.mutable_itemlist(0)->set_itemcount(1);
  Receive(ProtoDef::PUSH_USERITEMS_MSG, items);
  EXPECT_TRUE(builder.CanItemSpeedUp());
  EXPECT_FALSE(wall.CanItemSpeedUp());
}

TEST_F(UserQueueTest, ABuilderIsNeededForLongEnough) {
  constexpr int kBusy = 5, kIdle = 0;
  struct Case {
    int first, second, secondStays;  // seconds; 0: there is none
    bool isFree, isFreeForHour;
  };
  for (const Case& one : {Case{kIdle, kIdle, 0, true, true}, Case{kBusy, kIdle, 0, false, false},
                          Case{kBusy, kIdle, 3600, true, true}, Case{kBusy, kIdle, 3599, true, false},
                          Case{kBusy, kIdle, -1, false, false}, Case{kBusy, kBusy, 9999, false, false}}) {
    SCOPED_TRACE(Concat(one.first, one.second, ' ', one.secondStays));
    Job first{11, UserQueue::BUILDING, one.first, 0};
    Job second{12, UserQueue::BUILDING, one.second, 0, 0, kNow + one.secondStays};
    // The login drops the queues of the row before. The second builder is sent first here, so the
    // answer must not hang on the first queue in the list.
    one.secondStays ? LoginWith({second, first}) : LoginWith({first});
    // Otherwise a panel opened for an earlier row would be found again below.
    OpenedPanel::opened.clear();
    EXPECT_EQ(queues.HaveFreeBuildingQueue(), one.isFree);
    // Starts as the wrong answer, so a callback that doesn't run fails the test.
    bool answer = !one.isFreeForHour;
    queues.UseBuildingQueue([&](bool isFree) { answer = isFree; }, 3600, nullptr, 0);
    EXPECT_EQ(answer, one.isFreeForHour);
    // The panel about a long job opens in one row, the one with 3599: the second builder is free
    // now but leaves a second before the hour is over.
    EXPECT_EQ(OpenedPanel::With<LongJob>().value_or(LongJob{}).seconds,
              one.isFree != one.isFreeForHour ? 3600 : 0);
  }
  LoginWith(
      {{14, UserQueue::BUILDING, 1, 0}, {12, UserQueue::BUILDING, 2, 0}, {13, UserQueue::BUILDING, 3, 0}});
  // The order is not that of arrival (14, 12, 13), nor of ids, nor of finishing times, which would
  // put 14 first.
  EXPECT_EQ(queues.GetBuildingQueue()[0]->qid, 12);
  EXPECT_EQ(queues.GetBuildingQueue()[1]->qid, 14);
  EXPECT_TRUE(queues.IsHaveFirstRecharge());
}

}  // namespace
