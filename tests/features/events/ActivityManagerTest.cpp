/*
 * Gives the event manager a small table and a pushed list of time windows, then checks which
 * events it lists, which count as open and how the days of a window are numbered. The fixture
 * loads the table before it starts the managers, so the pushed ids have rows to be matched with.
 * Windows are counted from kNow, so the results don't depend on the hour of the run.
 */
#include "features/events/ActivityManager.h"

#include "player/SwitchServerData.h"
#include "proto/ActivityMsg.pb.h"
#include "tests/player/PlayerFixture.h"

namespace {

class ActivityManagerTest : public PlayerTest {
 protected:
  ActivityManagerTest() {
    LoadTables({{"ConfEvent",
                 "Id\tEventId\tType\tIsOpen\tIsShow\tOrder\tCalendar\n"
                 "1\t1400002\t0\t1\t1\t2\tfirst,second\n"
                 "2\t1400005\t0\t1\t1\t1\t\n"
                 "3\t1400011\t0\t1\t1\t3\t\n"
                 "4\t1400501\t501\t1\t0\t4\t\n"}});
    Start<ActivityManager, SwitchServerData>();
  }
  struct Window {
    int id, start, end;
  };
  // Starts and ends are seconds from kNow: {-10, 100} is running already, {50, 100} is still to
  // come.
  void Announce(std::initializer_list<Window> windows) {
    pb::GetActivityBasicInfoResp list;
    for (const Window& window : windows) {
      pb::ActivityBasicInfo& info = *list.add_baseinfos();
      info.set_activityid(window.id);
      info.set_starttime(kNow + window.start);
      info.set_endttime(kNow + window.end);
    }
    Receive(ProtoDef::PUSH_ACTIVITY_BASIC_LIST, list);
  }
  std::vector<int> Listed() const {
    std::vector<int> ids;
    for (const ActivityPointer& event : events.ActivityList()) ids.push_back(event->id);
    return ids;
  }

  ActivityManager& events = ActivityManager::instance();
};

TEST_F(ActivityManagerTest, OpenEventsComeFirstAndSecondWindowsJoinTheirEvent) {
  Hear({MsgDef::MSG_LOAD_ACTIVITYLIST});
  Announce({{1400002, -10, 100},
            {1400005, 50, 100},
            {1400002, 200, 300},
            {1400002, -10, 900},
            {1400011, -10, 100},
            {1400501, -10, 100},
            {1400501, 200, 300},
            {1499999, -10, 100}});
  // 1400005 has the lower Order, 1 against 2, but 1400002 is running and goes first.
  EXPECT_EQ(Listed(), (std::vector<int>{1400002, 1400005})) << "the visit is switched off";
  // Three windows were announced for it with two different starts, -10 and 200.
  EXPECT_EQ(events.ActivityList()[0]->activityTimeList.size(), 2u);
  EXPECT_EQ(events.GetAllActivityList().size(), 5u);
  EXPECT_TRUE(events.IsActivityOpen(1400002));
  EXPECT_FALSE(events.IsActivityOpen(1400005)) << "it hasn't begun";
  EXPECT_EQ(events.GetActivityOpen(501), 1400501);
  EXPECT_FALSE(events.IsActivityOpen(1499999)) << "the table doesn't know it";
  events.UpdateEventRedPoint(1400002, 3);
  events.UpdateEventRedPoint(1400005, 1);
  FrameLoop::Step(0);
  // Nothing has read Heard before, so the count covers the list as well as both red points.
  EXPECT_EQ(Heard().size(), 2u) << "many changes in a frame are told once";
  EXPECT_TRUE(events.HaveRedPoint());
}

TEST_F(ActivityManagerTest, DaysAreCountedFromTheWindowsFirst) {
  constexpr int kDay = 86400, kMidnight = kNow - kNow % kDay;
  // From ten in the morning for 24 hours, so it touches two calendar days. The next midnight is
  // day 2 although just 14 hours have passed, and a moment before the start is day 0.
  const ActivityTime window{kMidnight + 10 * 3600, kMidnight + 10 * 3600 + kDay};
  ActivityVO event;
  event.id = 1400002;
  EXPECT_EQ(ActivityVO::GetDay(window, kMidnight - 1), 0);
  EXPECT_EQ(ActivityVO::GetDay(window, kMidnight + 12 * 3600), 1);
  EXPECT_EQ(ActivityVO::GetDay(window, kMidnight + kDay), 2);
  EXPECT_EQ(event.GetDayDesc(2), "second");
  EXPECT_EQ(event.GetDayDesc(0), "");
  EXPECT_EQ(event.GetDayDesc(3), "");
}

}  // namespace
