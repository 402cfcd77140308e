// Heroes are summoned, taught and put on the wall as a player does it.
#include "features/hero/UserHero.h"
#include "player/UserWall.h"
#include "tests/city/CityOnScreen.h"

namespace {

// The first slot is filled through the green button and emptied through the red one. Each wait
// reads the wall's record, where 0 means an empty slot.
TEST_F(CityOnScreenTest, HeroesGuardTheWall) {
  const auto& wall = UserWall::instance().WallData();
  UIManager::Open(UIConst::wallPanel, city.GetMaxBuildByType(BuildingType::GATE));
  Taps({"WallPanel/1", "SelectHeroPanel/btn_green"});
  ASSERT_TRUE(Shows([&] { return wall->heroes[0] > 0; }));
  EXPECT_EQ(UserHero::instance().GetWallHero()[0]->ConfigData()->ArmyType, 1);
  Taps({"WallPanel/1", "SelectHeroPanel/btn_red"});
  EXPECT_TRUE(Shows([&] { return wall->heroes[0] == 0; }));
}

TEST_F(CityOnScreenTest, AHeroIsSummonedTaughtAndGivenAStar) {
  UserHero& heroes = UserHero::instance();
  UIManager::instance().OpenUI(UIConst::heroPanel);
  HeroRecord ready;
  // The last hero who can be summoned wins; which of them it is does not matter to the test.
  for (auto& [id, hero] : heroes.MyHeros) {
    if (hero->CanCall()) ready = hero;
  }
  ASSERT_TRUE(ready);
  Taps({Concat('"', Language::GetLang(ready->ConfigData()->Name), '"'), "HeroPanel/btn_Shard"});
  ASSERT_TRUE(Shows([&] { return ready->IsOwned(); }));
  // Once he is owned he can't be summoned a second time.
  EXPECT_FALSE(ready->CanCall());

  Taps({"HeroPanel/levelAddGa", "HeroQuickShopPanel/btn_haved", "ConfirmUseItemToResPanel/ConfirmButton"});
  ASSERT_TRUE(Shows([&] { return ready->level > 1 || ready->heroExp > 0; }));
  // The quick shop and the confirmation were opened above the hero panel, so all are closed before
  // it is opened afresh.
  UIManager::instance().CleartAllUI();

  server.WithPlayer([](Player& player) { player.Give(1000007, 1000); });
  UIManager::instance().OpenUI(UIConst::heroPanel);
  Taps({Concat('"', Language::GetLang(ready->ConfigData()->Name), '"')});
  // The star is asked for directly and not by a tap, then awaited in the same record that was
  // found before the summoning.
  heroes.UpHeroStar(*ready);
  EXPECT_TRUE(Shows([&] { return ready->heroStar == 2; }));
}

}  // namespace
