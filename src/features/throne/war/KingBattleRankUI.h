// The points of the war for the throne: the ranking and what its places bring, the player's own by their
// kinds, and what the present battle pays for them.
#pragma once

#include "features/events/ranking/EventRankBoard.h"
#include "ui/BaseUI.h"

class KingBattleRankUI : public BaseUI {
  COMPONENT(KingBattleRankUI, BaseUI, board, ShowMyScore)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void AddRankData();
  void ShowMyScore();
  EventRankBoard* board = nullptr;
};

class KingBattleMyScoreUI : public BaseUI {
  COMPONENT(KingBattleMyScoreUI, BaseUI, myscore, score1, score2, score3)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void AddRankData();
  Label *myscore = nullptr, *score1 = nullptr, *score2 = nullptr, *score3 = nullptr;
};

class KingBattleRewardReviewUI : public BaseUI {
  COMPONENT(KingBattleRewardReviewUI, BaseUI, rewardUIGrid, myRankLabel, myScoreLabel, ShowMyScore)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void AddRankData();
  void ShowMyScore();
  UILoopGrid* rewardUIGrid = nullptr;
  Label *myRankLabel = nullptr, *myScoreLabel = nullptr;
  std::vector<RankReward> rewards;
};
