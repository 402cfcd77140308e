// What a purchase costs, as the player reads it: the store's own price once it has told one, before that one
// in dollars.
#pragma once

#include <string>

struct StorePrices {
  // By the row of ConfPurchase; empty when there is none.
  static std::string GetPrice(int id);
  // So many hundredths of it, in whole units of the currency.
  static std::string GetPrice(int id, int discount);
};
