/*
 * Checks how rows of the reward table and reward messages turn into counts by item id, and how a
 * message turns into the text of a toast. The tables are loaded before each test, since the
 * lookups read them. Rows and messages treat a repeated id differently.
 */
#include "player/Rewards.h"

#include <limits>

#include "player/UserReward.h"
#include "proto/CommonMsg.pb.h"
#include "tests/data/TableFixture.h"

namespace {

// Keeps the entries in order, and an id given twice stays two items, which a map of counts would
// have merged.
pb::RewardMsg Given(std::initializer_list<sintint::Entry> entries) {
  pb::RewardMsg reward;
  for (auto [id, count] : entries) {
    reward.add_itemlist()->set_itemid(id);
    reward.mutable_itemlist()->rbegin()->set_itemcount(count);
  }
  return reward;
}

class RewardsTest : public testing::Test {
 protected:
  RewardsTest() {
    LoadTables({{"ConfReward",
                 "Id\tReward\n"
                 "21\t1000001,100;1000002,1;1000001,50;22,1\n"
                 "22\t1000002,9;1000003,3;23,1\n"
                 "23\t1000004,4;24,1\n"
                 "24\t1040001,5;25,1\n"
                 "25\t1040002,6\n"},
                {"ConfProperty", "Id\tName\n1000001\t1\n"},
                {"ConfLanguage", "Id\tEN\n1\tFood\nbag_tip_get_1\t+{0} {1}\nitem_use_success\tDone\n"}});
    UseLanguage(LanguageType::EN);
  }
};

TEST_F(RewardsTest, RowsNameFurtherRewardsThreeLevelsDown) {
  // Row 21 leads through 22 and 23 to 24, and there the walk ends, so the 1040002 of row 25 is
  // absent. The first count met for an id stands: 1000001 is 100 and not 150, 1000002 is 1 and not
  // 10.
  const sintint whole{{1000001, 100}, {1000002, 1}, {1000003, 3}, {1000004, 4}, {1040001, 5}};
  EXPECT_EQ(Rewards::GetRewardMsgToDictionary(21), whole);
  EXPECT_EQ(Rewards::GetRewardMsgToDictionary(99), sintint());
  auto list = UserReward::GetRewardListFromReward({25, 24});
  ASSERT_EQ(list.size(), 2u);
  EXPECT_EQ(list[0].itemId, 1040002);
  EXPECT_EQ(list[1].itemNumber, 5);
}

TEST_F(RewardsTest, MessagesAddUp) {
  pb::RewardMsg first = Given({{1000001, 100}, {1000002, 7}, {1000001, 50}}), second = Given({{1000002, 3}});
  EXPECT_EQ(Rewards::GetRewardMsgToDictionary(first), (sintint{{1000001, 150}, {1000002, 7}}));
  EXPECT_EQ(Rewards::GetRewardMsgToDictionary(Rewards::RewardMsgMerge({first, second})),
            (sintint{{1000001, 150}, {1000002, 10}}));

  constexpr int kMost = std::numeric_limits<int>::max();
  // Two of the largest int don't fit into an int, so the sum stops at that value.
  first = Given({{1000001, kMost}, {1000001, kMost}});
  EXPECT_EQ(Rewards::GetRewardMsgToDictionary(first), (sintint{{1000001, kMost}}))
      << "it never turns negative";
}

TEST_F(RewardsTest, AToastTellsWhatCame) {
  // The last two ids add no text of their own.
  EXPECT_EQ(Rewards::GetRewardTip(Given({{1000001, 1500}, {1130001, 1}, {1050250, 1}}), "Got "),
            "Got +1,500 FoodDone");
  EXPECT_EQ(Rewards::GetRewardTip({}, "Got "), "Got Done");
  EXPECT_EQ(Rewards::GetRewardTip(Given({{1130001, 1}}), ""), "");
}

}  // namespace
