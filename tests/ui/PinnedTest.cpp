/*
 * Checks that UI pinned to things in the scene follows them and disappears with them. The fixture
 * makes a scene camera and a target; the UI has a 3D camera of its own, so places are compared in
 * screen pixels, the one measure that both share. Panels are opened through UIManager, tips are
 * taken from an ObjectPool.
 */
#include "core/ObjectPool.h"
#include "tests/ui/UiFixture.h"
#include "ui/pinned/BaseItem_3D.h"
#include "ui/pinned/BasePanel_3D.h"

namespace {

class SampleTip : public BaseItem_3D {
  COMPONENT(SampleTip, BaseItem_3D)
};
REGISTER_COMPONENT(SampleTip)

class PinnedTest : public UiFixture {
 protected:
  PinnedTest() {
    scene = SceneObject::Create("SceneCamera");
    scene->Add<Camera>()->layers = LayerMask(LayerDefault);
    target = SceneObject::Create("Building");
  }
  ~PinnedTest() override {
    scene->DestroyNow();
    target->DestroyNow();
  }
  Vector2 OnScreen(const SceneObject* object) {
    // This looks through the camera of the UI. The expected values come from the camera of the
    // scene, so the two agree only if the pin has converted the place.
    return UIManager::instance().Camera_3D().WorldToScreen(object->Position());
  }
  SceneObject *scene, *target;
};

TEST_F(PinnedTest, APanelStaysOverItsTargetAndGoesWithIt) {
  UIDataInfo info("BasePanel_3D", false, UIType::_3D);
  Layout::SetSource([](std::string_view name) -> std::optional<std::string> {
    return Concat('<', name, " width='50' height='50'/>");
  });
  UIManager::instance().OpenUI(info, {target});
  Ref<BasePanel_3D> panel = UIManager::instance().Get<BasePanel_3D>(info);
  for (Vector3 place : {Vector3(1, 2, 30), Vector3(-2, 1, 0)}) {
    target->SetPosition(place);
    Steps(1);
    Vector2 wanted = scene->Get<Camera>()->WorldToScreen(place), shown = OnScreen(panel->object);
    EXPECT_NEAR(shown.x, wanted.x, 0.5f);
    EXPECT_NEAR(shown.y, wanted.y, 0.5f);
  }
  Pin::ShowZoom(0.5f);
  Steps(1);
  EXPECT_NEAR(UIManager::instance().Camera_3D().orthographicSize, 1.1f * UiRoot::kDesignHeight / 2, 0.5f);
  // The zoom resizes the 3D camera, so the panel needs a new place although its target still
  // stands where the loop left it, at (-2, 1, 0).
  EXPECT_NEAR(OnScreen(panel->object).x, scene->Get<Camera>()->WorldToScreen({-2, 1, 0}).x, 0.5f);
  target->SetActive(false);
  Steps(1);
  EXPECT_FALSE(panel);
  UIManager::instance().OpenUI(info, {Vector3(3, 0, 0)});  // a point of the map
  panel = UIManager::instance().Get<BasePanel_3D>(info);
  EXPECT_NEAR(OnScreen(panel->object).x, scene->Get<Camera>()->WorldToScreen({3, 0, 0}).x, 0.5f);
  panel->CloseSelf();
  Steps(1);
  // Opened on a point, the panel must not leave an object called "Target" behind when it closes.
  EXPECT_FALSE(SceneObject::Find("Target"));
}

TEST_F(PinnedTest, TipsComeFromOnePoolAndGoBackToIt) {
  Layout::SetSource([](std::string_view name) -> std::optional<std::string> {
    if (name != "SampleTip") return std::nullopt;
    return "<SampleTip width='50' height='50'/>";
  });
  Ref<SampleTip> tips[2];
  for (Ref<SampleTip>& tip : tips) {
    BaseItemByPool::GetItem<SampleTip>("SampleTip", [&](SampleTip* made) {
      tip = made;
      made->Init(target, nullptr);
    });
  }
  Steps(1);
  ASSERT_TRUE(tips[0] && tips[1]);
  ObjectPool* pool = ObjectPoolManager::Get("SampleTip");
  EXPECT_EQ(pool->Count(), 2);
  // Both tips are pinned to the same target, so hiding it sends both back: the pool goes from 2 in
  // use to 0 in use and 2 waiting.
  target->SetActive(false);
  Steps(1);
  EXPECT_EQ(pool->Count(), 0);
  EXPECT_EQ(pool->CountInactive(), 2);
  BaseItemByPool::GetItem<SampleTip>("NoTip", [&](SampleTip*) { ADD_FAILURE(); });
  BaseItemByPool::DestoryAll("SampleTip");
  Steps(1);
  EXPECT_FALSE(tips[0] || tips[1]);
  EXPECT_FALSE(ObjectPoolManager::Get("SampleTip"));
}

}  // namespace
