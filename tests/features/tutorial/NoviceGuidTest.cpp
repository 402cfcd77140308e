// The tutorial as a new player follows it, and goes on with it after a break.
#include "features/tutorial/NoviceGuid.h"

#include "core/MsgDef.h"
#include "features/tutorial/GuidePanel.h"
#include "features/tutorial/GuideTriggers.h"
#include "features/tutorial/GuildeFightPanel.h"
#include "proto/LoginMsg.pb.h"
#include "standin/Commands.h"
#include "startup/SceneLoader.h"
#include "tests/city/CityOnScreen.h"
#include "tests/ui/PanelSamples.h"

namespace {

// The arguments come from a lambda, so the child is looked up when the sample is used and not
// while this static object is built, when there is no UI yet.
const PanelSample hint{UIConst::guidePanel, [] {
                         return Args{Hint{UIManager::instance()._2DParent()->Child(0), true}};
                       }};
const PanelSample fight{GuidedFight{true, 1013801}};

class NoviceGuidTest : public CityOnScreenTest {
 protected:
  NoviceGuidTest() {
    SceneLoader::instance().CurSceneName = SceneLoader::CitySceneName;
    NoviceGuid::instance();
    FrameLoop::Step(0);  // it hears only what comes after its start
  }
  // The server remembers so much.
  void LogIn(int motherGroup, int mask) {
    // Both numbers go into the server's player first, and the login is a copy of that state, so
    // client and server start from the same progress. The mask gains a bit with each finished
    // group: 7 starts the guide at step 6, 15 at step 10, 127 at step 24.
    const pb::LoginResponseMsg login = server.WithPlayer([=](Player& player) {
      player.state.set_guidestep(motherGroup);
      player.state.set_guidestepmask(mask);
      return player.state;
    });
    MsgDef::MSG_LOGIN_SUCCESS_DATA.Send(login);
    // The guide runs only when there are as many views as buildings, because its steps point at
    // things in the town.
    EXPECT_TRUE(Shows([&] { return Views().size() == city.MyAllBuildings().size(); }));
    guide.Run();
  }
  // 0 means that no step is running, which spares the tests a null check.
  static int Step() { return NoviceGuid::Current() ? NoviceGuid::Current()->Id : 0; }
  static void Tap(const char* what) { Play(Concat("wait 0.7\ntap ", what, "\nwait 0.7")); }
  // What the server has been told.
  std::pair<int, int> Kept() {
    return server.WithPlayer(
        [](Player& player) { return std::pair(player.state.guidestep(), player.state.guidestepmask()); });
  }
  NoviceGuid& guide = NoviceGuid::instance();
};

TEST_F(NoviceGuidTest, ANewPlayerIsLedToHisCastleAndAnInterruptedGroupBeginsAnew) {
  LogIn(1, 0);
  ASSERT_TRUE(Shows([] { return Step() == 1; })) << "the settlers have come";
  // It is false while a step runs; the end of this test sees it turn true when no step is left.
  EXPECT_FALSE(NoviceGuid::IsCanShowGuidPanel());
  const auto* ruin = city.GetMaxBuildByType(BuildingType::RESEARCH_INSTITUTE)->UICompent->tipUI();
  EXPECT_FALSE(ruin->object->IsActive()) << "the town is quiet at first";
  for (int words = 0; words < 2; ++words) Tap("NoviceGuidPanel");
  ASSERT_TRUE(Shows([] { return Step() == 3; })) << "the town has risen";
  EXPECT_TRUE(ruin->object->IsActive());
  // The finished first group has set bit 1. The server hears of it with some delay, hence the
  // wait.
  EXPECT_TRUE(Shows([&] { return Kept() == std::pair(1, 1); }));

  LogIn(1, 1 + 2 + 4);
  ASSERT_EQ(Step(), 6);
  Tap("NoviceGuidPanel");
  Tap("guidPos");
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::buildingFunctionPanel)) << "the tap reaches the castle";
  UIManager::instance().CloseUI(UIConst::buildingFunctionPanel);
  // Nobody taps here. The guide opens the closed panel again by itself, since its next steps go on
  // from there.
  EXPECT_TRUE(Shows([] { return UIManager::instance().Opening(UIConst::buildingFunctionPanel); }));
  // Between steps the pointer may be missing or hidden, so a round either taps it or lets time
  // pass. Twenty rounds bound the loop if the guide gets stuck, and the assertion after it then
  // reports the step.
  for (int taps = 0; taps < 20 && Step() < 10; ++taps) {
    const auto* pointer = SceneObject::FindOfType<GuidePointer>();
    pointer && pointer->object->IsActive() ? Tap("guidPos") : Play("wait 0.3");
  }
  ASSERT_EQ(Step(), 10);
  ASSERT_TRUE(Shows([&] { return Kept() == std::pair(1, 15); }));

  Tap("NoviceGuidPanel");
  ASSERT_GT(Step(), 10) << "to the harvest, or past it while nothing has grown";
  UIManager::instance().OpenUI(UIConst::bagPanel);
  // Step 10 has been passed but its group isn't finished, so the mask is still 15 and the new
  // login goes back to the start of that group.
  LogIn(1, 15);
  EXPECT_EQ(Step(), 10) << "the harvest is explained again";
  EXPECT_FALSE(UIManager::instance().Opening(UIConst::bagPanel)) << "nothing lies over what he points at";
  LogIn(0, 0);
  EXPECT_EQ(Step(), 0);
  EXPECT_TRUE(NoviceGuid::IsCanShowGuidPanel());
}

