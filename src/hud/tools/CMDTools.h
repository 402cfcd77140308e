// Two panels that put commands together: the levels of the player's buildings, and what his buffs come from.
#pragma once

#include "engine/widgets/TextInput.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

// Its grid value is a building's id; Show copies the levels that the buttons then work from.
class CMDBuildingItem : public LoopGridItem<int64_t> {
  COMPONENT(CMDBuildingItem, LoopGridItem<int64_t>, name, id, level, Plus, Minus, Max)
 protected:
  void Show(const int64_t& building) override;

 private:
  void Plus() { Set(current + 1); }
  void Minus() { Set(current - 1); }
  void Max() { Set(highest); }
  // Sends nothing for the present level or one outside 1 to highest, so the buttons needn't check
  // their sums.
  void Set(int newLevel);

  Label *name = nullptr, *id = nullptr, *level = nullptr;
  int64_t buildingId = 0;
  // Both are 0 until Show has found a building, and Set then turns down every level.
  int current = 0, highest = 0;
};

class CMDBuildingPanel : public BasePanel {
  COMPONENT(CMDBuildingPanel, BasePanel, Popup, Grid, input, Submit)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void RefreshUI();
  void Submit();  // the watch tower's level

  BasePopup* Popup = nullptr;
  UILoopGrid* Grid = nullptr;
  TextInput* input = nullptr;
  // Ids, not pointers: each item looks its building up again and draws nothing new if it is gone.
  std::vector<int64_t> buildings;
};

// A buff, or below it one of its sources.
struct CMDBuffRow {
  // A source's row leaves id and name empty, which sets it apart from its buff's row.
  std::string id, source, name, value;
};

class CMDBuffPanelItem : public LoopGridItem<CMDBuffRow> {
  COMPONENT(CMDBuffPanelItem, LoopGridItem<CMDBuffRow>, LabId, LabServerName, LabName, LabValue)
 protected:
  void Show(const CMDBuffRow& row) override;

 private:
  Label *LabId = nullptr, *LabServerName = nullptr, *LabName = nullptr, *LabValue = nullptr;
};

class CMDBuffPanel : public BasePanel {
  COMPONENT(CMDBuffPanel, BasePanel, Popup, Grid)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  // Each answer replaces the rows of the one before.
  void OnRecvCmd(const Message& message);

  BasePopup* Popup = nullptr;
  UILoopGrid* Grid = nullptr;
  std::vector<CMDBuffRow> rows;
};
