// The player's bookmarks by kind: he goes to one, changes, shares or deletes it. Below them stands the way to
// any tile of an open kingdom.
#pragma once

#include <memory>

#include "engine/widgets/Label.h"
#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

namespace pb {
// Declaring these is enough here, since the header holds the messages only through shared
// pointers.
class PBPointCollect;
class SeverInfo;
}  // namespace pb

// One row of the bookmark grid. The tick is kept here and not in a cell, so that selecting all,
// counting and deleting can work on the rows alone.
struct PBPointCollectUIItem {
  std::shared_ptr<const pb::PBPointCollect> Data;
  bool seled = false;  // to be deleted
};

class CollectPanel : public BasePanel {
  COMPONENT(CollectPanel, BasePanel, kinds, loopGrid, noCollectLabel, selectToggle, deleteBtn, delLabel,
            inputX, inputY, inputK, stateBtn, stateList, loopGridState, OnSelelctAllClick, OnDeleteClick,
            OnStateBtnClick, BtnSearchClick)
 public:
  void OnShow(const Args& args) override;

  // For the cells.
  void Select(int row, bool isSelected);
  // Called by a clicked WorldMapStateListItem. It only fills in the kingdom and folds the list;
  // the journey waits for BtnSearchClick.
  void UpdateStateName(int kingdom);

 protected:
  void OnCreate() override;

 private:
  // Rebuilds for the tab that is open, so a packet from the server doesn't throw the player back
  // to the first one.
  void ShowList() { ShowKind(kinds->GetTab()); }
  void ShowKind(int kind);  // 0: all
  void CalCurSelectNum();
  void OnSelelctAllClick();
  void OnDeleteClick();
  void DeleteFun();
  // The list's own active flag is the only record of whether it is open.
  void OnStateBtnClick() { OpenKingdoms(!stateList->IsActiveSelf()); }
  void OpenKingdoms(bool isOpen);
  void BtnSearchClick();

  BaseSimpleTab* kinds = nullptr;
  UILoopGrid *loopGrid = nullptr, *loopGridState = nullptr;
  Label *noCollectLabel = nullptr, *delLabel = nullptr;
  Toggle* selectToggle = nullptr;
  Button* deleteBtn = nullptr;
  TextInput *inputX = nullptr, *inputY = nullptr, *inputK = nullptr;
  SceneObject *stateBtn = nullptr, *stateList = nullptr;

  // Select takes an index into this filtered list, which differs from the position in Collect's
  // list as soon as a kind is chosen.
  std::vector<PBPointCollectUIItem> Points;                 // those shown
  // Copied anew each time the list is opened, and kept here because the grid is given its address.
  std::vector<std::shared_ptr<const pb::SeverInfo>> types;  // the kingdoms to choose from
  // Counted afresh by CalCurSelectNum, not raised or lowered tick by tick.
  int count = 0;                                            // of the selected ones
};

class CollectItem : public LoopGridItem<PBPointCollectUIItem> {
  COMPONENT(CollectItem, LoopGridItem<PBPointCollectUIItem>, curSelect, head, nameLabel, posLabel,
            OnToggleClick, OnBtnGotoClick, OnBtnEditorClick, OnBtnShareClick, OnBtnDelClick)
 protected:
  void Show(const PBPointCollectUIItem& row) override;

 private:
  void OnToggleClick();
  void OnBtnGotoClick();
  void OnBtnEditorClick();
  void OnBtnShareClick();
  void OnBtnDelClick();

  Toggle* curSelect = nullptr;
  Image* head = nullptr;
  Label *nameLabel = nullptr, *posLabel = nullptr;
  // Shared ownership lets a bookmark held here outlive the clearing of Points in ShowKind.
  std::shared_ptr<const pb::PBPointCollect> point;
};

// A cell of the kingdom list: Show remembers the kingdom's id, and a click hands it to the panel.
class WorldMapStateListItem : public LoopGridItem<std::shared_ptr<const pb::SeverInfo>> {
  COMPONENT(WorldMapStateListItem, LoopGridItem<std::shared_ptr<const pb::SeverInfo>>, text, OnClick)
 protected:
  void Show(const std::shared_ptr<const pb::SeverInfo>& kingdom) override;

 private:
  void OnClick();
  Label* text = nullptr;
  int serverId = 0;
};
