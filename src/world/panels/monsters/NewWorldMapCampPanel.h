// A camp of bandits, which stays for some hours: who is in it, what can be won from each, and the rallies
// against them. Alone nobody can fight them.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"
#include "world/GridClickInfo.h"
#include "world/panels/monsters/WorldMapResourceItem.h"

// A line of the list: a bandit, or his troops and treasures below him.
struct CampUIItem : ILoopGridItem {
  static constexpr int kHead = 130, kDetails = 380;
  CampUIItem(int bossId, bool isHead) : isHead(isHead), curBossId(bossId) {
    Height = isHead ? kHead : kDetails;
  }
  bool isHead;
  bool isPull = false;  // a bandit whose details are shown
  int curBossId;        // row of ConfMapBandit
};

class CampHeadItem : public Component {
  COMPONENT(CampHeadItem, Component, rallyBtn, pullBtn, upLabel, downLabel, energyLabel, changeBg,
            OnPullBtnClick, OnBtnMassClick)
 public:
  void Init(const CampUIItem& campUIItem, std::function<void()> pull);

 private:
  void OnPullBtnClick() { action(); }
  void OnBtnMassClick();

  Button *rallyBtn = nullptr, *pullBtn = nullptr;
  Label *upLabel = nullptr, *downLabel = nullptr, *energyLabel = nullptr;
  Image* changeBg = nullptr;
  int curBossId = 0;
  std::function<void()> action;
};

// So many soldiers of one kind.
class CampSoldierItem : public Component {
  COMPONENT(CampSoldierItem, Component, headIcon, sign, numLabel, levelLabel)
 public:
  void Init(std::string_view entry);  // "army id,count"

 private:
  Image *headIcon = nullptr, *sign = nullptr;
  Label *numLabel = nullptr, *levelLabel = nullptr;
};

class CampDetailItem : public Component {
  COMPONENT(CampDetailItem, Component, rewardGrid, headGrid)
 public:
  void Init(const CampUIItem& campUIItem);

 private:
  UIGrid_SLG *rewardGrid = nullptr, *headGrid = nullptr;
};

class CampGridItem : public LoopGridItem<CampUIItem> {
  COMPONENT(CampGridItem, LoopGridItem<CampUIItem>, head, details)
 protected:
  void Show(const CampUIItem& row) override;

 private:
  void OnPullBtnClick();

  CampHeadItem* head = nullptr;
  CampDetailItem* details = nullptr;
};

class NewWorldMapCampPanel : public PanelWith<GridClickInfo> {
  COMPONENT(NewWorldMapCampPanel, PanelWith<GridClickInfo>, timeLabel, bar, grid)
 public:
  void Show(const GridClickInfo& tile) override;
  // Shows or hides what a bandit has.
  void Pull(int index);
  void Rally(int bossId);

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void RefreshUI() { grid->RefreshData(); }

  Label* timeLabel = nullptr;
  ProgressBar* bar = nullptr;
  UILoopGrid* grid = nullptr;

  GridClickInfo gridInfo;
  std::vector<CampUIItem> campItemList;
};

// A camp of a single bandit.
class WorldMapCampPanel : public PanelWith<GridClickInfo> {
  COMPONENT(WorldMapCampPanel, PanelWith<GridClickInfo>, popup, labelXY, timeLabel, desLabelLeft,
            desLabelRight, energyLabel, grid, OnBtnMassClick)
 public:
  void Show(const GridClickInfo& tile) override;

 protected:
  void SecUpdate() override;

 private:
  void OnBtnMassClick();

  BasePopup* popup = nullptr;
  Label *labelXY = nullptr, *timeLabel = nullptr, *desLabelLeft = nullptr, *desLabelRight = nullptr,
        *energyLabel = nullptr;
  UIGrid_SLG* grid = nullptr;
  GridClickInfo gridInfo;
};
