// Fortunes: gifts are chosen, and taken one by one until the table is empty.
#include "data/RewardIds.h"
#include "features/minigames/oracle/UranaiPanel.h"
#include "tests/city/CityOnScreen.h"

namespace {

class OracleTest : public CityOnScreenTest {
 protected:
  // Picks gifts in table order until each kind has its Num. The quota is only counted down when
  // the type matches, so rows of other kinds use up nothing: with Num 2 and three matching rows,
  // the first two are taken.
  std::vector<int> SomeGifts() const {
    std::vector<int> gifts;
    for (const auto& kind : ConfigLoader::Get<ConfPurchaseFreeDraw>().dict) {
      int left = kind.Num;
      for (const auto& gift : ConfigLoader::Get<ConfPurchaseFreeDrawShop>().dict) {
        if (gift.Type == kind.Id && left-- > 0) gifts.push_back(gift.Id);
      }
    }
    return gifts;
  }
  UranaiManager& oracle = UranaiManager::instance();
};

TEST_F(OracleTest, TheLastDrawEmptiesTheTable) {
  server.WithPlayer([](Player& player) { player.Give(RewardIds::URANAI, 1000); });
  bool isSet = false;
  oracle.SetGiftRequest(SomeGifts(), {&oracle, [&] { isSet = true; }});
  ASSERT_TRUE(Shows([&] { return isSet; }));
  const int count = static_cast<int>(SomeGifts().size());
  EXPECT_EQ(std::ssize(oracle.GetAliveGift()), count);
  EXPECT_EQ(oracle.GetGetGiftCost(), 0) << "the first is free";
  for (int draw = 1; draw <= count; ++draw) {
    // Starts at -1 for each draw because 0 is a valid reward index; the wait below then ends only
    // with this draw's reply.
    int won = -1;
    oracle.GetGiftRequest({&oracle, [&](const auto& reply) { won = reply.rewardindex(); }});
    ASSERT_TRUE(Shows([&] { return won >= 0; }));
    EXPECT_EQ(oracle.GetLastGift(), won);
    EXPECT_EQ(std::ssize(oracle.GetAliveGift()), count - draw);
  }
  EXPECT_FALSE(oracle.IsSetGift());
}

TEST(UranaiPanelTest, TheLightWalksOnFromTheLastGift) {
  // From 4 the next gift is 5, and 0 is reached after 5, 7, 0. Two more rounds of four follow: 3 +
  // 4 + 4 = 11 steps.
  EXPECT_EQ(UranaiPanel::PathOf({0, 2, 5, 7}, 4, 0), (std::vector<int>{5, 7, 0, 2, 5, 7, 0, 2, 5, 7, 0}));
  EXPECT_EQ(UranaiPanel::PathOf({0, 2}, -1, 0), (std::vector<int>{0, 2, 0, 2, 0}));
  // A single gift needs no rounds.
  EXPECT_EQ(UranaiPanel::PathOf({3}, 7, 3), std::vector<int>{3});
}

}  // namespace
