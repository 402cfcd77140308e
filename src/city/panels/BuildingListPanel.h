// The build menu: what the player can place in the city, on three tabs. Choosing a card closes the menu and
// lets the player look for a place; see HomeMap::NewBuild.
//
//   BuildingListPanel::OpenUI(BuildingType::HOSPITAL);   // on that card; 0: wherever something can be built
#pragma once

#include "data/tables/BuildingTables.h"
#include "engine/widgets/Boxes.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/RedPoint.h"

struct BuildMenu {
  static constexpr UIDataInfo& panel = UIConst::buildingListPanel;
  int tab = 1;
  int rowId = 0;  // of the building that is pointed at
};

class BuildingListPanel : public PanelWith<BuildMenu> {
  COMPONENT(BuildingListPanel, PanelWith<BuildMenu>, GridBuilding, Tabs, RedPoints, BtnPageClick)
 public:
  static void OpenUI(int buildingType);
  void Show(const BuildMenu& menu) override;

 protected:
  void OnCreate() override;

 private:
  void BtnPageClick(const std::string& pageIndex);  // "1" to "3"
  void OnCityChange();
  void ShowRedPoints();
  void RefreshList();
  void PointAt(int rowId);

  UILoopGrid* GridBuilding = nullptr;
  std::vector<Toggle*> Tabs;
  std::vector<RedPoint*> RedPoints;  // how many more can be built
  int showTab = 1;
  std::vector<int> buildingList;  // rows of ConfBuilding, as shown
};

// One card. A kind that the city has enough of is shown locked, with what it takes to have another.
class BuildingListPanelItem : public LoopGridItem<int> {
  COMPONENT(BuildingListPanelItem, LoopGridItem<int>, Bg, Icon, LabName, LabDes, TrUnlock, LabTime, LabBuilt,
            Lab_havedItem, GridRes, PrefabRes, TrLock, LabLock, Click)
 public:
  void Click();

 protected:
  void OnCreate() override;
  void Show(const int& id) override;

 private:
  void RefreshUI();
  void ShowCost();
  void ShowLock();
  void DropIn();

  Widget* Bg = nullptr;
  Image* Icon = nullptr;
  Label *LabName = nullptr, *LabDes = nullptr;
  SceneObject* TrUnlock = nullptr;  // while it can be built
  Label *LabTime = nullptr, *LabBuilt = nullptr;
  Label* Lab_havedItem = nullptr;  // the player has it ready in the bag
  Table* GridRes = nullptr;
  SceneObject* PrefabRes = nullptr;  // with the parts "Icon" and "LabNum"
  SceneObject* TrLock = nullptr;
  Label* LabLock = nullptr;

  const ConfBuilding::Item* data = nullptr;
  int curCount = 0, maxCount = 0;  // of this kind
};
