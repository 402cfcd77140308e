// How often the player has bought what shops sell only so many times. None of these shops stands yet: whoever
// builds them counts here.
#pragma once

struct ShopLimits {
  static void CountEventPurchase(int /*shopId*/, int /*count*/) {}
};
