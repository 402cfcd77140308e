// The bank as a player sees it.
#include "data/RewardIds.h"
#include "features/bank/BankManager.h"
#include "standin/Payment.h"
#include "tests/city/CityOnScreen.h"

namespace {

TEST_F(CityOnScreenTest, GoldComesBackFromTheBankWithInterest) {
  auto gold = [&] { return owned.GetResourceByType(RewardIds::GOLD); };
  const int64_t before = gold();
  Taps({At(city.GetMaxBuildByType(BuildingType::BANK)), "BtnBank", "\"30-day term\""});
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::confirmPanel)) << "that plan opens with a purchase";
  UIManager::instance().CloseUI(UIConst::confirmPanel);

  Taps({"\"3-day term\""});
  // The amount is typed before another plan's change arrives, so the refresh that follows must
  // leave the half-filled form alone.
  Play("type BankSecondPanel/Type1Bar/Input 5000\nwait 0.5");
  server.WithPlayer(OpenBankPlans);  // another plan changes, and the amount stays
  EXPECT_TRUE(Shows([] { return BankManager::instance().GetBankInfo(1320004).unlock; }));
  Taps({"BankSecondPanel/Btn1", "\"OK\""});
  EXPECT_TRUE(Shows([&] { return gold() == before - 5000; }));
  Taps({"\"1-day term\"", "BankSecondPanel/Btn2"});
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::uiLogPanel)) << "one deposit at a time";
  UIManager::instance().CloseUI(UIConst::BankSecondPanel);

  // Three days in seconds, 259200, bring the plan exactly to its term.
  Pass(3 * 86400);
  Taps({"\"3-day term\""});
  // The 5000 have come back with 100 on top, an interest of 2 percent, so the balance is 100 above
  // where it began.
  EXPECT_TRUE(Shows([&] { return gold() == before + 100; })) << gold() - before;

  // Puts money in and takes it out again with no day passing between. The balance must therefore
  // stay at the 100 gained before, and the bank must be free for a new deposit.
  Taps({"\"1-day term\"", "BankSecondPanel/Btn1", "\"OK\"", "\"1-day term\"", "BankSecondPanel/Btn3",
        "\"OK\""});
  EXPECT_EQ(BankManager::instance().GetBankTotalState(), BankManager::Free);
  EXPECT_TRUE(Shows([&] { return gold() == before + 100; })) << "early there is no interest";
  for (const auto& event : server.WithPlayer(
           [](Player& player) { return player.Kept<pb::LoginPushMsg>().costactivityinforesp(); })) {
    EXPECT_EQ(event.score(), 0) << "a deposit isn't spent";
  }
}

}  // namespace
