#include "engine/scene/Scenes.h"

#include <gtest/gtest.h>

#include "engine/scene/Component.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"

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
  EXPECT_EQ(Scenes::Current(), "City");
  Layout::ForgetAll();
}

}  // namespace
