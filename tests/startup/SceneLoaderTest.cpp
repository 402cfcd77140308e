/*
 * Serves two empty scenes as a bundle and has the loader switch between them while frames are
 * stepped by hand. The fixture notes the messages before and after each switch, together with the
 * name of the scene that is current at that moment. LoadAsync only sets a switch going, so a test
 * has to let Wait step the frames before it looks at the result.
 */
#include "startup/SceneLoader.h"

#include <gmock/gmock.h>

#include "core/MsgDef.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Scenes.h"
#include "tests/data/BundleFixture.h"
#include "ui/UIManager.h"

using testing::ElementsAre;

namespace {

struct SceneLoaderTest : BundleFixture {
  SceneLoaderTest() {
    Serve("scenes", {{"FieldScene", Kind::Layout, "<Object/>"}, {"HillScene", Kind::Layout, "<Object/>"}});
    EXPECT_EQ(Update(), "msg_bundle_initsuccess");
    Dispatcher::Add(MsgDef::MSG_PRELOAD_SCENE, this, &SceneLoaderTest::Hear);
    Dispatcher::Add(MsgDef::MSG_POSTLOAD_SCENE, this, &SceneLoaderTest::Hear);
    FrameLoop::Step(0.01f);
  }
  void Hear(const Message& message) {
    heard.push_back(
        Concat(message.type, ' ', MsgDef::MSG_PRELOAD_SCENE.In(message), " in ", scenes.CurSceneName));
  }
  // Seconds until the clouds are gone.
  float Wait() {
    float passed = 0;
    // The test for 0 forces a first frame, as the panel needn't be open yet right after LoadAsync.
    // Beyond 20 seconds the loop gives up, so a panel that stays fails the test and doesn't hang
    // it.
    for (; passed == 0 || UIManager::instance().GetUI(UIConst::loadingScenePanel); passed += 0.05f) {
      if (passed > 20) break;
      FrameLoop::Step(0.05f);
    }
    return passed;
  }

  SceneLoader& scenes = SceneLoader::instance();
  std::vector<std::string> heard;
};

}  // namespace

TEST_F(SceneLoaderTest, ScenesFollowOneAnotherBehindTheClouds) {
  int quests = 0, steps = 0;
  scenes.sceneParam.questGoTo = [&] { ++quests; };
  scenes.sceneParam.noviceGuidGoTo = [&] { ++steps; };
  std::vector<std::string> order;
  // Both scenes are asked for before the first frame, so the second has to wait its turn, and the
  // exception from the first callback must not stop it.
  scenes.LoadAsync("Field", [&] {
    order.push_back("first in " + scenes.CurSceneName);
    throw std::runtime_error("a caller's mistake");
  });
  scenes.LoadAsync("Hill", [&] { order.push_back("second in " + scenes.CurSceneName); });
  EXPECT_THAT(heard, ElementsAre());  // the clouds close first
  EXPECT_LT(Wait(), 5);
  EXPECT_THAT(heard, ElementsAre("MSG_PRELOAD_SCENE Field in Login", "MSG_POSTLOAD_SCENE Field in Field",
                                 "MSG_PRELOAD_SCENE Hill in Field", "MSG_POSTLOAD_SCENE Hill in Hill"));
  // A callback runs before the name changes, so it still sees the scene that is being left.
  EXPECT_THAT(order, ElementsAre("first in Login", "second in Field"));
  // questGoTo serves for one switch only, noviceGuidGoTo for both.
  EXPECT_EQ(quests, 1);
  EXPECT_EQ(steps, 2);
}

TEST_F(SceneLoaderTest, AMissingSceneLeavesTheOldOne) {
  scenes.LoadAsync("Field");
  Wait();
  bool isCalled = false;
  scenes.LoadAsync("Nowhere", [&] { isCalled = true; });
  EXPECT_LT(Wait(), 3);
  EXPECT_FALSE(isCalled);
  EXPECT_EQ(scenes.CurSceneName, "Field");
  EXPECT_EQ(Scenes::Current(), "Field");
}
