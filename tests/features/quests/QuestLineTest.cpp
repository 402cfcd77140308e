// The quests as they are played from the main screen.
#include "data/RewardIds.h"
#include "features/quests/QuestTargets.h"
#include "features/quests/UserMission.h"

#include "city/ring/BuildingFunctionPanel.h"
#include "hud/QuestMain.h"
#include "startup/SceneLoader.h"
#include "tests/features/quests/FirstQuests.h"

namespace {

// Adds the main screen to the first quests, so that quests can be followed from the strip or,
// through GoTo, straight by their kind.
class QuestLineTest : public FirstQuestsTest {
 protected:
  QuestLineTest() {
    SceneLoader::instance().CurSceneName = SceneLoader::CitySceneName;
    UIManager::instance().OpenUI(UIConst::mainPanel);
    // The quest was ready before the panel opened; what is new is the strip, which has to exist
    // before a test taps it.
    EXPECT_TRUE(Shows([&] { return Strip() && missions.MainMission->IsReady(); }));
  }
  static QuestMain* Strip() { return SceneObject::FindOfType<QuestMain>(); }
  static BuildingFunctionPanel* Ring() {
    return UIManager::instance().Get<BuildingFunctionPanel>(UIConst::buildingFunctionPanel);
  }
  // Calls the target of a kind directly with a made-up main quest, so no such quest has to be
  // active. A kind without a target is passed over in silence, which the sweep over all numbers
  // below relies on.
  static void GoTo(int kind, int parm1 = 0, int parm2 = 0, int parm3 = 0) {
    if (auto* target = QuestTargets::Find(kind)) {
      (*target)({std::make_shared<QuestInfo>(QuestInfo::Main, 1350001), kind, parm1, parm2, parm3});
    }
  }
};

TEST_F(QuestLineTest, TheStripLeadsThroughTheChapterAndClaimsTheMainLine) {
  const int first = missions.MainMission->id;
  Taps({"QuestMain"});  // the chapter's rewards come first
  for (const UserMission::Quest& quest : missions.CurrentChapterQuests()) {
    if (!quest->IsReady()) continue;
    Taps({Concat("ChapterMissionPanel/", quest->id, "_get")});
    // The next button is tapped only after this claim has been confirmed.
    ASSERT_TRUE(Shows([&] { return quest->resutl == QuestInfo::Claimed; }));
  }
  Taps({"ChapterMissionPanel/CloseButton"});
  // With the chapter's rewards gone, the same strip now claims the main quest.
  Play("tap QuestMain");
  ASSERT_TRUE(Shows([&] { return missions.MainMission->id != first; }));
  // Another touch shortly after the claim must not be taken as a wish to go to the next quest.
  Play("wait 0.4\npoke QuestMain\nwait 1");
  EXPECT_FALSE(UIManager::instance().GetUI(UIConst::chapterMissionPanel)) << "he claims, and goes nowhere";

  // Kept as a shared record, so its state can still be watched after the strip has changed.
  const UserMission::Quest next = Strip()->Shown();  // a better castle
  ASSERT_EQ(next->type, QuestInfo::Chapter);
  Taps({"QuestMain", Concat("ChapterMissionPanel/", next->id, "_go")});
  ASSERT_TRUE(Ring());
  EXPECT_EQ(Ring()->Data(), castle);
  // One castle upgrade finishes both the chapter's quest and the main one.
  city.BuildingUpgradeRequest(castle->id, true);
  EXPECT_TRUE(Shows([&] { return next->IsReady() && missions.MainMission->IsReady(); }));
}

// Each row gives a kind with its three parameters and the type of building whose ring must open.
// Kind 5 with wood, for example, leads to the sawmill, and kind 7 with food to the farmland.
TEST_F(QuestLineTest, EachKindLeadsToItsBuilding) {
  struct {
    int kind, parm1, parm2, parm3, type;
  } cases[] = {{2, BuildingType::WAREHOUSE, 5, 0, BuildingType::WAREHOUSE},
               {3, 1020101, 50, 0, BuildingType::MOB_CAMP},
               {5, RewardIds::WOOD, 9, 0, BuildingType::SAWMILL},
               {7, RewardIds::FOOD, 1, 0, BuildingType::FARMLAND},
               {44, 0, 1, 0, BuildingType::CASTLE},  // as the main line asks for next
               {47, 1, 50, 0, BuildingType::MOB_CAMP},
               {68, 0, 50, 0, BuildingType::MOB_CAMP},
               {69, BuildingType::SAWMILL, 2, 5, BuildingType::SAWMILL}};
  for (const auto& one : cases) {
    GoTo(one.kind, one.parm1, one.parm2, one.parm3);
    ASSERT_TRUE(Ring()) << one.kind;
    EXPECT_TRUE(Ring()->Data()->IsType(one.type)) << one.kind;
    // Training also passes on its number: the second parameter, 50, is already entered in the
    // ring.
    if (one.kind == 3) {
      EXPECT_EQ(Ring()->TrainArmyNum, 50);
    }
  }
  // The same kind takes two ways: the hospital has a ruin in the city, so no list opens, while
  // more farmland is chosen from the building list.
  GoTo(1, BuildingType::HOSPITAL, 1);
  EXPECT_FALSE(UIManager::instance().GetUI(UIConst::buildingListPanel)) << "its ruin is built up instead";
  GoTo(1, BuildingType::FARMLAND, 3);
  EXPECT_TRUE(Shows([] { return UIManager::instance().GetUI(UIConst::buildingListPanel) != nullptr; }));
  // Cleared so that exactly the two toasts of the next calls are counted.
  toasts.clear();
  GoTo(16);
  GoTo(19);
  EXPECT_TRUE(Shows([&] { return toasts.size() == 2; })) << "an alliance and a market are missing";
  // Passes every number through with plain parameters, whether it has a target or not. Nothing is
  // expected but that the calls and the frames after them run to the end.
  for (int kind = 1; kind <= 92; ++kind) GoTo(kind, kind % 40, 1, 1);
  for (int frame = 0; frame < 5; ++frame) FrameLoop::Step(0.05f);
}

}  // namespace
