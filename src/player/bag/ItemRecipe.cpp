/*
 * Reads an item's recipe from the tables and works out how often the player's items suffice for
 * it.
 */
#include "player/bag/ItemRecipe.h"

#include <algorithm>
#include <limits>

#include "data/ConfigLoader.h"
#include "player/UserResource.h"

ItemRecipe ItemRecipe::Of(const ConfItem::Item& item) {
  const std::vector<int> effect = NumberList(item.EffectBuff);
  // The second number of the effect is the id of the recipe's row.
  auto* row = effect.size() > 1 ? ConfigLoader::Row<ConfItemCompose>(effect[1]) : nullptr;
  ItemRecipe recipe;
  if (!row) return recipe;
  recipe.products = row->Target;
  for (auto [id, need] : row->Condition) {
    // Leaves out zeros, by which Affordable would divide.
    if (need > 0) recipe.materials[id] = need;
  }
  return recipe;
}

int ItemRecipe::Affordable() const {
  int times = std::numeric_limits<int>::max();
  for (auto [id, need] : materials) {
    // The scarcest material decides: 7 owned at 3 each allow 2 times.
    times = std::min(times, UserResource::instance().GetItemAmout(id) / need);
  }
  return times;
}
