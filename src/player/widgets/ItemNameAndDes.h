// The head of a page about one thing: its icon, its name in the colour of its quality, and what it needs.
#pragma once

#include "player/widgets/ItemCommon.h"

class ItemNameAndDes : public Component {
  COMPONENT(ItemNameAndDes, Component, Icon, LabName, LabDes)
 public:
  void InitStatue(int id);
  void InitGem(int id);

 private:
  template<class Row>
  void Init(int id, const Row* row, const char* requirement);

  ItemCommon* Icon = nullptr;
  Label *LabName = nullptr, *LabDes = nullptr;
};
