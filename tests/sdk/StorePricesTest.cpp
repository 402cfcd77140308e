/*
 * Checks the text a pack's price is shown as: dollars from the game's tables until currencyDic has
 * the store's offer, then the store's own.
 */
#include "sdk/StorePrices.h"

#include <gtest/gtest.h>

#include "sdk/SDKManager.h"
#include "standin/GameTables.h"

namespace {

TEST(StorePrices, AreInDollarsUntilTheStoreHasTold) {
  LoadGameTables();
  constexpr int kFive = 1460004;  // 4.99 dollars

  EXPECT_EQ(StorePrices::GetPrice(kFive), "$ 4.99");
  EXPECT_EQ(StorePrices::GetPrice(kFive, 50), "$ 2");
  EXPECT_EQ(StorePrices::GetPrice(99), "");

  auto& offers = SDKManager::instance().currencyDic;
  offers["marchland_5"] = {"marchland_5", "", "", "US$ 5.49", "5490000"};
  EXPECT_EQ(StorePrices::GetPrice(kFive), "US$ 5.49");
  // Half of 5.49 is 2.745, shown as 3; half of 4.99 is 2.495, shown above as 2.
  EXPECT_EQ(StorePrices::GetPrice(kFive, 50), "US$3");
  offers["marchland_5"].price_currency_code = "USD";
  EXPECT_EQ(StorePrices::GetPrice(kFive, 50), "$ 2");
}

}  // namespace