TEST_F(NoviceGuidTest, NobodyIsStuckInAStepWhoseTargetIsMissing) {
  LogIn(1, 127);
  ASSERT_EQ(Step(), 24);
  Tap("NoviceGuidPanel");
  ASSERT_EQ(Step(), 25);  // on the main screen, which this city lacks
  // No tap leads on from step 25: it is passed by itself after a while when its target can't be
  // found.
  EXPECT_TRUE(Shows([] { return Step() == 26; }));

  LogIn(1, 255);
  ASSERT_EQ(Step(), 33) << "who begins again at home needs no way home";
  Tap("NoviceGuidPanel");
  EXPECT_TRUE(Shows([] { return Step() == 35; })) << "the page of the chapter has gone";
  EXPECT_TRUE(Shows([] { return UIManager::instance().Opening(UIConst::chapterMissionPanel); }));
}

TEST_F(NoviceGuidTest, ALostConnectionOnTheMapGoesOnThere) {
  // The scene must be set before the login, because the guide looks at it when it starts. The same
  // mask of 127 gave step 24 in the city.
  SceneLoader::instance().CurSceneName = SceneLoader::WorldMapSceneName;
  LogIn(1, 127);
  EXPECT_GT(Step(), 25) << "he has left the city already";
  EXPECT_TRUE(UIManager::instance().Opening(UIConst::noviceGuidPanel));
  // SceneLoader is a singleton and would carry the map's name into later tests.
  SceneLoader::instance().CurSceneName = SceneLoader::CitySceneName;
}

TEST_F(NoviceGuidTest, AGuideOfAFeatureIsRememberedAsSeen) {
  // This guide has a single step, so one tap both ends it and marks it as seen.
  guide.Play(66601);
  ASSERT_EQ(Step(), 666011);
  Tap("NoviceGuidPanel");
  EXPECT_FALSE(NoviceGuid::IsRunning());
  EXPECT_TRUE(guide.HasSeen(66601));
  guide.Play(424242);
  EXPECT_FALSE(NoviceGuid::IsRunning()) << "there is no such guide";
}

TEST_F(NoviceGuidTest, AGuidedFightEndsAsItWasTold) {
  UIManager::Open(GuidedFight{.isSuccess = false, .id = 1013801});
  Play("until GuildeFightPanel\nwait 4");
  const SceneObject& panel = *UIManager::instance().GetUI(UIConst::GuildeFightPanel)->object;
  const auto bars = panel.AllInChildren<ProgressBar>();
  ASSERT_EQ(bars.size(), 2u);
  // With isSuccess false the first bar runs empty, while the second loses a part and keeps the
  // rest.
  EXPECT_EQ(bars[0]->Value(), 0);
  EXPECT_GT(bars[1]->Value(), 0);
  EXPECT_LT(bars[1]->Value(), 1);
}

TEST_F(NoviceGuidTest, EffectsRestWhileTheGuideSpeaks) {
  SceneObject* effect = SceneObject::Create("effect", UIManager::instance()._2DParent());
  effect->Add<NoviceGuidDialogEffectPause>();
  effect->GetOrAdd<Particles>()->Play();
  // One frame lets the new component start before the guide begins to speak.
  FrameLoop::Step(0);
  LogIn(1, 0);
  ASSERT_TRUE(Shows([&] { return !effect->Get<Particles>()->IsPlaying(); }));
  // The end of the speech is announced directly, without tapping through the dialog. The effect
  // must play again at once, as no frame passes before the check.
  guide.DialogEnd(&guide);
  EXPECT_TRUE(effect->Get<Particles>()->IsPlaying());
}

}  // namespace
