// What belongs to one training of the week, or to all: the chest of the day, the buffs that count there, and
// how far the player is in each.
#pragma once

#include "engine/widgets/Label.h"
#include "engine/widgets/ProgressBar.h"
#include "features/events/training/DailyChallengeManage.h"
#include "player/rewards/GetRewardPanelItem.h"
#include "ui/PanelWith.h"
#include "ui/widgets/BasePopup.h"

// Declares three popups and the structs that open two of them. TrainingChest and TrainingDetails
// each name their panel and carry a pointer to a row of the training table, which reaches the
// panel's Show. The total list takes no such argument and goes through the whole table in OnShow.
// The rows are pointed to, not copied, so they must stay in place while a popup uses them.
struct TrainingChest {
  static constexpr UIDataInfo& panel = UIConst::DailyChallengePanelBoxPanel;
  const ConfDailyTrain::Item* training = nullptr;
};

class DailyChallengePanelBoxPanel : public PanelWith<TrainingChest> {
  COMPONENT(DailyChallengePanelBoxPanel, PanelWith<TrainingChest>, ItemGrid, Label1, Label2, BtnClick)
 protected:
  void OnCreate() override;
  void Show(const TrainingChest& chest) override;

 private:
  void BtnClick();
  void CloseIfClaimed();
  void OnClaimed(const Message& message);

  UIGrid_SLG* ItemGrid = nullptr;
  Label *Label1 = nullptr, *Label2 = nullptr;
  // Null until Show; both message handlers check it, since they are set up in OnCreate.
  const ConfDailyTrain::Item* item = nullptr;
};

struct TrainingDetails {
  static constexpr UIDataInfo& panel = UIConst::dailyChallengeItemDetailPanel;
  // Must point into the ConfDailyTrain table, because Show works out the row's place from the
  // address.
  const ConfDailyTrain::Item* training = nullptr;
};

class DailyChallengeItemDetailPanel : public PanelWith<TrainingDetails> {
  COMPONENT(DailyChallengeItemDetailPanel, PanelWith<TrainingDetails>, itemIcon, nameLabel, dayLabel,
            stateLabel, buffGrid, btnPre, btnNext, NextData, PreData)
 protected:
  void Show(const TrainingDetails& details) override;

 private:
  void Refresh();
  void NextData() { Go(1); }
  void PreData() { Go(-1); }
  // Moves by step and stops at either end of the table, without wrapping round.
  void Go(int step);

  Image* itemIcon = nullptr;
  Label *nameLabel = nullptr, *dayLabel = nullptr, *stateLabel = nullptr;
  UIGrid_SLG* buffGrid = nullptr;
  SceneObject *btnPre = nullptr, *btnNext = nullptr;
  int shown = 0;  // its place in the table
};

class DailyChallengeTotalProcessGridItem : public Component {
  COMPONENT(DailyChallengeTotalProcessGridItem, Component, itemIcon, itemName, processValue, myLevel, process)
 public:
  void Init(const ConfDailyTrain::Item& row);

 private:
  Image* itemIcon = nullptr;
  Label *itemName = nullptr, *processValue = nullptr, *myLevel = nullptr;
  ProgressBar* process = nullptr;
};

class DailyChallengeTotalProcessPanel : public BasePanel {
  COMPONENT(DailyChallengeTotalProcessPanel, BasePanel, processGrid)
 public:
  void OnShow(const Args&) override;

 private:
  UIGrid_SLG* processGrid = nullptr;
};
