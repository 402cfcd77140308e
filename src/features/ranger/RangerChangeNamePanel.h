// A new name for the ranger. It takes an item, or gold from who has none.
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"

class RangerChangeNamePanel : public BasePanel {
  COMPONENT(RangerChangeNamePanel, BasePanel, Input, BtnGold, LabGold, BtnItem, LabItem, ItemCommon, BtnClick)
 public:
  static constexpr int ITEM_ID = 1040042;
  void OnShow(const Args& args) override;

 private:
  void BtnClick();
  void Rename();

  TextInput* Input = nullptr;
  SceneObject* BtnGold = nullptr;
  Label* LabGold = nullptr;
  SceneObject* BtnItem = nullptr;
  Label* LabItem = nullptr;
  ::ItemCommon* ItemCommon = nullptr;
  bool isItem = false;  // he had one when the panel was opened
  int price = 0;        // of the item
};
