/*
 * Pins down when an object's hooks run as it is copied, switched, moved and destroyed, and how
 * routines depend on their host. Witness writes its hooks into the global history as object.hook,
 * and TakeHistory joins and empties it, so a check sees just what happened since the last one.
 * Time goes on only through FrameLoop::Step.
 */
#include <gtest/gtest.h>

#include "engine/scene/Component.h"
#include "engine/scene/FrameLoop.h"

namespace {

std::vector<std::string> history;

std::string TakeHistory() {
  std::string joined;
  for (auto& entry : history) joined += (joined.empty() ? "" : " ") + entry;
  history.clear();
  return joined;
}

// The members named in COMPONENT are what a copy carries over and what ClassInfo finds by name;
// the callbacks let a test act from inside a hook.
class Witness : public Component {
  COMPONENT(Witness, Component, friendly, number, note)
 public:
  Witness* friendly = nullptr;
  int number = 0;
  std::string note;
  std::function<void()> onFrame, onDisable;
  void OnMessage(const Message&) { Note("message"); }

 protected:
  void OnCreate() override { Note("create"); }
  void OnEnable() override { Note("enable"); }
  void OnStart() override { Note("start"); }
  void OnFrame() override {
    Note("frame");
    if (onFrame) onFrame();
  }
  void OnDisable() override {
    Note("disable");
    if (onDisable) onDisable();
  }
  // Tells parents apart, to show that a parent is destroyed while it still has its children.
  void OnDestroy() override { Note(object->ChildCount() > 0 ? "destroyParent" : "destroy"); }

