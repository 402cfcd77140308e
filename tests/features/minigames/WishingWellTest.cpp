/*
 * Makes wishes at the well, first the free ones and then one for gold, and checks the counts, the
 * food gained and the rising price. The panel sample feeds the day's counts in as a raw packet,
 * while the test gets its free wishes by having the server set up a building. Amounts are noted
 * before the first wish, since every later check is relative to them.
 */
#include "data/RewardIds.h"
#include "features/minigames/well/WishingWellManager.h"

#include "player/RoleData.h"
#include "proto/CommonMsg.pb.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

// The server has told of the day's counts.
const PanelSample well{UIConst::WishingWellPanel, {}, [] {
                         // The counter is created before the packet is handed over, so that it is
                         // there to hear it. The step after the packet lets it be dealt with
                         // before the panel is shown.
                         DayCount::instance();
                         FrameLoop::Step(0);
                         pb::MultiDayCountMsg counts;
                         for (int type = 6; type <= 15; ++type) counts.add_daycounts()->set_type(type);
                         GameBase::Packet packet;
                         packet.PacketCmdID = ProtoDef::PUSH_DAY_COUNT;
                         packet.data = GameBase::Bytes(counts.SerializeAsString());
                         GameSocketClient::instance().RecieveData(packet);
                         FrameLoop::Step(0);
                       }};

class WishingWellTest : public CityOnScreenTest {};

TEST_F(WishingWellTest, FreeWishesComeFirstAndEachBringsMore) {
  server.WithPlayer([](Player& player) { return Command::Run(player, "building 1011301 0 44 19"); });
  ASSERT_TRUE(Shows([] { return WishingWellManager::GetFreeCount() == 3; }));
  UIManager::instance().OpenUI(UIConst::WishingWellPanel);
  const int64_t first = WishingWellManager::GetReward(1);
  const int64_t food = owned.Resource().at(RewardIds::FOOD), gold = owned.Resource().at(RewardIds::GOLD);
  EXPECT_EQ(first, 20000) << "as the building says";
  for (int wish = 1; wish <= 2; ++wish) {
    Taps({"WishingWellPanel/BtnFree"});
    ASSERT_TRUE(Shows([&] { return WishingWellManager::GetUsedFreeCount(1) == wish; }));
  }
  // One free wish is left for two requests. Only one of them may be granted, and the other must
  // not turn into a paid wish.
  for (int well : {1, 2}) WishingWellManager::instance().Request(well);  // two taps in a hurry
  ASSERT_TRUE(Shows([] { return WishingWellManager::GetUsedFreeCount(1) == 3; }));
  Play("wait 1");
  EXPECT_EQ(WishingWellManager::GetUsedGoldCount(2), 0) << "nobody has asked whether he would pay";
  // The three wishes bring 20000, 21000 and 22000, which is 3 * 20000 + 3000.
  EXPECT_GE(owned.Resource().at(RewardIds::FOOD), food + 3 * first + 3000) << "a thousand more each time";
  EXPECT_EQ(WishingWellManager::GetFreeCount(), 0);
  Taps({"WishingWellPanel/LabReward"});
  EXPECT_FALSE(UIManager::instance().GetUI(UIConst::spendGoldPanel)) << "only the button takes gold";
  Taps({"WishingWellPanel/BtnUseGold", "\"OK\""});
  ASSERT_TRUE(Shows([&] { return WishingWellManager::GetUsedGoldCount(1) == 1; }));
  // The first paid wish takes 2 gold, and the next one would cost 4.
  EXPECT_TRUE(Shows([&] { return owned.Resource().at(RewardIds::GOLD) == gold - 2; }));
  EXPECT_EQ(WishingWellManager::GetCost(1), 4);
}

}  // namespace
