// The battle pass: tasks bring experience, levels bring rewards, and each is claimed once.
#include "features/events/ActivityManager.h"
#include "features/events/center/ActivityMainPanel.h"
#include "features/events/pass/BattlePassBuyLevel.h"
#include "features/events/pass/BattlePassChestBox.h"
#include "features/events/pass/BattlePassUI.h"
#include "player/UserResource.h"
#include "standin/Payment.h"
#include "standin/requests/Missions.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

// They need a pass that runs.
const PanelSample panels[] = {{UIConst::battlePassUpgrade, PanelSample::kAbsent},
                              {UIConst::battlePassExpBuffDescUI, PanelSample::kAbsent},
                              {UIConst::battlePassBuyLevel, PanelSample::kAbsent},
                              {UIConst::battlePassChestBox, PanelSample::kAbsent},
                              PanelSample(MissingPassItem{})};

class BattlePassTest : public CityOnScreenTest {
 protected:
  // ASSERT_ macros can't stand in a constructor, so a wait that fails here is recorded and the
  // test goes on. The pass is asked for once its event is known to be open.
  BattlePassTest() {
    BattlePassManager::instance();
    FrameLoop::Step(0);  // it hears only what comes after its start
    EXPECT_TRUE(
        Shows([] { return ActivityManager::instance().IsActivityOpen(ActivityManager::BATTLE_PASS); }));
    manager.ReqBattlePassInfo();
    EXPECT_TRUE(Shows([&] { return manager.Pass() != nullptr; }));
  }
  // Levels and tracks count from one, the lists from zero, so both are shifted: level 2 is row 1.
  // The pass must have arrived, and a level without a row makes at() throw.
  static int StateOf(int level, PassTrack track) {
    return BattlePassManager::instance().Pass()->rewardList.at(level - 1).states[static_cast<int>(track) - 1];
  }
  BattlePassManager& manager = BattlePassManager::instance();
};

TEST_F(BattlePassTest, TasksBringLevelsAndLevelsRewards) {
  // The deeds are counted on the server, so the client has to be waited for before it can claim.
  server.WithPlayer([](Player& player) {
    Missions::Count(player, Missions::Train, 0, 5000);
    Missions::Count(player, Missions::HuntAny, 0, 50);
  });
  ASSERT_TRUE(Shows([&] { return BattlePassVO::HaveTaskReward(manager.Pass()->gloryTaskList); }));
  // The first argument chooses the list, 2 for the glory tasks here and 1 for the daily ones
  // further down. With 0 as the second no claimable task is left over.
  manager.ReqBattlePassReward(2, 0);
  ASSERT_TRUE(Shows([&] { return manager.Pass()->currentLevel > 1; }));
  EXPECT_FALSE(BattlePassVO::HaveTaskReward(manager.Pass()->gloryTaskList));
  EXPECT_EQ(StateOf(2, PassTrack::Silver), BattleBassRewardVO::Claimable);
  EXPECT_EQ(StateOf(2, PassTrack::Gold), BattleBassRewardVO::Locked) << "it has to be bought";
  // Two zeros name no level and no track: afterwards nothing claimable is left.
  manager.ReqGetBattlePassAward(0, 0);
  ASSERT_TRUE(Shows([&] { return !manager.Pass()->HaveReward(); }));
  EXPECT_EQ(StateOf(2, PassTrack::Silver), BattleBassRewardVO::Claimed);
}

TEST_F(BattlePassTest, ATapOnAHighlightedRewardClaimsIt) {
  ASSERT_EQ(StateOf(1, PassTrack::Silver), BattleBassRewardVO::Claimable);
  UIManager::Open(ActivityCenter{ActivityManager::BATTLE_PASS});
  // The effect is the highlight of a claimable reward. Level 1 of Silver has one from the start,
  // which the assertion above makes sure of.
  Play("until BattlePassUI/effect\nwait 1\ntap BattlePassUI/effect");
  EXPECT_TRUE(Shows([] { return StateOf(1, PassTrack::Silver) == BattleBassRewardVO::Claimed; }));
}

