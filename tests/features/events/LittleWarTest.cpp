// The first round of the throne's war: points open five chests, and each is claimed once.
#include "features/events/ActivityManager.h"
#include "features/events/littlewar/LittleWarUI.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"

namespace {

TEST(LittleWarBarTest, EachChestHasAFifthOfTheBar) {
  const std::vector<LittleWarManager::Tier> tiers{{100, 1}, {200, 2}, {400, 3}, {800, 4}, {1600, 5}};
  const std::pair<int64_t, float> cases[] = {{0, 0},       {50, 0.1f}, {100, 0.2f}, {300, 0.5f},
                                             {1200, 0.9f}, {1600, 1},  {9999, 1}};
  for (auto [score, value] : cases) EXPECT_FLOAT_EQ(LittleWarUI::BarValue(score, tiers), value) << score;
  EXPECT_EQ(LittleWarUI::BarValue(5, {}), 0);
}

class LittleWarTest : public CityOnScreenTest {};

}  // namespace
