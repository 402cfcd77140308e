// Gold that is spent anywhere counts for the event of spending.
#include "core/MsgDef.h"
#include "features/events/ActivityManager.h"
#include "features/events/spending/ConsumePanel.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

using SpendingTest = CityOnScreenTest;

// They need an event that runs.
const PanelSample panels[] = {{UIConst::consumePanel, PanelSample::kAbsent},
                              {UIConst::consumeRankUI, PanelSample::kAbsent}};

TEST_F(SpendingTest, ATaskIsClaimedOnceSoMuchIsSpent) {
  ConsumeManager& spending = ConsumeManager::instance();
  FrameLoop::Step(0);  // it hears only what comes after its start
  // Gold counts one to one: 600 spent become the 600 points that are checked below.
  server.WithPlayer([](Player& player) { player.Pay({{Player::Gold, 600}}); });
  ASSERT_TRUE(Shows([&] { return spending.HaveRedPoint(ConsumeManager::CONSUME_TYPE); }));
  const ConsumeManager::Record record = spending.GetConsumeByEventType(ConsumeManager::CONSUME_TYPE);
  EXPECT_EQ(record->curPoint, 600);
  // Tasks that can be claimed stand in front, so the first one is ready now that the red point
  // shows.
  const int first = record->pointItemList.front().item->Id;
  spending.ReqConsumeReward(first, record->id);
  ASSERT_TRUE(Shows([&] { return record->pointItemList.back().item->Id == first; })) << "it goes to the end";
  // The 600 points cover at least two tasks: when the first has moved to the end, its successor is
  // claimable too.
  EXPECT_EQ(record->pointItemList.front().state, ConsumePointVO::Claimable) << "the next one";

  // The ranking isn't there until it is asked for; the list fills with the answer, and the own
  // rank is read after that.
  spending.ReqConsumeRank(record->id);
  ASSERT_TRUE(Shows([&] { return !record->dashBoardList.empty(); }));
  EXPECT_GT(record->curRank, 0);
  // Must come before the second claim, so that the error is listened for when it arrives.
  Hear({MsgDef::MSG_NET_STATUSERROR});
  // The same reward again: the server has to answer with an error instead of paying twice.
  spending.ReqConsumeReward(first, record->id);
  EXPECT_TRUE(Hears("MSG_NET_STATUSERROR"));
}

TEST_F(SpendingTest, ARoundFollowsTheLastWithoutALogin) {
  // Both managers have to run before the new login, so that they hear what it tells.
  Start<ActivityManager, ConsumeManager>();
  ConsumeManager& spending = ConsumeManager::instance();
  LogInAnew();
  constexpr int kRebate = 1201;
  auto spent = [&](int type) {
    const ConsumeManager::Record record = spending.GetConsumeByEventType(type);
    // -1 keeps a missing record apart from one with 0 points. The wait for 0 below is therefore
    // met only by a record that exists and has started over.
    return record ? record->curPoint : -1;
  };
  for (int type : {ConsumeManager::CONSUME_TYPE, kRebate}) {
    SCOPED_TRACE(type);
    // The id of an event is its type on top of 1400000, so the rebate of type 1201 is event
    // 1401201.
    const int event = 1400000 + type;
    server.WithPlayer([&](Player& player) {
      Command::Run(player, Concat("event ", event, " 0 3600"));
      player.Pay({{Player::Gold, 600}});
    });
    ASSERT_TRUE(Shows([&] { return spent(type) >= 600; }));
    // The round lasts 3600 seconds; ten more carry the clock safely past its end.
    Pass(3600 + 10);
    // Open and back at 0 points means that the next round has begun, with no login in between.
    EXPECT_TRUE(Shows([&] { return spending.IsOpen(type) && spent(type) == 0; }));
    EXPECT_TRUE(Shows([&] { return ActivityManager::instance().GetActivityOpen(type) == event; }));
  }
}

}  // namespace
