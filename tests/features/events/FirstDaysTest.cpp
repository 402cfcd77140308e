// The first days of a kingdom: tasks of open days bring points, and points open chests.
#include "data/ConfigLoader.h"
#include "engine/widgets/Label.h"
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "features/events/newserver/OpenServerUI.h"
#include "standin/Commands.h"
#include "standin/requests/Missions.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

const PanelSample chest{OpenServerChest{1}};
const PanelSample exchange{UIConst::openServerExchangeList, PanelSample::kAbsent};
using FirstDaysTest = CityOnScreenTest;

TEST_F(FirstDaysTest, TasksBringPointsAndPointsOpenChests) {
  OpenServerManager& manager = OpenServerManager::instance();
  FrameLoop::Step(0);  // it hears only what comes after its start
  // Static, so that the lambda without captures can go through it.
  static constexpr Missions::Goal kDeeds[] = {Missions::Train, Missions::HuntAny, Missions::GatherOnce,
                                              Missions::SpeedUp};
  server.WithPlayer([](Player& player) {
    // Far more than needed, so that each goal finishes at least one task; the wait below counts on
    // as many claimable tasks as there are goals.
    for (Missions::Goal goal : kDeeds) Missions::Count(player, goal, 0, 100'000);
  });
  manager.ReqOpenServerInfo();
  ASSERT_TRUE(Shows([&] {
    return manager.Record() && std::ranges::count(manager.Record()->eventList, OpenServerEventVO::CAN,
                                                  &OpenServerEventVO::state) >= std::ssize(kDeeds);
  }));
  const auto& first = ConfigLoader::Get<ConfSevenDayReward>().dict.begin();
  // Goes through a copy, because the answers that are waited for inside the loop may change the
  // list itself.
  for (const OpenServerEventVO& task : std::vector(manager.Record()->eventList)) {
    if (task.state != OpenServerEventVO::CAN) continue;
    // Read anew for each task and waited for each time, so every claim is checked by itself: 20
    // points and a task worth 10 have to make 30.
    const int before = manager.Record()->info.point();
    manager.ReqOpenServerReward(task.item->Id);
    ASSERT_TRUE(Shows([&] { return manager.Record()->info.point() == before + task.item->Score; }));
  }
  // Without enough points for the first chest the request below would prove nothing.
  ASSERT_GE(manager.Record()->info.point(), first->Score);
  // The parts are bits. The mask leaves the free one, whatever else the chest has.
  ASSERT_EQ(OpenServerExchangeUI::PartsOf(*first) & OpenServerManager::Free, OpenServerManager::Free);
  manager.OpenBoxRequest(first->Id, OpenServerExchangeUI::PartsOf(*first));
  EXPECT_TRUE(Shows([&] { return manager.Record()->StateOf(first->Id) != OpenServerVO::Nothing; }));
}

TEST_F(FirstDaysTest, ADayThatHasNotComeIsNotChosen) {
  ActivityManager& events = ActivityManager::instance();
  FrameLoop::Step(0);
  // Five days from now on, so today is the first and the fifth can't be chosen yet.
  server.WithPlayer([](Player& player) { Command::Run(player, "event 1400001 0 432000"); });
  ASSERT_TRUE(Shows([&] { return events.GetActivityByEventID(OpenServerManager::kEvent) != nullptr; }));
  UIManager::Open(ActivityCenter{OpenServerManager::kEvent});
  Play("until OpenServerUI\nuntil \"Day 5\"\ntap \"Day 5\"\nwait 0.5");
  auto& days = *SceneObject::FindOfType<OpenServerUI>()->object->InChildren<BaseSimpleTab>();
  // Tabs count from zero: "Day 1" is 0 and "Day 5" is 4.
  auto isOn = [&](int day) { return days.GetTabByIndex(day)->Get<TabItem>()->IconA->object->IsActive(); };
  EXPECT_TRUE(isOn(0));
  EXPECT_FALSE(isOn(4));

  server.DropConnections();
  ASSERT_TRUE(Shows([] { return !OpenServerManager::instance().Record(); })) << "the new login clears it";
  // The second row of tabs holds the kinds of tasks. A click there finds no record and has to ask
  // for it, though the page was open all the time.
  SceneObject::FindOfType<OpenServerUI>()->object->AllInChildren<BaseSimpleTab>()[1]->TabClick("0");
  EXPECT_TRUE(Shows([] { return OpenServerManager::instance().Record() != nullptr; })) << "asked for again";
}

TEST_F(FirstDaysTest, EachDayShowsItsOwnTasks) {
  ActivityManager& events = ActivityManager::instance();
  FrameLoop::Step(0);
  // It began a day ago, so the page opens on the second day.
  server.WithPlayer([](Player& player) { Command::Run(player, "event 1400001 -86400 432000"); });
  ASSERT_TRUE(Shows([&] { return events.GetActivityByEventID(OpenServerManager::kEvent) != nullptr; }));
  UIManager::Open(ActivityCenter{OpenServerManager::kEvent});
  Play("until OpenServerUI\nuntil btnGo");
  // All texts of the page, a line for each, to be searched and to be printed if the search fails.
  auto shown = [] {
    std::string texts;
    for (const Label* label : SceneObject::FindOfType<OpenServerUI>()->object->AllInChildren<Label>())
      texts += label->Text() + '\n';
    return texts;
  };
  // Finds the tabs again on each call and tells whether the kind has its red dot. Training belongs
  // to kind 1, so kind 0 must stay without one.
  auto hasDot = [](int kind) {
    auto* kinds = SceneObject::FindOfType<OpenServerUI>()->object->AllInChildren<BaseSimpleTab>()[1];
    return kinds->GetTabByIndex(kind)->Get<TabItem>()->redNumber->object->IsActive();
  };
  EXPECT_FALSE(hasDot(1));
  server.WithPlayer([](Player& player) { Missions::Count(player, Missions::Train, 0, 100'000); });
  EXPECT_TRUE(Shows([&] { return hasDot(1); }));
  EXPECT_FALSE(hasDot(0));
  const std::string ofSecond = shown();
  EXPECT_NE(ofSecond.find("Castle to level 3"), std::string::npos) << ofSecond;
  // A day that has passed can still be chosen, and its tasks differ: the castle to level 2 and not
  // 3.
  Play("tap \"Day 1\"\nwait 0.5");
  EXPECT_NE(shown().find("Castle to level 2"), std::string::npos) << shown();
}

TEST_F(FirstDaysTest, BadgesBuyEachOfferSoOften) {
  OpenServerManager& manager = OpenServerManager::instance();
  FrameLoop::Step(0);
  // Zero at first and 45 later, so that the 45 can't have come with the first answer.
  server.WithPlayer([](Player& player) { player.Kept<pb::GetUserServerActInfoResp>().set_point(0); });
  manager.ReqOpenServerInfo();
  ASSERT_TRUE(Shows([&] { return manager.Record() != nullptr; }));
  server.WithPlayer([](Player& player) { player.Kept<pb::GetUserServerActInfoResp>().set_point(45); });
  manager.ReqOpenExchangeInfo();
  ASSERT_TRUE(
      Shows([&] { return manager.Record()->badgePoint == 45 && !manager.Record()->exchangeList.empty(); }));
  // A copy, since the purchases change the entry in the list.
  const OpenExchangeItemVO first = manager.Record()->exchangeList.front();
  const int price = first.Price(), most = first.item->Count;
  // One request more than the offer allows, so at least one has to be refused.
  for (int i = 0; i <= most; ++i) manager.ReqOpenServerExchange(first.item->Id);
  Play("wait 3");
  // Either the limit or the badges end it. With a price of 10 and a limit of 3, three are bought
  // and 15 badges remain; with 20 and 5, two are bought and 5 remain.
  const int bought = std::min(most, 45 / price);
  EXPECT_EQ(manager.Record()->badgePoint, 45 - bought * price);
  EXPECT_EQ(manager.Record()->exchangeList.front().LeftExchangeNumber(), most - bought);
}

}  // namespace
