// Who waits at a stage of a training. A locked stage leads to the one that comes next.
#pragma once

#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "features/events/training/DailyChallengeManage.h"
#include "ui/PanelWith.h"

struct TrainingStage {
  static constexpr UIDataInfo& panel = UIConst::dailyChallengeMonsterDetailPanel;
  const DailyChallengeManage::Stage* stage = nullptr;
};

class DailyChallengeMonsterDetailPanel : public PanelWith<TrainingStage> {
  COMPONENT(DailyChallengeMonsterDetailPanel, PanelWith<TrainingStage>, icon, monsterNameLabel, armynumLabel,
            btnLabel, unlock, Finish, AttackMonster)
 protected:
  void Show(const TrainingStage& shown) override;

 private:
  void AttackMonster();
  Image* icon = nullptr;
  Label *monsterNameLabel = nullptr, *armynumLabel = nullptr, *btnLabel = nullptr;
  SceneObject *unlock = nullptr, *Finish = nullptr;
  const DailyChallengeManage::Stage* mData = nullptr;
};
