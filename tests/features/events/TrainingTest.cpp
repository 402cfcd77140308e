// The daily trainings: a stage is fought, its result counts at once and is shown when the troops have fought.
#include "core/time/TimeUtils.h"
#include "data/ConfigLoader.h"
#include "features/events/training/DailyChallengeMarchPanel.h"
#include "features/events/training/DailyChallengeMonsterDetailPanel.h"
#include "features/events/training/DailyChallengeMonstersPanel.h"
#include "features/events/training/DailyChallengePopups.h"
#include "features/events/training/DailyChallengeRankingPanel.h"
#include "features/events/training/DailyChallengeResults.h"
#include "net/ProtoDef.h"
#include "player/UserResource.h"
#include "standin/Commands.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"
#include "ui/UIManager.h"

namespace {

constexpr int kType = 4;  // one that the server opens for the test

const ConfDailyTrain::Item* Row() {
  return DailyChallengeManage::GetDailyTrainDataByType(kType);
}
// Keeps the function and calls it only when the arguments are wanted. The rows of the config are
// therefore not looked up while the static array below is being built.
template<class Params, class Make>
PanelSample About(Make make) {
  return {Params::panel, [make] { return Args{Params(make())}; }};
}
const PanelSample samples[] = {
    About<TrainingChest>([] { return TrainingChest{Row()}; }),
    About<TrainingDetails>([] { return TrainingDetails{Row()}; }),
    About<TrainingStages>([] { return TrainingStages{Row()}; }),
    About<TrainingStage>([] { return TrainingStage{DailyChallengeManage::StageOf(kType, 1)}; }),
    About<TrainingMarch>([] {
      return TrainingMarch{ConfigLoader::Row<ConfTroop>(DailyChallengeManage::StageOf(kType, 1)->Troop), {}};
    }),
    PanelSample(TrainingRanking{}),
    PanelSample(TrainingResult{})};

// Starts every test with training kType open on the server, known to the client, and its stages on
// the screen. The tests rely on that: they tap in the open panel and read AllInfo without asking
// for it first.
class TrainingTest : public CityOnScreenTest {
 protected:
  TrainingTest() {
    server.WithPlayer([](Player& player) {
      Command::Run(player, "building 2 12");
      Command::Run(player, Concat("train ", kType));
    });
    // The training has to be open on the server before this request, and known here before its
    // stages are shown. The stages themselves arrive after the panel has been opened, hence the
    // second wait.
    manager.Daily_GetInfo();
    EXPECT_TRUE(Shows([&] { return manager.Find(kType) && manager.Find(kType)->IsOpen(); }));
    UIManager::Open(TrainingStages{Row()});
    EXPECT_TRUE(Shows([&] { return !manager.Find(kType)->AllInfo.empty(); }));
  }
  // AllInfo is keyed by the Id of the stage's row, not by its number. The lookup adds an empty
  // message for a stage that wasn't told, whose ispass() reads 0. The training itself must exist,
  // so check Find first where it may be gone.
  const pb::DailyTrainStageInfo& Info(int stage) {
    return manager.Find(kType)->AllInfo[DailyChallengeManage::StageOf(kType, stage)->Id];
  }
  DailyChallengeManage& manager = DailyChallengeManage::instance();
};

TEST_F(TrainingTest, AStageIsFoughtAndItsChestOpenedOnce) {
  Taps({"Items", "BtnAttack", "BtnMarch"});
  // The progress rises to 1 while the troops are still on their way; the panel with the result
  // follows later.
  EXPECT_TRUE(Shows([&] { return manager.Find(kType)->info.process() == 1; }));
  EXPECT_FALSE(UIManager::instance().Opening(TrainingResult::panel)) << "they still march";
  ASSERT_TRUE(Shows([&] { return UIManager::instance().Opening(TrainingResult::panel); }));
  EXPECT_EQ(Info(1).rewardstatus(), DailyTraining::Claimable);
  const auto* stage = DailyChallengeManage::StageOf(kType, 1);
  // Two requests in a row, with no wait for the first answer: the chest must still end up as
  // claimed.
  manager.Daily_GetBoxReward(*stage);
  manager.Daily_GetBoxReward(*stage);
  ASSERT_TRUE(Shows([&] { return Info(1).rewardstatus() == DailyTraining::Claimed; }));
}

TEST_F(TrainingTest, TheResultCountsWhenThePanelIsClosedMeanwhile) {
  Taps({"Items", "BtnAttack"});
  Play("tap BtnMarch");
  // Closed after the march was sent. The progress has to arrive without the panel, since the
  // manager keeps it.
  UIManager::instance().CloseUI(TrainingStages::panel);
  EXPECT_TRUE(Shows([&] { return manager.Find(kType)->info.process() == 1; }));
  // There is no event to wait for when a panel must not appear, so a fixed time goes by that would
  // have let the result show.
  Play("wait 9");
  EXPECT_FALSE(UIManager::instance().Opening(TrainingResult::panel));
}

TEST_F(TrainingTest, TheStagesStayAfterALostConnection) {
  server.WithPlayer([](Player& player) { Command::Run(player, Concat("train ", kType, " 2")); });
  ASSERT_TRUE(Shows([&] { return Info(2).ispass() == 1; }));
  server.DropConnections();
  // The old data must be seen to vanish first; otherwise the next check would be met by what was
  // there before the connection was lost.
  ASSERT_TRUE(Shows([&] { return manager.AllTrainInfo.empty(); }));
  // Find is asked first because the training is missing until the client has connected again and
  // been told.
  EXPECT_TRUE(Shows([&] { return manager.Find(kType) && Info(2).ispass() == 1; }));
}

TEST_F(TrainingTest, StagesComeInTheirOrder) {
  auto* panel = UIManager::instance().Get<DailyChallengeMonstersPanel>(TrainingStages::panel);
  // Stage 1 isn't passed yet, so an attack on stage 2 must not lead to the march panel.
  panel->Select(DailyChallengeManage::StageOf(kType, 2)->Id);
  panel->AttackMonster();
  EXPECT_FALSE(UIManager::instance().Opening(TrainingMarch::panel));
  panel->Select(DailyChallengeManage::StageOf(kType, 1)->Id);
  panel->AttackMonster();
  EXPECT_TRUE(Shows([] { return UIManager::instance().Opening(TrainingMarch::panel); }));
}

TEST_F(TrainingTest, WhatTheServerTellsOfAStageIsKeptForItsTraining) {
  pb::DailyTrainStageInfo told;
  // A stage of training 2 while the panel shows training 4: the message names only the stage, so
  // the manager has to find the training from its id.
  told.set_id(DailyChallengeManage::StageOf(2, 3)->Id);
  told.set_ispass(1);
  PanelSample::Tell<DailyChallengeManage>(ProtoDef::PUSH_DAILYTRINSTAGEINFO, told);
  EXPECT_EQ(manager.Find(2)->AllInfo.at(told.id()).ispass(), 1);
  // No stage has this id. The message must leave no entry behind in any training, and contains()
  // looks without adding one itself.
  told.set_id(99999);
  PanelSample::Tell<DailyChallengeManage>(ProtoDef::PUSH_DAILYTRINSTAGEINFO, told);
  for (auto& [type, training] : manager.AllTrainInfo) EXPECT_FALSE(training.AllInfo.contains(told.id()));
}

}  // namespace
