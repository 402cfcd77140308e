// Speed-ups as a player uses them.
#include "player/speedup/QueueSpeedUpPanel.h"
#include "tests/city/CityOnScreen.h"

namespace {

TEST_F(CityOnScreenTest, SpeedUpsAreWastedOnlyAfterAQuestion) {
  Taps({At(castle), "BtnUpgrade", "BuildingUpgradePanel/BtnUpgrade"});
  ASSERT_TRUE(Shows([&] { return castle->state == BuildingState::UPGRADING; }));
  std::vector<SpeedUpItemData> kinds;
  // Items whose Value isn't above 0 don't shorten a queue and are left out.
  for (const ConfItem::Item& item : ConfigLoader::Get<ConfItem>().dict) {
    if (SpeedUpItemData kind(item.Id); kind.Value > 0) kinds.push_back(kind);
  }
  const SpeedUpItemData longest = std::ranges::max(kinds, {}, &SpeedUpItemData::Value);
  std::vector<int> others;
  for (const SpeedUpItemData& kind : kinds) {
    if (kind.Id != longest.Id) others.push_back(kind.Id);
  }
  // With just the longest kind left in the bag, the panel has to offer one that overshoots the
  // castle's job, and that brings up the question.
  TakeAway(others);
  const int before = longest.Owned();
  Taps({At(castle), "BtnSpeedUp", "QueueSpeedUpPanel/BtnUse"});
  // Nothing may be spent before the answer, so the job still runs here.
  EXPECT_EQ(castle->state, BuildingState::UPGRADING);
  Taps({"\"OK\""});
  EXPECT_TRUE(Shows([&] { return castle->level == 2; }));
  EXPECT_EQ(longest.Owned(), before - 1);
}

TEST_F(CityOnScreenTest, WhoSpeedsUpAJobGoesOnWithItAfterALostConnection) {
  Taps({At(castle), "BtnUpgrade", "BuildingUpgradePanel/BtnUpgrade"});
  ASSERT_TRUE(Shows([&] { return castle->state == BuildingState::UPGRADING; }));
  Taps({At(castle), "BtnSpeedUp"});
  // A Ref turns null when its panel is destroyed, so the check after the login also catches a
  // panel that was closed and opened anew.
  Ref<QueueSpeedUpPanel> panel = UIManager::instance().Get<QueueSpeedUpPanel>(UIConst::queueSpeedUpPanel);
  ASSERT_TRUE(panel);
  LogInAnew();
  ASSERT_TRUE(panel && panel->object->IsActive());

  // The job is done by now, and the panel closes within a second.
  MsgDef::MSG_LOGIN_SUCCESS_DATA.Send(pb::LoginResponseMsg());
  // The reply named no queue, so the panel has lost its job, and an empty selection must still be
  // accepted until it closes.
  panel->Select({});
  EXPECT_TRUE(Shows([&] { return !UIManager::instance().Opening(UIConst::queueSpeedUpPanel); }));
}

}  // namespace
