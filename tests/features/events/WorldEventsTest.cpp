// Events that are played on the world map: those who are lost there, and the barbarians.
#include "features/alliance/NewAllianceManager.h"
#include "features/events/ActivityManager.h"
#include "features/events/barbarian/BarbarianManage.h"
#include "features/events/center/ActivityMainPanel.h"
#include "standin/Commands.h"
#include "standin/alliance/Alliances.h"
#include "standin/requests/Missions.h"
#include "tests/city/CityOnScreen.h"

namespace {

using WorldEventsTest = CityOnScreenTest;

// The event runs from now for 432000 seconds, that is five days, longer than any of these tests
// lets pass.
void Begin(Player& player, int event) {
  Command::Run(player, Concat("event ", event, " 0 432000"));
}

TEST_F(WorldEventsTest, AVisitOpensTheFirstChestOnce) {
  // The manager has to exist and have run one frame before the server begins the event, or it
  // would miss the news.
  ActivityManager::instance();
  FrameLoop::Step(0);
  server.WithPlayer([](Player& player) {
    Begin(player, ActivityManager::FIND_NPC);
    // One visit is worth 5 points, which is enough for the first chest: the page shows 5/100
    // below.
    Missions::Count(player, Missions::VisitNpc, 1250001);
  });
  ASSERT_TRUE(Shows([] {
    const ActivityPointer event = ActivityManager::instance().GetActivityByEventID(ActivityManager::FIND_NPC);
    // redNumber counts the chests that can be opened. It is 1 after a single visit, and 5 once all
    // 100 points are reached in the next test.
    return event && event->redNumber == 1;
  }));
  UIManager::Open(ActivityCenter{ActivityManager::FIND_NPC});
  constexpr int kSackOfFood = 1041101;
  auto food = [&] { return owned.GetItemAmout(kSackOfFood); };
  const int before = food();
  // The text is awaited before the tap, so that the chest is ready when it is touched.
  Play("until \"Points: 5/100\"\ntap FindNpcUI/boxs/FindNpcBoxItem\nwait 1");
  EXPECT_TRUE(Shows([&] { return food() > before; }));
  const int after = food();
  // A second tap on the opened chest only previews the reward. The food must stay as it is, and
  // the preview has to be closed before going on.
  Play("wait 2\ntap FindNpcUI/boxs/FindNpcBoxItem\nwait 1");
  EXPECT_EQ(food(), after) << "it shows what was in it";
  UIManager::instance().CloseUI(UIConst::RewardPreviewPanel);
  // The page stays open during this visit, so its text has to move from 5 to 10 by itself.
  server.WithPlayer([](Player& player) { Missions::Count(player, Missions::VisitNpc, 1250001); });
  Play("until \"Points: 10/100\"");  // while he looks
}

TEST_F(WorldEventsTest, TheLastRewardOfVisitsIsABuffThatIsShown) {
  ActivityManager& events = ActivityManager::instance();
  FrameLoop::Step(0);
  server.WithPlayer([](Player& player) {
    Begin(player, ActivityManager::FIND_NPC);
    // Twenty visits at 5 points make the full 100, so that even the last chest can be opened.
    for (int i = 0; i < 20; ++i) Missions::Count(player, Missions::VisitNpc, 1250001);
  });
  ASSERT_TRUE(Shows([&] {
    const ActivityPointer event = events.GetActivityByEventID(ActivityManager::FIND_NPC);
    return event && event->redNumber == 5;
  }));
  UIManager::Open(ActivityCenter{ActivityManager::FIND_NPC});
  Play("until \"Points: 100/100\"\ntap \"100\"");
  EXPECT_TRUE(Shows([] { return UIManager::instance().Opening(UIConst::BuffTipsPanel); }));
  // One of the five chests was taken by the tap, so four are left.
  EXPECT_TRUE(Shows([&] { return events.GetActivityByEventID(ActivityManager::FIND_NPC)->redNumber == 4; }));
}

TEST_F(WorldEventsTest, WhoeverHoldsTheBarbariansOffWinsPoints) {
  BarbarianManage& manager = BarbarianManage::instance();
  FrameLoop::Step(0);
  server.WithPlayer([](Player& player) { Begin(player, ActivityManager::BARBARIAN); });
  // Only an answer to the request turns this false; a refusal leaves it as it is.
  bool isRefused = true;
  manager.StartActivity(1, {&manager, [&](const auto&) { isRefused = false; }});
  // Emptied so that the wait below can end only with a fresh answer. By then the refused start,
  // which was sent earlier, has had its chance to be answered.
  manager.Data.reset();
  manager.GetInfo();
  ASSERT_TRUE(Shows([&] { return manager.Data.has_value(); }));
  EXPECT_TRUE(isRefused) << "he isn't in any alliance";
  EXPECT_EQ(manager.MaxLevel(), 1);

  // Now he belongs to an alliance with rank R4, and the same request as before is granted.
  server.WithPlayer(
      [](Player& player) { Alliances::Enter(player, Alliances::All(player).front(), Alliances::R4); });
  pb::PointMsg camp;
  manager.StartActivity(1, {&manager, [&](const auto& told) { camp = told; }});
  // The place of the camp stays at 0 until the answer fills it in.
  ASSERT_TRUE(Shows([&] { return camp.x() > 0; }));
  manager.GetInfo();
  ASSERT_TRUE(Shows([&] { return manager.IsRunning(); }));
  // Ten minutes are enough for the attack to be over. The state and the scores are asked for again
  // afterwards.
  Pass(600);
  manager.GetInfo();
  ASSERT_TRUE(Shows([&] { return !manager.IsRunning(); }));
  EXPECT_GT(manager.Data->myscore(), 0);
  // The alliance's score holds more than his own share, so it must be strictly greater.
  EXPECT_GT(manager.Data->alliancescore(), manager.Data->myscore());
}

}  // namespace
