// Where the player gets an item of which he has too few: the shop that sells it, or a pack that holds it.
#pragma once

#include "data/tables/ItemTables.h"

class MissingItem {
 public:
  static bool CanBuy(const ConfItem::Item& item);
  // Leads there, or says why not.
  static void Buy(const ConfItem::Item& item, int count);
};
