// The watch tower's board: who comes at the player, what his alliance's marches and buildings are about, how
// the tower works, and raids of barbarians.
//
//   WatchTowerManager::instance().OpenWatchTowerPanelRequest(1);   // the first tab
#pragma once

#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"
#include "world/panels/watchtower/WatchTowerRows.h"

// Counts what a list holds, on the tab that leads to it.
class WatchTowerTip : public Component {
  COMPONENT(WatchTowerTip, Component)
 public:
  static int Count(int panelIndex);
  void Init(int panelIndex, RedPoint* num);

 private:
  void RefreshData();
  int panelIndex = 0;
  RedPoint* num = nullptr;
};

// The page of one list.
class WatchTowerPanelPage : public Component {
  COMPONENT(WatchTowerPanelPage, Component, panelIndex, LabNoReport, Grid, BtnIgnoreAll, BtnIgnoreAllClick,
            BtnClick)
 public:
  void Init();
  void BtnIgnoreAllClick();  // the main screen warns of new ones only
  void BtnClick();           // the alliance's battles
  bool IsOptional(std::string_view field) const override { return field == "BtnIgnoreAll"; }

 protected:
  void OnCreate() override;

 private:
  void List();
  void RefreshData();

  int panelIndex = 0;  // 1, 2 or 4
  SceneObject* LabNoReport = nullptr;
  Button* BtnIgnoreAll = nullptr;
  UILoopGrid* Grid = nullptr;
  std::vector<WatchTowerPanelGridData> loopData;
};

class WatchTowerPanel : public BasePanel {
  COMPONENT(WatchTowerPanel, BasePanel, baseTab, pages)
 public:
  void OnShow(const Args& args) override;  // the tab, from 1

 private:
  void TabClick(int index);

  BaseTabNew* baseTab = nullptr;
  std::vector<SceneObject*> pages;
};
