// The statues: the slots of the city's buildings, the smelting of gems, and the catalogue.
//
//   UIManager::Open(StatueSlots{.slot = slotId});
#pragma once

#include "core/MsgDef.h"
#include "features/gems/GemSmelting.h"
#include "features/statues/StatueWidgets.h"
#include "player/widgets/Catalogue.h"
#include "ui/PanelWith.h"
#include "ui/widgets/TabBars.h"

// The slots of one kind of statue, building by building, and the statues that fit the chosen one.
class StatueMainPanelPage1 : public Component {
  COMPONENT(StatueMainPanelPage1, Component, statueTypesList, buildings, buildingName, buildLevel, mapGrid,
            statueGrid, ToggleClick)
 public:
  void Init(int slotId);  // none of that id: the first one

 protected:
  void OnCreate() override;

 private:
  void RefreshData(const Message& message) {
    Init(MsgDef::MSG_STATUE_MAIN_PANEL1_BUILDING_SELECT.In(message));
  }
  void ToggleClick(const std::string& index);
  void InitBuilding(int statueType);
  void Fill(UIGrid_SLG& grid, StatueBuildingPart::StatueMapOrStatue mode, const Told<int>& selected);

  std::vector<Toggle*> statueTypesList;          // by kind of statue
  std::vector<StatueSelectBuilding*> buildings;  // the chosen one stands first
  Label *buildingName = nullptr, *buildLevel = nullptr;
  UIGrid_SLG *mapGrid = nullptr, *statueGrid = nullptr;
  int buildingId = 0;  // the chosen slot; 0: the first of its kind
};

struct StatueSlots {
  static constexpr UIDataInfo& panel = UIConst::StatueMainPanel;
  enum Page { Slots, Smelting, Groups } page = Slots;  // the first that shows
  int slot = 0;                                        // chosen on the page of slots
};

class StatueMainPanel : public PanelWith<StatueSlots> {
  COMPONENT(StatueMainPanel, PanelWith<StatueSlots>, baseTab, Panel1, Panel2, Panel3)
 protected:
  void Show(const StatueSlots& start) override;

 private:
  using enum StatueSlots::Page;
  void TabClick(int page);

  BaseTabNew* baseTab = nullptr;
  StatueMainPanelPage1* Panel1 = nullptr;
  GemSmelting* Panel2 = nullptr;
  Catalogue* Panel3 = nullptr;
  int defaultStatueId = 0;  // the slot
};
