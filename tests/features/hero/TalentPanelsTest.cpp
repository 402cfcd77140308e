// Talents are learnt along their tree, taken back, and kept on two pages.
#include "data/RewardIds.h"
#include "features/hero/UserGeneral.h"
#include "player/UserBuff.h"
#include "player/UserResource.h"
#include "tests/city/CityOnScreen.h"

namespace {

// A lord of level 5 has 4 points. One goes into the first line, the button for the maximum spends
// the other 3, which makes level 4 with 0 points left, and the reset gives all 4 back.
TEST_F(CityOnScreenTest, TalentsAreLearntAndTakenBack) {
  UserGeneral& lord = UserGeneral::instance();
  // Changing the state alone tells the client nothing here, so the record is pushed as well.
  server.WithPlayer([](Player& player) {
    player.state.mutable_general()->set_level(5);
    player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, player.state.general());
  });
  ASSERT_TRUE(Shows([&] { return lord.CurTalentPoint() == 4; }));
  UIManager::instance().OpenUI(UIConst::generalTalentPanel);
  Taps({"GeneralTalentPanel/1070101", "GeneralTalentResarchPanel/BtnOne"});
  ASSERT_TRUE(Shows([&] { return lord.GetTalentLevelByType(1) == 1; }));
  Taps({"GeneralTalentResarchPanel/BtnMax"});
  ASSERT_TRUE(Shows([&] { return lord.GetTalentLevelByType(1) == 4; }));
  EXPECT_EQ(lord.CurTalentPoint(), 0);
  // The research panel was opened from the talent panel, whose own button is tapped next.
  UIManager::instance().CloseUI(UIConst::generalTalentResarchPanel);

  Taps({"GeneralTalentPanel/btnFree"});
  EXPECT_TRUE(Shows([&] { return lord.CurTalentPoint() == 4; }));
}

// Without VIP, a tap on the lock must not lead to page 2. With VIP the exchange is allowed.
TEST_F(CityOnScreenTest, AVipHasASecondPageOfTalents) {
  UserGeneral& lord = UserGeneral::instance();
  UIManager::instance().OpenUI(UIConst::generalTalentPanel);
  Taps({"GeneralTalentPanel/lockGa"});
  EXPECT_NE(lord.CurTalentIndex, 2) << "for VIPs alone";
  server.WithPlayer([](Player& player) {
    constexpr int kLevel = 8, kDay = 86400;
    player.state.mutable_general()->set_viplevel(kLevel);
    // The VIP time ends one day after the server's own clock, so it can't run out during the test.
    player.state.mutable_general()->set_vipexpiretime(static_cast<int32_t>(player.now + kDay));
  });
  // The page may be changed only once the buff is known to the client, so the request waits for
  // it.
  ASSERT_TRUE(
      Shows([] { return UserBuff::instance().GetBuffValue(BuffDef::Buff_CHANGE_TALENT).GetValue() >= 1; }));
  lord.ExchangeTalent(2);
  EXPECT_TRUE(Shows([&] { return lord.CurTalentIndex == 2; }));
}

TEST_F(CityOnScreenTest, ASkillBringsInTheHarvest) {
  constexpr int kHarvest = 1080002, kLine = 17;
  UserGeneral& lord = UserGeneral::instance();
  server.WithPlayer([](Player& player) {
    player.state.mutable_general()->set_level(5);
    player.Push(ProtoDef::PUSH_USERGENERAL_UPDATE, player.state.general());
  });
  ASSERT_TRUE(Shows([&] { return lord.CurTalentPoint() == 4; }));
  lord.ActiveTalent(kLine, 1);
  // The panel is opened only after the skill is there, so that it has a button to tap.
  ASSERT_TRUE(Shows([&] { return lord.MySkill().size() == 1; }));
  const auto food = [] { return UserResource::instance().GetResourceByType(RewardIds::FOOD); };
  // Measured after the talent is learnt and before the skill is used, so the rise is compared with
  // the latest amount.
  const int64_t before = food();
  UIManager::instance().OpenUI(UIConst::GeneralSkillPanel);
  Play("until GeneralSkillPanel/btn_Detail\nwait 1\ntap GeneralSkillPanel/btn_Detail");
  EXPECT_TRUE(Shows([&] { return lord.MySkills().contains(kHarvest) && food() > before; }));
}

}  // namespace
