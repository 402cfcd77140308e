// Missions as a player finds and claims them.
#include "features/quests/panels/MissionPanel.h"
#include "player/rewards/GetRewardPanelItem.h"
#include "tests/features/quests/FirstQuests.h"
#include "tests/ui/PanelSamples.h"

namespace {

const PanelSample chapter{ChapterFinished{1}};

class MissionPanelsTest : public FirstQuestsTest {
 protected:
  // GetUI may return a panel that exists but is hidden, so the object must be active as well.
  static bool IsShown(UIDataInfo& panel) {
    BaseUI* shown = UIManager::instance().GetUI(panel);
    return shown && shown->object->IsActive();
  }
};

TEST_F(MissionPanelsTest, WhatIsFinishedIsClaimedOnceAndLeavesTheList) {
  // Both are noted before the claim, because MainMission points to the next quest afterwards.
  const int finished = missions.MainMission->id, count = missions.GetRewardCount(QuestInfo::Main);
  ASSERT_TRUE(missions.MainMission->IsReady());
  UIManager::Open(MissionsToShow{});
  Play("wait 1");  // what has just come up takes no tap
  Taps({Concat("MissionPanel/", finished, "_get")});
  ASSERT_TRUE(Shows([&] { return missions.MainMission->id != finished; }));
  // One less shows that the quest which follows isn't ready to be claimed itself.
  EXPECT_EQ(missions.GetRewardCount(QuestInfo::Main), count - 1);
}

TEST_F(MissionPanelsTest, AChestThatIsStillShutShowsWhatItHolds) {
  UIManager::Open(MissionsToShow{MissionTab::Daily});
  Play("wait 1");
  // Nothing has been earned for the first chest here, so asking for its reward opens the preview.
  DailyMissionPanel::GetReward(0);
  ASSERT_TRUE(Shows([] { return IsShown(UIConst::RewardPreviewPanel); }));
  EXPECT_TRUE(
      UIManager::instance().GetUI(UIConst::RewardPreviewPanel)->object->InChildren<GetRewardPanelItem>());
}

TEST_F(MissionPanelsTest, AFinishedChapterLeadsToTheNext) {
  const int first = missions.ChapterQuestInfo->id();
  const int64_t castle = city.GetMaxBuildByType(BuildingType::CASTLE)->id;
  // The institute and the monster were dealt with by the fixture; the castle at level 2 finishes
  // what is left of the chapter.
  server.WithPlayer([=](Player& player) { return Command::Run(player, Concat("building ", castle, " 2")); });
  ASSERT_TRUE(Shows([&] {
    return std::ranges::all_of(missions.CurrentChapterQuests(), [](auto& quest) { return quest->IsOver(); });
  }));
  UIManager::instance().OpenUI(UIConst::chapterMissionPanel);
  Play("wait 1");
  Taps({"btn_getchapterRewan"});
  ASSERT_TRUE(Shows([] { return IsShown(UIConst::ChapterMissionRewardPanel); }));
  // The chapter has already moved on while its reward is still on show, so the first id had to be
  // noted beforehand.
  EXPECT_NE(missions.ChapterQuestInfo->id(), first);
  // A quest still ready here would be a reward the player was never given.
  for (auto& [id, quest] : missions.ChapterMissions) EXPECT_FALSE(quest->IsReady()) << "nothing is lost";
  // Closing the reward brings the full-screen view of the new chapter, and the chapter's list
  // comes after it without another tap.
  Taps({"ChapterMissionRewardPanel/BtnOk"});
  ASSERT_TRUE(Shows([] { return IsShown(UIConst::chapterMissionFullScreenPanel); }));
  EXPECT_TRUE(Shows([] { return IsShown(UIConst::chapterMissionPanel); })) << "after a moment";
}

}  // namespace
