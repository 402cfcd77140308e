// The event of spending gold: its tasks, the ranking, and what the ranking brings.
#pragma once

#include "features/events/spending/ConsumeManager.h"
#include "player/widgets/ItemCommon.h"
#include "player/widgets/RewardAmount.h"
#include "ui/BaseUI.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

// A row of the task list. Show switches on one of btnGet, running and claimed according to the
// task's state, and Claim sends the request without changing the row; that happens when the reply
// has updated the record and the page refreshes.
class ConsumeTaskItem : public LoopGridItem<ConsumePointVO> {
  COMPONENT(ConsumeTaskItem, LoopGridItem<ConsumePointVO>, des, rewards, btnGet, running, claimed, Claim)
 public:
  // The table row's id stays with a task when a claim re-sorts the list, which its index does not.
  static int64_t KeyOf(const ConsumePointVO& task) { return task.item->Id; }

 protected:
  void Show(const ConsumePointVO& task) override;

 private:
  void Claim();
  Label* des = nullptr;
  UITable_SLG* rewards = nullptr;
  SceneObject *btnGet = nullptr, *running = nullptr, *claimed = nullptr;
};

class ConsumePanel : public BasePanel {
  COMPONENT(ConsumePanel, BasePanel, title, lblPointDesc, lblDuration, endTime, itemList, myRank, myPoint,
            rewardGrid, OnClickPoint, OnClickRank, OnClickInfo)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;

 private:
  void Refresh();
  void OnClickPoint();
  void OnClickRank();
  void OnClickInfo();

  BaseTitle* title = nullptr;
  Label *lblPointDesc = nullptr, *lblDuration = nullptr, *endTime = nullptr, *myRank = nullptr,
        *myPoint = nullptr;
  UILoopGrid* itemList = nullptr;
  UIGrid_SLG* rewardGrid = nullptr;
  // Shared ownership keeps the task list alive while the grid points into it, even after the
  // manager has dropped the record. Refresh also compares this pointer to tell a new record from a
  // changed one.
  ConsumeManager::Record vo;
};

// Holds no record of its own but asks the manager at each update, so a record replaced in the
// meantime is picked up.
class ConsumeRankUI : public BasePanel {
  COMPONENT(ConsumeRankUI, BasePanel, board, rewardUnlock)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void UpdateUI();
  EventRankBoard* board = nullptr;
  SceneObject* rewardUnlock = nullptr;  // the player's place brings none yet
};

// How its points are earned.
class ConsumeRankDescUI : public BasePanel {
  COMPONENT(ConsumeRankDescUI, BasePanel, list)
 public:
  void OnShow(const Args& args) override;

 private:
  UILoopGrid* list = nullptr;
};
