// Opens boxes that need a key each, and leads to more keys.
#pragma once

#include "data/tables/Cells.h"
#include "player/widgets/ItemCommon.h"
#include "ui/PanelWith.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/widgets/BaseBar.h"
#include "ui/widgets/BasePopup.h"

// What UIManager::Open is given. BoxesToOpen{7} asks for one box of item 7, because count stays 1
// unless the caller sets it.
struct BoxesToOpen {
  static constexpr UIDataInfo& panel = UIConst::BoxOpenPanel;
  int box = 0;
  int count = 1;
};

class BoxOpenPanel : public PanelWith<BoxesToOpen> {
  COMPONENT(BoxOpenPanel, PanelWith<BoxesToOpen>, basePopup, rewardGrid, label_des, label_owed, label_btn,
            baseBar, ConfirmOpenBox)
 public:
  // Also named in the COMPONENT list above, so a rename has to be made in both places.
  void ConfirmOpenBox();

 protected:
  void Show(const BoxesToOpen& wanted) override;
  void OnCreate() override;

 private:
  void RefreshUI();
  void RefreshBaseBar(int64_t wanted);
  void ShowKeys();
  int Keys() const;
  bool CanOpen() const;

  BasePopup* basePopup = nullptr;
  UIGrid_SLG* rewardGrid = nullptr;
  Label *label_des = nullptr, *label_owed = nullptr, *label_btn = nullptr;
  BaseBar* baseBar = nullptr;

  int box = 0;
  int openable = 0;  // with the keys that there are
};

// Has the same fields as BoxesToOpen and still needs a type of its own: the type, through its
// static panel member, decides which panel opens.
struct BoxesOfChoice {
  static constexpr UIDataInfo& panel = UIConst::UserSelItemOpenPanel;
  int box = 0;
  int count = 1;
};

// Opens boxes of which the player picks what he wants.
class UserSelItemOpenPanel : public PanelWith<BoxesOfChoice> {
  COMPONENT(UserSelItemOpenPanel, PanelWith<BoxesOfChoice>, basePopup, label_des, rewardGrid, baseBar,
            ConfirmOpenBox)
 public:
  void Select(int id);
  void ConfirmOpenBox();

 protected:
  void Show(const BoxesOfChoice& wanted) override;
  void OnCreate() override;

 private:
  void RefreshUI();
  void RefreshBaseBar(int64_t wanted);
  void ShowChoices();

  BasePopup* basePopup = nullptr;
  Label* label_des = nullptr;
  UIGrid_SLG* rewardGrid = nullptr;
  BaseBar* baseBar = nullptr;

  int box = 0, selected = 0;
  // Ids with their amounts. Whoever shows a total has to multiply by the number of boxes: 5 in one
  // box are 15 in three.
  sintint rewards;  // of one box
};

// One of the things to choose from. It has no field for its id or for being selected, so its owner
// passes both to Show again when the selection changes.
class UserSelItem : public Component {
  COMPONENT(UserSelItem, Component, icon, LabName, Click)
 public:
  void Show(int id, int64_t amount, bool isSelected);
  void Click();

 private:
  ItemCommon* icon = nullptr;
  Label* LabName = nullptr;
};
