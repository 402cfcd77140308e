// What a pack is to the player, whichever table sells it.
#pragma once

#include <optional>

#include "data/tables/Cells.h"
#include "features/shop/store/UserPurchase.h"

struct StoreOffer {
  std::string name;
  std::string picture;  // on a line
  int price = 0;        // a row of ConfPurchase; 0: it is earned by recharging
  int discount = 0;     // what it is worth, in hundredths of its price; 0: not told
  int gold = 0;
  sintint goods;             // besides the gold
  std::string art;           // large, on a card
  std::string figure = {};   // instead of it: who comes with the pack
  sintint forAlliance = {};  // what the buyer's alliance gets

  // None for a pack that no table knows.
  static std::optional<StoreOffer> Of(const pb::ExchangeMsg& pack);
  sintint GoldAndGoods() const;
  static std::string Left(int limit, int bought);  // "3 left"; empty without a limit
};
