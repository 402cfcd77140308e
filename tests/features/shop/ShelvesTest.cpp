// The shops whose goods stand on shelves, but for the VIP shop, and the gifts of the first days.
#include "data/RewardIds.h"
#include "features/events/sevenday/SevenDayReward.h"
#include "features/events/training/DailyChallengeManage.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"

namespace {

class ShelvesTest : public CityOnScreenTest {
 protected:
  // Hides the namespace of the same name inside the class, hence the leading colons in the call.
  void Command(const std::string& line) {
    server.WithPlayer([&](Player& player) { return ::Command::Run(player, line); });
  }
  // Throws if the resource isn't in the bag, so a test must first make sure that it was given.
  int64_t Resource(int id) const { return owned.Resource().at(id); }
};

TEST_F(ShelvesTest, TheStoreSellsAsManyAsAreWanted) {
  UIManager::instance().OpenUI(UIConst::itemShopPanel);
  const int64_t gold = Resource(RewardIds::GOLD);
  const int before = owned.GetItemAmout(1040007);
  Taps({"ItemShopPanel/btn_Buy"});
  Play("type ConfirmBuyVipShopPanel/Input 3\nwait 1");
  Taps({"ConfirmBuyVipShopPanel/CostButton", "\"OK\""});
  ASSERT_TRUE(Shows([&] { return owned.GetItemAmout(1040007) == before + 3; }));
  // Three pieces at 40 gold make 120, paid in one purchase.
  EXPECT_EQ(Resource(RewardIds::GOLD), gold - 3 * 40);
}

TEST_F(ShelvesTest, TrainingUnlocksGoodsOfWhichSoManyAreSold) {
  DailyChallengeManage& training = DailyChallengeManage::instance();
  // The goods of this shop are paid with this item and not with gold.
  Command("add 1000018 100");
  UIManager::instance().OpenUI(UIConst::eventItemShopPanel);
  // Both the progress and the time of the next refresh come from the server, so the tap has to
  // wait for them.
  ASSERT_TRUE(Shows([&] { return training.Progress(1) == 0 && training.ShopRecord.nextRefresh > 0; }));
  // An unknown training has no progress at all, which is not the same as 0.
  EXPECT_EQ(training.Progress(99), std::nullopt);
  Taps({"EventItemShopPanel/btn_Buy", "ConfirmBuyVipShopPanel/CostButton"});
  ASSERT_TRUE(Shows([&] { return training.ShopRecord.bought[1550001] == 1; }));
  // One piece costs 20 of the 100.
  EXPECT_EQ(Resource(1000018), 80);
}

TEST_F(ShelvesTest, AGiftADay) {
  SevenDayReward& rewards = SevenDayReward::instance();
  FrameLoop::Step(0);  // it hears what comes after its start
  Command("skip 60");
  // The reward is ready only after the skipped minute, and the client has to hear of it before the
  // panel is opened.
  ASSERT_TRUE(Shows([&] { return rewards.CanGetReward(); }));
  const int64_t gold = Resource(RewardIds::GOLD);
  UIManager::instance().OpenUI(UIConst::sevenDayRewadPanel);
  Play("wait 1");
  Taps({"SevenDayRewadPanel/btnGetReward"});
  ASSERT_TRUE(Shows([&] { return Resource(RewardIds::GOLD) == gold + 50; }));
  EXPECT_FALSE(rewards.CanGetReward()) << "the next one comes tomorrow";
  // A whole day is skipped, after which the reward is ready again and the count of days stands at
  // 2.
  Command("skip 86400");
  ASSERT_TRUE(Shows([&] { return rewards.CanGetReward() && rewards.CanGetRewardDay == 2; }));
}

}  // namespace
