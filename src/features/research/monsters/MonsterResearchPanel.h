// The board of the monster research, and the monster that the next medal asks for.
#pragma once

#include "engine/widgets/Image.h"
#include "engine/widgets/ProgressBar.h"
#include "features/research/monsters/MonsterResearchData.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"
#include "world/panels/monsters/FigureView.h"

// A cell of the board's grid. Show can come again with another task, so it switches the nodes on
// or off each time instead of relying on what the last task left.
class MonsterResearchItem : public LoopGridItem<MonsterResearchTaskData> {
  COMPONENT(MonsterResearchItem, LoopGridItem<MonsterResearchTaskData>, monster, rewardIcon, killIcon,
            monsterNode, emptyNode, rewardText, OnClickItem, OnClickReward)
 protected:
  void Show(const MonsterResearchTaskData& task) override;

 private:
  void OnClickItem();
  void OnClickReward();

  Image *monster = nullptr, *rewardIcon = nullptr;
  SceneObject *killIcon = nullptr, *monsterNode = nullptr, *emptyNode = nullptr, *rewardText = nullptr;
  // Set by Show and read by the click on the reward; 0 when there is nothing to preview.
  int reward = 0;
};

// Redrawn as a whole when MSG_MONSTER_RESEARCH_DATA arrives; SecUpdate touches only the countdown.
class MonsterResearchPanel : public BasePanel {
  COMPONENT(MonsterResearchPanel, BasePanel, monsterGrid, refreshTime, grade, expLabel, expSlider,
            OnClickInfoButton)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void Refresh();
  void OnClickInfoButton();

  UILoopGrid* monsterGrid = nullptr;
  Label *refreshTime = nullptr, *grade = nullptr, *expLabel = nullptr;
  ProgressBar* expSlider = nullptr;
};

// Filled in OnShow alone, so a medal level that changes while it is open appears at the next
// opening.
class MonsterResearchInfoPanel : public BasePanel {
  COMPONENT(MonsterResearchInfoPanel, BasePanel, info, model)
 public:
  void OnShow(const Args& args) override;

 private:
  Label* info = nullptr;
  FigureView* model = nullptr;
};
