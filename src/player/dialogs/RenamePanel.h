// A new name for somebody. It takes an item, or the item's price from who has none.
//
//   void GeneralRenamePanel::OnShow(const Args&) { Begin(ITEM_ID, lord.name(), lord.name()); }
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "player/widgets/ItemCommon.h"
#include "ui/BaseUI.h"

class RenamePanel : public BasePanel {
  COMPONENT(RenamePanel, BasePanel, Input, BtnItem, BtnGold, LabGold, LabItem, ItemCommon, BtnClick)
 public:
  bool IsOptional(std::string_view field) const override {
    return field == "LabItem" || field == "ItemCommon" || BasePanel::IsOptional(field);
  }

 protected:
  static constexpr int kShortest = 3;
  virtual int Longest() const { return 12; }
  virtual void Rename(const std::string& name, bool isForGold) = 0;

  // With a text to begin with. Who types the name that is kept now is told so; empty: none is.
  void Begin(int itemId, const std::string& text, const std::string& name);

  // The name that is kept now. Another one than before ends the renaming, also when its answer was lost.
  void Follow(const std::string& name) {
    if (name != oldName) CloseSelf();
  }

  TextInput* Input = nullptr;

 private:
  void BtnClick();

  SceneObject *BtnItem = nullptr, *BtnGold = nullptr;
  Label *LabGold = nullptr, *LabItem = nullptr;
  ::ItemCommon* ItemCommon = nullptr;
  std::string oldName;
  int item = 0, price = 0;
  bool isItem = false;  // there was one when the panel was opened
};