TEST_F(BattlePassTest, ATrackThatWasBoughtOpensOnAllLevels) {
  // Static, so that the lambda below can use it without a capture.
  static constexpr int kMedal = 9;
  server.WithPlayer(
      [](Player& player) { FinishPayment(player, Concat("order-", kMedal, "-2-1460006-"), 10); });
  ASSERT_TRUE(Shows([&] { return manager.Pass()->IsEnabled(PassTrack::Gold); }));
  // A track that isn't bought is Locked even on a level that was reached. Once bought, it is
  // Claimable up to the current level and Open beyond: level 1 against level 5.
  EXPECT_EQ(StateOf(1, PassTrack::Gold), BattleBassRewardVO::Claimable);
  EXPECT_EQ(StateOf(5, PassTrack::Gold), BattleBassRewardVO::Open);
  EXPECT_FALSE(manager.Pass()->IsEnabled(PassTrack::Diamond));

  server.WithPlayer([](Player& player) { Missions::Count(player, Missions::HuntAny, 0, 3); });
  ASSERT_TRUE(Shows([&] { return BattlePassVO::HaveTaskReward(manager.Pass()->dailyTaskList); }));
  // The table's own figure is the yardstick. The experience has to end above it, so merely
  // reaching it isn't enough.
  const int plain = manager.Pass()->dailyTaskList.front().item->Exp;
  manager.ReqBattlePassReward(1, 0);
  EXPECT_TRUE(Shows([&] { return manager.Pass()->currentLevelExp > plain; })) << "it brings more experience";
}

TEST_F(BattlePassTest, LevelsAreSoldAndChestsOpened) {
  server.WithPlayer([](Player& player) {
    player.Give(Player::Gold, 100'000);
    // The difference is given, so that exactly one chest is there whatever the player had before:
    // with three he gets -2.
    player.Give(BattlePassVO::BOX_ITEM_ID, 1 - player.Count(BattlePassVO::BOX_ITEM_ID));
  });
  const int level = manager.Pass()->currentLevel;
  // Zero buys the next level. Another number is the level to be reached, as in the tests that buy
  // up to 3 or to last - 1.
  manager.ReqBuyBattlePass(0);
  EXPECT_TRUE(Shows([&] { return manager.Pass()->currentLevel == level + 1; }));
  manager.ReqBattlePassOpenBox(1, false);
  EXPECT_TRUE(Shows([&] { return manager.Pass()->OpenBoxTimes == 1; }));
  manager.ReqBattlePassOpenBox(1, false);
  // Nothing should change, so there is no condition to wait for. Without the pause the check would
  // pass before an answer could come.
  Play("wait 3");
  EXPECT_EQ(manager.Pass()->OpenBoxTimes, 1) << "there was only one chest";
}

TEST_F(BattlePassTest, SeveralLevelsAreSoldAtOnce) {
  server.WithPlayer([](Player& player) { player.Give(Player::Gold, 100'000); });
  // One row for each level, so the count is also the highest level.
  const int last = static_cast<int>(std::ssize(manager.Pass()->rewardList));
  auto level = [&] { return manager.Pass()->currentLevel; };
  UIManager::instance().OpenUI(UIConst::battlePassBuyLevel);
  Play("wait 1");
  auto* panel = UIManager::instance().Get<BattlePassBuyLevel>(UIConst::battlePassBuyLevel);
  ASSERT_NE(panel, nullptr);
  EXPECT_EQ(panel->Target(), 10) << "up to the next full ten";
  // Both ends are included: levels 3, 4, 5, 6 and 7 make five rewards.
  const BattlePassBuyLevel::Gain two = BattlePassBuyLevel::GainOf(*manager.Pass(), 3, 7);
  EXPECT_EQ(two.goods.ValueOr(BattlePassVO::BOX_ITEM_ID, 0), 2) << "levels 3 and 7 bring one each";
  EXPECT_EQ(two.count, 5) << "one for each level, since no track was bought";
  Taps({"btnGet", "SpendGoldPanel/LabGold"});
  EXPECT_TRUE(Shows([&] { return level() == 10; }));
  // One level below the end keeps the panel open with something left to sell. Its target then
  // stops at the last level and doesn't look for a further ten.
  manager.ReqBuyBattlePass(last - 1);
  ASSERT_TRUE(Shows([&] { return level() == last - 1; }));
  Play("wait 1");
  EXPECT_EQ(panel->Target(), last) << "there are no more";
  // With the last level bought the panel closes itself, so its pointer isn't used after this.
  manager.ReqBuyBattlePass(last);
  EXPECT_TRUE(Shows([] { return !UIManager::instance().Opening(UIConst::battlePassBuyLevel); }));
}

TEST_F(BattlePassTest, MilestonesStandAtEqualDistances) {
  BattlePassVO pass;
  EXPECT_EQ(pass.MilestonesPassed(), 0);
  for (int point : {10, 30, 60, 100}) pass.openBoxTimeStates.push_back({.point = point});
  // Four milestones share the bar, a quarter each, and it moves when one is reached, not in
  // between. 5 is short of the first and gives 0; 45 has passed 10 and 30 and gives two quarters;
  // 120 is beyond the last and stays at 1.
  for (auto [opened, part] : {std::pair(5, 0.0f), {45, 0.5f}, {100, 1.0f}, {120, 1.0f}}) {
    pass.OpenBoxTimes = opened;
    EXPECT_FLOAT_EQ(pass.MilestonesPassed(), part) << opened;
  }
}

}  // namespace
