// What can be won from monsters, bandits and the like, one picture with its name for each kind.
//
//   <UIGrid_SLG field="rewardGrid"><WorldMapResourceItem/></UIGrid_SLG>
//   WorldMapResourceItem::Fill(*rewardGrid, row->RewardIconList);
#pragma once

#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"

class WorldMapResourceItem : public Component {
  COMPONENT(WorldMapResourceItem, Component, itemCommon, label)
 public:
  // An entry is "picture,quality,id".
  void Init(std::string_view entry);
  // The first entries of a list that is separated by ";".
  static void Fill(UIGrid_SLG& grid, std::string_view list, int most = 1000);

 private:
  ItemCommon* itemCommon = nullptr;
  Label* label = nullptr;
};
