/*
 * Turns one entry of the account service's price list into a product record, with a default for
 * what the entry lacks.
 */
#include "sdk/nuvra/VornPlayer.h"

#include "sdk/nuvra/JObjectEx.h"

VornPurchaseProduct VornPurchaseProduct::Of(const Json& product, bool isSubscription) {
  VornPurchaseProduct read;
  read.priceCode = JObjectEx::OptString(product, "priceCode");
  read.name = JObjectEx::OptString(product, "name");
  read.money = JObjectEx::OptString(product, "money", "0.0");
  read.currencyUnit = JObjectEx::OptString(product, "currencyUnit");
  read.moneyMode = JObjectEx::OptInt(product, "moneyMode", 1);
  read.points = JObjectEx::OptInt(product, "points", 0);
  read.giftPoints = JObjectEx::OptInt(product, "giftPoints", 0);
  // Only one branch is read; the other kind's fields keep the struct's own defaults. A
  // subscription thus has remainingTimes 0, which isn't the -1 that a single purchase without the
  // field gets.
  if (isSubscription) {
    read.subscribed = JObjectEx::OptBool(product, "subscribed", false);
    read.expiryTime = JsonValue<int64_t>(product, "expiryTime", 0);
  } else {
    read.eventPoints = JObjectEx::OptInt(product, "eventPoints", 0);
    read.eventTip = JObjectEx::OptString(product, "eventTip");
    read.unused = JObjectEx::OptBool(product, "unused", true);
    read.remainingTimes = JObjectEx::OptInt(product, "remainingTimes", -1);
  }
  return read;
}
