// Speed-ups as a player uses them.
#include "player/speedup/SpeedUps.h"
#include "tests/city/CityOnScreen.h"

namespace {

TEST_F(CityOnScreenTest, SpeedUpsAreWastedOnlyAfterAQuestion) {
  Taps({At(castle), "BtnUpgrade", "BuildingUpgradePanel/BtnUpgrade"});
  ASSERT_TRUE(Shows([&] { return castle->state == BuildingState::UPGRADING; }));
  std::vector<SpeedUpItemData> kinds;
  for (const ConfItem::Item& item : ConfigLoader::Get<ConfItem>().dict) {
    if (SpeedUpItemData kind(item.Id); kind.Value > 0) kinds.push_back(kind);
  }
  const SpeedUpItemData longest = std::ranges::max(kinds, {}, &SpeedUpItemData::Value);
  std::vector<int> others;
  for (const SpeedUpItemData& kind : kinds) {
    if (kind.Id != longest.Id) others.push_back(kind.Id);
  }
  TakeAway(others);
  const int before = longest.Owned();
  Taps({At(castle), "BtnSpeedUp", "QueueSpeedUpPanel/BtnUse"});
  EXPECT_EQ(castle->state, BuildingState::UPGRADING);
  Taps({"\"OK\""});
  EXPECT_TRUE(Shows([&] { return castle->level == 2; }));
  EXPECT_EQ(longest.Owned(), before - 1);
}

}  // namespace
