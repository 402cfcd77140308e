// How training battles ended: one in full, and a line for each that the server remembers.
#pragma once

#include "engine/widgets/Label.h"
#include "features/events/training/DailyChallengeManage.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"

// Handed to UIManager::Open to show one battle. It holds a copy of the record, so a list that is
// filled anew meanwhile doesn't change what the panel shows.
struct TrainingResult {
  static constexpr UIDataInfo& panel = UIConst::dailyChallengeResultDetailPanel;
  // Compared with fight.result(). Texts, colours and sounds test for kWon alone, so any other
  // value counts there as not won.
  static constexpr int kWon = 1, kLost = 2;
  pb::DailyTrainFightResultInfo fight;
};

class DailyChallengeResultDetailPanel : public PanelWith<TrainingResult> {
  COMPONENT(DailyChallengeResultDetailPanel, PanelWith<TrainingResult>, playericon, playerName, playerDeath,
            enemyIcon, enemyName, enemyDeath, buffGrid, success, fail)
 protected:
  void Show(const TrainingResult& result) override;

 private:
  // Finds the enemy's stage and training by the ids in the record. Without the stage's row the
  // name stays empty.
  void ShowEnemy(const pb::DailyTrainFightResultInfo& fight);
  GeneralPhoto* playericon = nullptr;
  Image* enemyIcon = nullptr;
  Label *playerName = nullptr, *playerDeath = nullptr, *enemyName = nullptr, *enemyDeath = nullptr;
  SceneObject *buffGrid = nullptr, *success = nullptr, *fail = nullptr;
};

class DailyChallengeTotalResultGridItem : public LoopGridItem<pb::DailyTrainFightResultInfo> {
  COMPONENT(DailyChallengeTotalResultGridItem, LoopGridItem<pb::DailyTrainFightResultInfo>, time, uILabel,
            ItemClick)
 protected:
  void Show(const pb::DailyTrainFightResultInfo& fight) override;

 private:
  // Opens the detail panel, if the line's index still lies within the list.
  void ItemClick();
  Label *time = nullptr, *uILabel = nullptr;
};

class DailyChallengeTotalResultPanel : public BasePanel {
  COMPONENT(DailyChallengeTotalResultPanel, BasePanel, loopGrid, noneYet)
 public:
  // Asks for the records at each showing; noneYet is set only when the answer is there.
  void OnShow(const Args&) override;

 protected:
  void OnCreate() override;

 private:
  UILoopGrid* loopGrid = nullptr;
  SceneObject* noneYet = nullptr;
  std::vector<pb::DailyTrainFightResultInfo> AllResult;  // the newest first
};
