// How many of an item the player has.
#pragma once

#include <string>

#include "data/tables/ItemTables.h"

struct UserItem {
  int ItemID = 0;
  int ItemAmout = 0;    // may be 0: whatever was owned once stays listed
  bool NewAdd = false;  // gained since the bag was looked at

  const ConfItem::Item* ItemData() const;  // null when the table has no such row

  std::string GetItemName() const;
  std::string GetItemDes() const;
  // What using so many of them gives; empty when that can't be said in numbers.
  std::string GetItemUseFutureTips(int num) const;

  // Some items need a newer edition of the game.
  bool CanUseInBagByVersion() const;
};
