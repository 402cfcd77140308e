// The account that is logged in, and what it buys.
#pragma once

#include <cstdint>
#include <string>

#include "engine/values/Json.h"

// A purchase on its way through the store.
struct VornPurchase {
  std::string serverId = "0", roleId = "0";  // of the role that buys
  int roleLevel = 0, vipLevel = 0;
  std::string productCost, productName, productId;
  std::string purchaseOrder;  // the game's, or the account service's where the store wants one
  std::string purchaseExtra;  // what else this store wants to know
  bool isSubscription = false;
};

struct VornPlayer : VornPurchase {
  std::string type, uid, nickname;
  std::string token;                     // of the SDK, then the account service's
  std::string passport, account, isNew;  // from the account service
  std::string adult;                     // a code: how far the player's age is known
};

// A product of the store, from the account service's price list.
struct VornPurchaseProduct {
  std::string priceCode, name, money, currencyUnit;
  int moneyMode = 0;
  int points = 0, giftPoints = 0;
  // Of single purchases
  int eventPoints = 0;
  std::string eventTip;
  bool unused = false;
  int remainingTimes = 0;  // -1: no limit
  // Of subscriptions
  bool subscribed = false;
  int64_t expiryTime = 0;

  static VornPurchaseProduct Of(const Json& product, bool isSubscription);
};
