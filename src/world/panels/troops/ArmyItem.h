// Troops as reports list them: by level, with the number of each kind.
#pragma once

#include <span>

#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/lists/PooledLayouts.h"

namespace pb {
class ArmyMsg;
}

class ArmySoldierItem : public Component {
  COMPONENT(ArmySoldierItem, Component, numLabel, levelLabel, headIcon, typeIcon)
 public:
  void Init(int id, int64_t num);

 private:
  Label *numLabel = nullptr, *levelLabel = nullptr;
  Image *headIcon = nullptr, *typeIcon = nullptr;
};

class ArmyItem : public Component {
  COMPONENT(ArmyItem, Component, levelLabel, grid)
 public:
  // Those of one kind are counted together. Returns how high it is.
  int Init(int level, std::span<const pb::ArmyMsg* const> list, int width = 844);
  static int HeightOf(size_t kinds, int width = 844);

 private:
  Label* levelLabel = nullptr;
  UIGrid_SLG* grid = nullptr;
};
