// What a gem or statue is and brings: its head, and below it a line for each effect.
#pragma once

#include "player/widgets/BuffCommon.h"
#include "player/widgets/ItemNameAndDes.h"
#include "ui/lists/PooledLayouts.h"

class ItemCard : public Component {
  COMPONENT(ItemCard, Component, Head, Effects)
 public:
  void InitStatue(int id);
  void InitGem(int id);

 private:
  template<class Table>
  void ShowEffects(int id);

  ItemNameAndDes* Head = nullptr;
  UIGrid_SLG* Effects = nullptr;
};
