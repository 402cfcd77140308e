/*
 * Every way in ends in one map of ids to counts, from which the grid is emptied, filled and laid
 * out.
 */
#include "player/widgets/ShowGoods.h"

#include "player/Rewards.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"

void ShowGoods(UIGrid_SLG& grid, int reward) {
  ShowGoods(grid, reward == 0 ? sintint() : Rewards::GetRewardMsgToDictionary(reward));
}

void ShowGoods(UIGrid_SLG& grid, const sintint& goods) {
  grid.Clear();
  for (auto [id, count] : goods) {
    if (auto* icon = grid.AddItem<ItemCommon>(false)) icon->InitItem(id, count);
  }
  grid.Reposition();
}

void ShowKinds(UIGrid_SLG& grid, std::string_view ids) {
  sintint goods;
  // A count below 0 makes ItemCommon show none. Ids are keys here, so a repeated one gives a
  // single icon.
  for (int id : NumberList(ids)) goods[id] = -1;
  ShowGoods(grid, goods);
}
