// The invasion's page in the event centre, the popup in which an officer calls the barbarians, and the
// rankings.
#pragma once

#include "data/tables/EventWarTables.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/ProgressBar.h"
#include "features/events/ActivityTemplate.h"
#include "features/events/barbarian/BarbarianManage.h"
#include "features/events/ranking/EventRankBoard.h"
#include "ui/BaseUI.h"

// What the player reaches together with his alliance.
class BarbarianUIRankItem : public LoopGridItem<const ConfEventGangReward::Item*> {
  COMPONENT(BarbarianUIRankItem, LoopGridItem<const ConfEventGangReward::Item*>, rewardGrid, scoreconfig,
            process_alliance, process_person, score_alliance, score_person, myPointsLable,
            alliancePointsLable, claimed)
 protected:
  // Draws a row from the table together with the manager's current scores, so it has to run again
  // whenever those change.
  void Show(const ConfEventGangReward::Item* const& row) override;

 private:
  UIGrid_SLG* rewardGrid = nullptr;
  Label* scoreconfig = nullptr;
  ProgressBar *process_alliance = nullptr, *process_person = nullptr;
  Label *score_alliance = nullptr, *score_person = nullptr;
  Label *myPointsLable = nullptr, *alliancePointsLable = nullptr;
  SceneObject* claimed = nullptr;  // the rewards have come by mail
};

// Lives in the event centre. BarbarianInfo redraws everything that depends on the server's answer,
// while SecUpdate handles only what depends on the clock.
class BarbarianUI : public ActivityTemplate {
  COMPONENT(BarbarianUI, ActivityTemplate, score_alliance, score_person, time_endTime, btnStart, btnstarted,
            rankScoreGird, rewardSLG, StartActivity, OpenRankInfo)
 public:
  void Show(const ActivityPointer& event) override;

 protected:
  void OnCreate() override;
  void SecUpdate() override;
  // Needs no redraw of its own, as the answer's message leads to BarbarianInfo.
  void AskAgain() override { BarbarianManage::instance().GetInfo(); }

 private:
  void BarbarianInfo();
  void StartActivity();
  void OpenRankInfo();

  Label *score_alliance = nullptr, *score_person = nullptr, *time_endTime = nullptr;
  SceneObject *btnStart = nullptr, *btnstarted = nullptr;
  UILoopGrid* rankScoreGird = nullptr;
  UIGrid_SLG* rewardSLG = nullptr;
  // Must live as long as the grid, which keeps its address. The pointers lead into the loaded
  // table and own nothing.
  std::vector<const ConfEventGangReward::Item*> EventRanks;
};

// Lets an officer choose a level between the easiest and the hardest that is open, and gives the
// order.
class BarbarianStartUI : public BasePanel {
  COMPONENT(BarbarianStartUI, BasePanel, nandu, nextBtn, preBtn, allianceMaxLevel, PreClick, NextClick,
            StartActivity)
 public:
  void OnShow(const Args& args) override;

 private:
  void ShowLevel(int level);
  // Stepping past either end does no harm, since ShowLevel clamps the level.
  void PreClick() { ShowLevel(CurLevel - 1); }
  void NextClick() { ShowLevel(CurLevel + 1); }
  void StartActivity();

  Label *nandu = nullptr, *allianceMaxLevel = nullptr;
  Button *nextBtn = nullptr, *preBtn = nullptr;
  // CurLevel is never above MaxLevel; both are 0 while no level is open.
  int CurLevel = 0, MaxLevel = 0;
};

// Shows one ranking at a time on a single board, which is filled anew when the tab changes or a
// push arrives.
class BarbarianRankUI : public BasePanel {
  COMPONENT(BarbarianRankUI, BasePanel, boards, board)
 public:
  void OnShow(const Args& args) override;

 protected:
  void OnCreate() override;

 private:
  void Choose(int tab);
  void BarbarianInfo();
  BaseSimpleTab* boards = nullptr;  // players and alliances
  EventRankBoard* board = nullptr;
  // Its number also goes to the server as the rank type and picks the rows of the rewards' table,
  // so the enum's values must match both.
  BarbarianManage::Ranking ranking = BarbarianManage::Players;
};
