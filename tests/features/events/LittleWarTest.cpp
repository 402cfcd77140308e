// The first round of the throne's war: points open five chests, and each is claimed once.
#include "features/events/ActivityManager.h"
#include "features/events/ChestBar.h"
#include "features/events/littlewar/LittleWarUI.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"
#include "world/WorldMap.h"

namespace {

TEST(ChestBarTest, EachChestHasAnEqualPartOfTheBar) {
  const std::vector<int64_t> chests{100, 200, 400, 800, 1600};
  // Five chests take a fifth of the bar each, however far apart their scores are. 300 is halfway
  // from 200 to 400, so two fifths and half of the third make 0.5. Past the last chest it stays
  // full.
  const std::pair<int64_t, float> cases[] = {{0, 0},       {50, 0.1f}, {100, 0.2f}, {300, 0.5f},
                                             {1200, 0.9f}, {1600, 1},  {9999, 1}};
  for (auto [score, value] : cases) EXPECT_FLOAT_EQ(PartReached(score, chests), value) << score;
  // Without chests there is nothing to divide by, and the bar is empty.
  EXPECT_EQ(PartReached(5, {}), 0);
}

class LittleWarTest : public CityOnScreenTest {
 protected:
  LittleWarTest() {
    // Started before the command, so that they hear what it brings.
    ActivityManager::instance();
    LittleWarManager::instance();
    WorldMap::instance();
    // 6000 points reach the chests at 1,000 and 5,000 but not the one at 20,000.
    Command("throne towers; points 6000");
    EXPECT_TRUE(
        Shows([] { return ActivityManager::instance().IsActivityOpen(ActivityManager::KING_BATTLE); }));
    page = Layout::Create("LittleWarUI", UIManager::instance()._2DParent())->Get<LittleWarUI>();
    page->Show(ActivityManager::instance().GetActivityByEventID(ActivityManager::KING_BATTLE));
    EXPECT_TRUE(Shows([&] { return RedPoint() == 1; }));
  }
  void Command(const char* text) {
    server.WithPlayer([text](Player& player) { return Command::Run(player, text); });
  }
  // The event has to be known before this is called. Two chests waiting still give 1, so it is a
  // mark and not a count.
  static int RedPoint() {
    return ActivityManager::instance().GetActivityByEventID(ActivityManager::KING_BATTLE)->redNumber;
  }
  Ref<LittleWarUI> page;
};

TEST_F(LittleWarTest, EachChestThatIsReachedIsClaimedOnce) {
  int chest = 0;
  for (std::string box : {"\"1,000\"", "\"5,000\""}) {
    EXPECT_FALSE(LittleWarManager::IsClaimed(++chest));
    Play(Concat("tap ", box, "\npoke ", box, "\nwait 1"));
    EXPECT_TRUE(Shows([&] { return LittleWarManager::IsClaimed(chest); }));
    Play("wait 1");
    // Closes what the claim has opened, so that it can't cover the next chest.
    UIManager::instance().ClearPopUI();
  }
  EXPECT_TRUE(Shows([] { return RedPoint() == 0; }));
  Play("tap \"20,000\"\nuntil RewardPreviewPanel");
  EXPECT_FALSE(LittleWarManager::IsClaimed(3)) << "it is only looked into";
}

}  // namespace
