// The statues: the slots of the city's buildings, the smelting of gems, and the catalogue.
//
//   StatueMainPanel::OpenUI(slotId, 0);   // on the page of slots, with this one chosen
#pragma once

#include "features/statues/StatueGems.h"
#include "features/statues/StatueWidgets.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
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

// A row of the catalogue: a group of statues, folded or not.
struct StatuePanel3GridItem : ILoopGridItem {
  StatuePanel3GridItem(int id, bool isExpand) : Id(id) { Expand(isExpand); }
  void Expand(bool value) {
    IsExpand = value;
    Height = value ? 190 : 91;
  }
  int Id;
  bool IsExpand = false;
};

class StatueMainPanelPage3 : public Component {
  COMPONENT(StatueMainPanelPage3, Component, NameAndDes, LoopGrid, UIGridBuff)
 public:
  void Init();
  void Fold(int row);  // or unfold
  int ShownStatue() const { return showGem; }

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void RefreshRight();
  void OnRecvStatuePanel3Select(const Message& message);

  ItemNameAndDes* NameAndDes = nullptr;
  UILoopGrid* LoopGrid = nullptr;
  UIGrid_SLG* UIGridBuff = nullptr;
  std::vector<StatuePanel3GridItem> groups;
  int showGem = 0;
};

class StatuePanel3Item : public LoopGridItem<StatuePanel3GridItem> {
  COMPONENT(StatuePanel3Item, LoopGridItem<StatuePanel3GridItem>, Expand, Collect, LabNameExpand,
            LabNameCollect, Icon, UIGrid, BarClick)
 protected:
  void Show(const StatuePanel3GridItem& group) override;

 private:
  void BarClick();

  SceneObject *Expand = nullptr, *Collect = nullptr;
  Label *LabNameExpand = nullptr, *LabNameCollect = nullptr;
  Image* Icon = nullptr;  // of the folded group's first statue
  UIGrid_SLG* UIGrid = nullptr;
};

class StatuePanel3ItemItem : public Component {
  COMPONENT(StatuePanel3ItemItem, Component, Icon, LabLevel, Select, Click)
 public:
  void Init(const StatueManager::Statue& statue);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Click();
  void SetSelect();
  void OnRecvGemPanel3Select(const Message&) { SetSelect(); }

  Image* Icon = nullptr;
  Label* LabLevel = nullptr;
  SceneObject* Select = nullptr;
  int id = 0;
};

class StatueMainPanel : public BasePanel {
  COMPONENT(StatueMainPanel, BasePanel, baseTab, Panel1, Panel2, Panel3)
 public:
  static void OpenUI(int64_t slotId, int tag);
  void OnShow(const Args& args) override;  // the slot and the first tab; see Page

 private:
  enum Page { Slots, Gems, Catalogue };
  void TabClick(Page page);

  BaseTabNew* baseTab = nullptr;
  StatueMainPanelPage1* Panel1 = nullptr;
  StatueMainPanelPage2* Panel2 = nullptr;
  StatueMainPanelPage3* Panel3 = nullptr;
  int defaultStatueId = 0;  // the slot
};
