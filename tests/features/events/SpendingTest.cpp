// Gold that is spent anywhere counts for the event of spending.
#include "core/MsgDef.h"
#include "features/events/spending/ConsumePanel.h"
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
  server.WithPlayer([](Player& player) { player.Pay({{Player::Gold, 600}}); });
  ASSERT_TRUE(Shows([&] { return spending.HaveRedPoint(ConsumeManager::CONSUME_TYPE); }));
  const ConsumeManager::Record record = spending.GetConsumeByEventType(ConsumeManager::CONSUME_TYPE);
  EXPECT_EQ(record->curPoint, 600);
  const int first = record->pointItemList.front().item->Id;
  spending.ReqConsumeReward(first, record->id);
  ASSERT_TRUE(Shows([&] { return record->pointItemList.back().item->Id == first; })) << "it goes to the end";
  EXPECT_EQ(record->pointItemList.front().state, ConsumePointVO::Claimable) << "the next one";

  spending.ReqConsumeRank(record->id);
  ASSERT_TRUE(Shows([&] { return !record->dashBoardList.empty(); }));
  EXPECT_GT(record->curRank, 0);
  Hear({MsgDef::MSG_NET_STATUSERROR});
  spending.ReqConsumeReward(first, record->id);
  EXPECT_TRUE(Hears("MSG_NET_STATUSERROR"));
}

}  // namespace
