// Tells of a piece of the ranger's equipment: its picture, its name, its quality and what it brings.
#pragma once

#include "data/tables/EquipmentTables.h"
#include "player/widgets/ItemCommon.h"
#include "ui/lists/PooledLayouts.h"

// A row for one buff.
class RangerEquipLevelAddItem : public Component {
  COMPONENT(RangerEquipLevelAddItem, Component, nameLabel, cntLabel)
 public:
  void Init(int buff, int64_t value);

 private:
  Label *nameLabel = nullptr, *cntLabel = nullptr;
};

class RangerEquipDetailTips : public Component {
  COMPONENT(RangerEquipDetailTips, Component, icon, star, nameLabel, desLabel, buffs)
 public:
  void Init(const ConfRangerEquipment::Item& row, bool isOwned = true);
  void ShowBuffs(const ConfRangerEquipment::Item& row);  // of another level

  // Its picture, with the level and without what stands beside it; grey while the player has no such piece.
  static void ShowIcon(ItemCommon& icon, const ConfRangerEquipment::Item& row, bool isOwned = true);

 private:
  ItemCommon* icon = nullptr;
  Image* star = nullptr;
  Label *nameLabel = nullptr, *desLabel = nullptr;
  UIGrid_SLG* buffs = nullptr;
};
