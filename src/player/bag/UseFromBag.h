// What happens when the player uses items from his bag. Boxes and recipes open a panel of their own, others
// ask first, and some can't be used now: then a toast says why.
#pragma once

class UseFromBag {
 public:
  static void Use(int itemId, int count);
};