 private:
  void Note(const char* hook) { history.push_back(Name() + "." + hook); }
};
REGISTER_COMPONENT(Witness)

class SceneTest : public testing::Test {
 protected:
  void SetUp() override { history.clear(); }
};

TEST_F(SceneTest, CopyRunsAllCreateHooksBeforeAnyEnableAndStartBeforeTheFirstFrame) {
  // A template and what hangs below it run no hooks.
  SceneObject* stored = SceneObject::CreateTemplate("a");
  auto* outer = stored->Add<Witness>();
  SceneObject* child = SceneObject::Create("b", stored);
  outer->friendly = child->Add<Witness>();
  outer->number = 7;
  EXPECT_EQ(TakeHistory(), "");

  SceneObject* copy = stored->Copy(nullptr);
  EXPECT_EQ(TakeHistory(), "a.create b.create a.enable b.enable");
  EXPECT_EQ(copy->Get<Witness>()->number, 7);
  // A pointer to a component inside the copied tree leads to its counterpart in the copy.
  EXPECT_EQ(copy->Get<Witness>()->friendly, copy->Child("b")->Get<Witness>());

  FrameLoop::Step(0.1f);
  EXPECT_EQ(TakeHistory(), "a.start b.start a.frame b.frame");
  copy->SetActive(false);
  EXPECT_EQ(TakeHistory(), "a.disable b.disable");
  // An inactive object gets no frame, and destroying it brings no second disable.
  FrameLoop::Step(0.1f);
  copy->DestroyNow();
  EXPECT_EQ(TakeHistory(), "a.destroyParent b.destroy");
}

TEST_F(SceneTest, InactiveObjectsWaitForTheirFirstActivation) {
  SceneObject* object = SceneObject::Create("a");
  object->SetActive(false);
  auto* witness = object->Add<Witness>();
  FrameLoop::Step(0.1f);
  EXPECT_EQ(TakeHistory(), "");
  object->SetActive(true);
  EXPECT_EQ(TakeHistory(), "a.create a.enable");
  // Switched off before its first frame, it gets neither start nor frame.
  witness->SetEnabled(false);
  FrameLoop::Step(0.1f);
  EXPECT_EQ(TakeHistory(), "a.disable");
  object->DestroyNow();
}

TEST_F(SceneTest, AnObjectMayBeDestroyedInsideItsOwnHook) {
  SceneObject* object = SceneObject::Create("a");
  auto* witness = object->Add<Witness>();
  Ref<Witness> ref = witness;
  bool remainingStepsRan = false;
  witness->onFrame = [&] {
    object->DestroyNow();
    // The Ref turns null at the destroy, though the raw pointer stays usable until the handler
    // returns.
    EXPECT_TRUE(ref == nullptr);
    witness->number = 5;  // the memory outlives the handler
    remainingStepsRan = witness->number == 5;
    // What it still asks for never comes to pass.
    witness->Listen("type", &Witness::OnMessage);
    // The message comes after NextFrame because a routine's first segment runs at once. The
    // witness is a parameter, which lives in the coroutine, while a lambda's captures go with the
    // lambda.
    witness->StartRoutine([](Witness* self) -> Routine {
      co_await NextFrame();
      self->OnMessage({});
    }(witness));
  };
  FrameLoop::Step(0.1f);
  EXPECT_TRUE(remainingStepsRan);
  TakeHistory();
  Dispatcher::Send("type");
  FrameLoop::Step(0.1f);
  EXPECT_EQ(TakeHistory(), "");
  EXPECT_EQ(SceneObject::Find("a"), nullptr);
}

TEST_F(SceneTest, WhatADisableHookMovesAwayOutlivesTheParent) {
  SceneObject* pool = SceneObject::Create("pool");
  SceneObject* list = SceneObject::Create("list");
  auto* witness = list->Add<Witness>();
  SceneObject* row = SceneObject::Create("row", list);
  row->Add<Witness>();
  TakeHistory();
  // Runs while the list is being destroyed. The row gets away to the inactive pool, which disables
  // it; switching the list off and on adds no hook, since it's already on its way out.
  witness->onDisable = [&] {
    row->SetParent(pool);
    list->SetActive(false);
    list->SetActive(true);  // too late
  };
  pool->SetActive(false);
  list->DestroyNow();
  EXPECT_EQ(TakeHistory(), "list.disable row.disable list.destroy");
  pool->DestroyNow();
  EXPECT_EQ(TakeHistory(), "row.destroy");
  FrameLoop::Step(0.1f);
  EXPECT_EQ(TakeHistory(), "");
}

TEST_F(SceneTest, DestroyingAtOnceLeavesTheParentEmpty) {
  SceneObject* list = SceneObject::Create("list");
  SceneObject::Create("row", list)->DestroyNow();
  EXPECT_EQ(list->ChildCount(), 0);
  list->DestroyNow();
}

TEST_F(SceneTest, DeferredDestroyWaitsForTheEndOfTheFrame) {
  SceneObject* object = SceneObject::Create("a");
  Ref<SceneObject> ref = object;
  object->Destroy();
  object->Destroy();
  EXPECT_TRUE(ref != nullptr);
  FrameLoop::Step(0.1f);
  EXPECT_TRUE(ref == nullptr);
  // A new object in the same slot isn't taken for the old one.
  SceneObject* next = SceneObject::Create("b");
  EXPECT_TRUE(ref == nullptr);
  next->DestroyNow();
}

TEST_F(SceneTest, PlacementFollowsTheParents) {
  SceneObject* parent = SceneObject::Create("parent");
  SceneObject* child = SceneObject::Create("child", parent);
  parent->SetLocalPosition({10, 0, 0});
  parent->SetLocalEuler({0, 90, 0});
  parent->SetLocalScale({2, 2, 2});
  child->SetLocalPosition({1, 0, 0});
  // (1, 0, 0) doubled is (2, 0, 0), turned by 90 degrees about y it is (0, 0, -2), and with the
  // parent's place (10, 0, -2).
  EXPECT_NEAR(child->Position().x, 10, 1e-4);
  EXPECT_NEAR(child->Position().z, -2, 1e-4);

  SceneObject* other = SceneObject::Create("other");
  // With true the place in the world stays; other is at the origin, so the local place becomes
  // (10, 0, -2). Without it the local place stays, hence the -2 under the old parent.
  child->SetParent(other, true);
  EXPECT_NEAR(child->Position().z, -2, 1e-4);
  child->SetParent(parent);
  EXPECT_NEAR(child->LocalPosition().z, -2, 1e-4);
  parent->DestroyNow();
  other->DestroyNow();
}

Routine Count(std::vector<int>* steps) {
  steps->push_back(1);
  co_await NextFrame();
  steps->push_back(2);
  co_await Seconds(0.25f);
  steps->push_back(3);
}

Routine Outer(std::vector<int>* steps) {
  co_await Count(steps);
  steps->push_back(4);
  co_await EndOfFrame();
  steps->push_back(5);
  throw std::runtime_error("ends this routine only");
}

TEST_F(SceneTest, RoutinesRunTheirFirstSegmentAtOnceAndEndWithTheirHost) {
  std::vector<int> steps, cut;
  SceneObject* object = SceneObject::Create("host");
  auto* host = object->Add<Witness>();
  RoutineHandle handle = host->StartRoutine(Outer(&steps));
  EXPECT_EQ(steps, (std::vector{1}));
  FrameLoop::Step(0.1f);
  EXPECT_EQ(steps, (std::vector{1, 2}));
  FrameLoop::Step(0.1f);
  FrameLoop::Step(0.1f);
  // The wait of 0.25 seconds has had only 0.2. The fourth step makes it 0.3 and carries on from
  // the inner routine through the outer one to the end of the same frame: 3, 4, 5.
  EXPECT_EQ(steps.size(), 2u);
  FrameLoop::Step(0.1f);
  EXPECT_EQ(steps, (std::vector{1, 2, 3, 4, 5}));
  EXPECT_FALSE(handle.IsRunning());

  host->StartRoutine(Outer(&cut));
  // Switching the host off ends its routines for good; switching it on doesn't resume them.
  object->SetActive(false);
  object->SetActive(true);
  FrameLoop::Step(0.1f);
  EXPECT_EQ(cut, (std::vector{1}));
  object->DestroyNow();
}

TEST_F(SceneTest, ClassesAreReachedByName) {
  SceneObject* object = SceneObject::Create("a");
  Component* component = object->Add(*ClassInfo::Find("Witness"));
  const ClassInfo& type = component->Class();
  EXPECT_TRUE(type.Field("number")->parse(*component, "12"));
  // A text that doesn't parse leaves the 12 in place.
  EXPECT_FALSE(type.Field("number")->parse(*component, "twelve"));
  EXPECT_EQ(type.Field("number")->read(*component).ToInt(), 12);
  EXPECT_TRUE(type.Field("friendly")->assign(*component, component));
  EXPECT_FALSE(type.Field("friendly")->assign(*component, 3));
  EXPECT_EQ(type.Field("missing"), nullptr);
  object->DestroyNow();
}

}  // namespace
