// The hundred who have come furthest in one training, or in all of them, and the player's own place.
#pragma once

#include "engine/widgets/Label.h"
#include "features/events/training/DailyChallengeManage.h"
#include "player/widgets/GeneralPhoto.h"
#include "ui/PanelWith.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/BasePopup.h"

struct TrainingRanking {
  static constexpr UIDataInfo& panel = UIConst::dailyChallengeRankingPanel;
  int type = 0;  // 0: of all trainings
};

class DailyChallengeRankingGridItem : public LoopGridItem<pb::DailyTrainRankItemData> {
  COMPONENT(DailyChallengeRankingGridItem, LoopGridItem<pb::DailyTrainRankItemData>, RankIcon, LabRank, Lab1,
            Lab2, LabNumber_3_1, LabNumber_3_2, LabServerId, photo, ItemClick)
 public:
  void Init(const pb::DailyTrainRankItemData* entry);  // none: dashes

 protected:
  void Show(const pb::DailyTrainRankItemData& entry) override { Init(&entry); }

 private:
  void ItemClick();
  Image* RankIcon = nullptr;
  Label *LabRank = nullptr, *Lab1 = nullptr, *Lab2 = nullptr;
  Label *LabNumber_3_1 = nullptr, *LabNumber_3_2 = nullptr;  // stages passed, soldiers lost
  Label* LabServerId = nullptr;
  GeneralPhoto* photo = nullptr;
  int64_t uid = 0;
};

class DailyChallengeRankingPanel : public PanelWith<TrainingRanking> {
  COMPONENT(DailyChallengeRankingPanel, PanelWith<TrainingRanking>, basePopup, rankGrid, nobody, myRank)
 protected:
  void OnCreate() override;
  void Show(const TrainingRanking& ranking) override;

 private:
  void AskFrom(int type, int start);
  void Take(const pb::DailyTrainRankDataRsp& told);

  BaseTitle* basePopup = nullptr;
  UILoopGrid* rankGrid = nullptr;
  SceneObject* nobody = nullptr;  // says that no player is ranked
  DailyChallengeRankingGridItem* myRank = nullptr;
  std::vector<pb::DailyTrainRankItemData> AllRank;
  int round = 0;  // of asking: answers to an earlier one are dropped
};
