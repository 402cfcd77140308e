// The statues: the slots of the city's buildings, the smelting of gems, and the catalogue.
//
//   StatueMainPanel::OpenUI(slotId, 0);   // on the page of slots, with this one chosen
#pragma once

#include "features/gems/GemSmelting.h"
#include "features/statues/StatueWidgets.h"
#include "player/widgets/Catalogue.h"
#include "ui/BaseUI.h"
#include "ui/widgets/TabBars.h"

// The slots of one kind of statue, building by building, and the statues that fit the chosen one.
class StatueMainPanelPage1 : public Component {
  COMPONENT(StatueMainPanelPage1, Component, statueTypesList, buildings, buildingName, buildLevel, mapGrid,
            statueGrid, ToggleClick)
 public:
  void Init(int slotId);  // none of that id: the first one

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void RefreshData(const Message& message) { Init(static_cast<int>(message.data.ToInt())); }
  void ToggleClick(const std::string& index);
  void InitBuilding(int statueType);
  void Fill(UIGrid_SLG& grid, StatueBuildingPart::StatueMapOrStatue mode, std::string_view selected);

  std::vector<Toggle*> statueTypesList;          // by kind of statue
  std::vector<StatueSelectBuilding*> buildings;  // the chosen one stands first
  Label *buildingName = nullptr, *buildLevel = nullptr;
  UIGrid_SLG *mapGrid = nullptr, *statueGrid = nullptr;
  int buildingId = 0;  // the chosen slot; 0: the first of its kind
};

class StatueMainPanel : public BasePanel {
  COMPONENT(StatueMainPanel, BasePanel, baseTab, Panel1, Panel2, Panel3)
 public:
  static void OpenUI(int64_t slotId, int tag);
  void OnShow(const Args& args) override;  // the slot and the first tab; see Page

 private:
  enum Page { Slots, Smelting, Groups };
  void TabClick(Page page);

  BaseTabNew* baseTab = nullptr;
  StatueMainPanelPage1* Panel1 = nullptr;
  GemSmelting* Panel2 = nullptr;
  Catalogue* Panel3 = nullptr;
  int defaultStatueId = 0;  // the slot
};
