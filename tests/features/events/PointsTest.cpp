// Points of the day: earned by what the player does, and worth a reward at each threshold.
#include "core/MsgDef.h"
#include "data/RewardIds.h"
#include "features/events/ActivityManager.h"
#include "features/events/points/WestOverlordUI.h"
#include "standin/Commands.h"
#include "standin/requests/Missions.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

const PanelSample rules{WestRankRules{10010}};
const PanelSample ranking{WestRanking{ActivityManager::WEST_OVERLORD_1}};

using EventPointsTest = CityOnScreenTest;

TEST_F(EventPointsTest, WhatIsGatheredOnTheFirstDayReachesTheThresholds) {
  static constexpr int kEvent = ActivityManager::WEST_OVERLORD_1;
  WestOverlordManager& manager = WestOverlordManager::instance();
  // The manager was created just above, and this frame lets it start before the server begins the
  // events.
  FrameLoop::Step(0);  // it hears only what comes after its start
  server.WithPlayer([](Player& player) {
    for (int id : {1400003, 1400015}) Command::Run(player, Concat("event ", id, " 900000 9"));
    // Runs from now for 432000 seconds, which is five days of 86400, so the event is still on when
    // a day passes below.
    Command::Run(player, Concat("event ", kEvent, " 0 432000"));
  });
  manager.ReqWestOverLordInfo(kEvent);
  const WestOverlordManager::Record record = manager.Find(kEvent);
  // Today() stays null until the answer has come, so the threshold may be read only after this
  // wait.
  ASSERT_TRUE(Shows([&] { return record->Today() != nullptr; }));
  const int goal = record->Today()->point(1);
  // So much food passes the threshold at index 1 and the one at index 2 as well; the latter is
  // left unclaimed for the change of day.
  server.WithPlayer(
      [](Player& player) { Missions::Count(player, Missions::Gather, RewardIds::FOOD, 500'000'000); });
  ASSERT_TRUE(Shows([&] { return record->curPoint >= goal; }));
  EXPECT_EQ(record->rewardStatus[1], WestOverlordVO::Claimable);
  manager.Claim(kEvent, 1);
  ASSERT_TRUE(Shows([&] { return record->rewardStatus[1] == WestOverlordVO::Claimed; }));
  server.WithPlayer(
      [](Player& player) { Missions::Count(player, Missions::Gather, RewardIds::FOOD, 1'000'000); });
  // The wait below asks for a rise above this value, which proves that a further update was heard
  // before the status is checked again.
  const int before = record->curPoint;
  ASSERT_TRUE(Shows([&] { return record->curPoint > before; }));
  EXPECT_EQ(record->rewardStatus[1], WestOverlordVO::Claimed) << "more points don't bring it back";
  EXPECT_FALSE(record->GetRewardList(3).empty());

  ASSERT_EQ(record->rewardStatus[2], WestOverlordVO::Claimable);
  Pass(86400);
  Heard();
  // The claim comes a day late, for a reward of step 1. The request after it makes the client wait
  // for step 2, which gives a refusal time to arrive before the errors are counted.
  manager.Claim(kEvent, 2);
  manager.ReqWestOverLordInfo(kEvent);
  ASSERT_TRUE(Shows([&] { return record->currentStep == 2; }));
  EXPECT_EQ(std::ranges::count(Heard(), "MSG_NET_STATUSERROR"), 0) << "what is left of a day comes by mail";
}

TEST_F(EventPointsTest, EachWayToEarnPointsIsTold) {
  for (int type : {10001, 10002, 10003, 10004, 10010}) {
    EXPECT_FALSE(WestOverlordManager::GetRankDayDesc(type).empty()) << type;
  }
  // A type that has no text yields an empty string, so the five types above are really found and
  // don't get some default text.
  EXPECT_TRUE(WestOverlordManager::GetRankDayDesc(10011).empty());
}

}  // namespace
