// What an item is combined with, and into what.
#pragma once

#include "data/tables/ItemTables.h"

struct ItemRecipe {
  sintint materials, products;  // of one time

  // Empty for an item that isn't part of a recipe.
  static ItemRecipe Of(const ConfItem::Item& item);
  bool IsEmpty() const { return products.empty(); }
  int Affordable() const;  // how many times
};
