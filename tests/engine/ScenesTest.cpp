/*
 * Checks how scenes replace one another over the frames and that spare-time work pauses meanwhile.
 * Layout::SetSource hands out the scene texts from memory.
 */
#include "engine/scene/Scenes.h"

#include <gtest/gtest.h>

#include "engine/scene/Component.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/scene/SpareTime.h"

namespace {

TEST(Scenes, ReplaceWhatDoesNotLast) {
  Layout::SetSource([](std::string_view name) -> std::optional<std::string> {
    if (name == "CityScene") return "<Object><Object name='floor'/></Object>";
    return std::nullopt;
  });
  Ref<SceneObject> old = SceneObject::Create("old");
  SceneObject* lasting = SceneObject::Create("lasting");
  lasting->isLasting = true;

  auto loading = Scenes::LoadAsync("City");
  EXPECT_EQ(SceneObject::Find("floor"), nullptr);
  // The first frame destroys the old object and builds the new scene, the second marks the loading
  // as done. "City" is asked for as "CityScene".
  FrameLoop::Step(0.1f);
  EXPECT_NE(SceneObject::Find("floor"), nullptr);
  EXPECT_TRUE(old == nullptr);
  EXPECT_FALSE(loading->isDone);
  FrameLoop::Step(0.1f);
  EXPECT_TRUE(loading->isDone);
  EXPECT_NE(SceneObject::Find("lasting"), nullptr);

  auto failing = Scenes::LoadAsync("Nowhere");
  FrameLoop::Step(0.1f);
  EXPECT_TRUE(failing->hasFailed);
  // After a failed load the earlier scene is still the current one.
  EXPECT_EQ(Scenes::Current(), "City");
  Layout::ForgetAll();
}

TEST(Scenes, SpareTimeWaitsUntilANewSceneStands) {
  Layout::SetSource([](std::string_view) { return "<Object/>"; });
  static int steps = 0;
  // True asks for another turn: it stops at 3 and next at 6. The counter is static because nothing
  // here takes the task out again.
  SpareTime::Add([] { return ++steps % 3 != 0; });
  constexpr float kPlenty = 60;  // pictures that the game draws ahead come first
  SpareTime::Use(kPlenty);
  EXPECT_EQ(steps, 3) << "until there is nothing to do for now";
  Scenes::LoadAsync("City");
  for (int i = 0; i < 3; ++i) {
    FrameLoop::Step(0.5f);
    SpareTime::Use(kPlenty);
  }
  EXPECT_EQ(steps, 3);
  FrameLoop::Step(1);
  SpareTime::Use(kPlenty);
  EXPECT_EQ(steps, 6);
  Layout::ForgetAll();
}

}  // namespace
