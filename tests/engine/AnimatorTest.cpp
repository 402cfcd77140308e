/*
 * Drives Animator and Tweener through FrameLoop::Step with chosen frame lengths, so that each
 * expectation follows from the time that has passed. The animator tests share a small set of
 * states, read from XML, whose calls land in a Chest that writes down what it was told. Every test
 * builds its own scene object and destroys it at the end, because the frame loop is shared.
 */
#include "engine/motion/Animator.h"

#include <gtest/gtest.h>

#include "engine/motion/Tweener.h"
#include "engine/scene/FrameLoop.h"

namespace {

class Chest : public Component {
  // Lists the two methods that the states call by name. Entered isn't among them, as a test binds
  // it by pointer.
  COMPONENT(Chest, Component, OpenBoxOK, Note)
 public:
  void OpenBoxOK() { told += "open "; }
  void Note(const std::string& text) { told += text + " "; }
  void Entered(std::string state) { told += "(" + state + ") "; }
  std::string told;
};
REGISTER_COMPONENT(Chest)

constexpr std::string_view kStates = R"(<States start="idle">
  <State name="idle" length="1" loops="true"><Call at="1" method="Note" text="round"/></State>
  <State name="open" length="0.5" next="idle">
    <Key node="lid" at="0.5" position="0,2,0" alpha="0.5"/>
    <Call at="0.2" method="OpenBoxOK"/><Call at="0.5" method="Note" number="7"/>
  </State>
  <State name="still" length="0.3"/>
  <State name="blink" length="1" loops="true"/>
  <Go trigger="go" from="idle" to="open"/>
  <Go bool="Blink" to="blink"/><Go bool="Blink" is="false" to="idle"/>
</States>)";

class AnimatorTest : public testing::Test {
 protected:
  void SetUp() override {
    std::vector<std::string> faults;
    set = AnimationSet::Read(kStates, "chest", faults);
    EXPECT_TRUE(faults.empty());
    animator->SetStates(set);
    // Moved after SetStates, and the tests still expect x = 1 as its place at rest, so that place
    // can't be one taken when the states were set.
    lid->SetLocalPosition({1, 0, 0});
  }
  ~AnimatorTest() override { object->DestroyNow(); }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
  }

  // The order matters: the members below are made from this object in their initializers.
  SceneObject* object = SceneObject::Create("chest");
  SceneObject* lid = SceneObject::Create("lid", object);
  Chest* chest = object->Add<Chest>();
  Animator* animator = object->Add<Animator>();
  std::shared_ptr<const AnimationSet> set;
};

TEST_F(AnimatorTest, MovesNodesCallsMethodsAndGoesOnToTheNextState) {
  animator->Play("open");
  Frames(3);
  // After 0.3 s the call at 0.2 has been made and the one at 0.5 hasn't.
  EXPECT_EQ(chest->told, "open ");
  EXPECT_GT(lid->LocalPosition().y, 0.5f);
  EXPECT_EQ(lid->LocalPosition().x, 1);  // where it stood at rest
  animator->Play("open");                // goes on
  Frames(3);
  // 0.6 s in all is past the end of "open". Had the second Play started it afresh, "open" would
  // stand here twice and the 7 would be missing.
  EXPECT_EQ(chest->told, "open 7 ");
  EXPECT_EQ(animator->CurrentState(), "idle");
  EXPECT_EQ(lid->LocalPosition(), Vector3(1, 0, 0));
  lid->SetLocalPosition({5, 0, 0});  // idle leaves the lid to others
  Frames(2);
  EXPECT_EQ(lid->LocalPosition(), Vector3(5, 0, 0));
}

TEST_F(AnimatorTest, OneLongFrameStillMakesEveryCall) {
  animator->Play("open");
  FrameLoop::Step(2.6f);
  // The frame is shared out: 0.5 s finish "open" with both its calls, and the other 2.1 s go round
  // "idle" twice, with a call at the end of each round.
  EXPECT_EQ(chest->told, "open 7 round round ");
}

TEST_F(AnimatorTest, StatesFollowTriggersConditionsAndTheQueue) {
  // The state changes within the call, without a frame.
  animator->SetTrigger("go");
  EXPECT_EQ(animator->CurrentState(), "open");
  animator->SetTrigger("go");  // only from idle
  animator->SetBool("Blink", true);
  EXPECT_EQ(animator->CurrentState(), "blink");
  // Back in idle, the second "go" must not take effect late: a trigger that finds no way is not
  // kept.
  animator->SetBool("Blink", false);
  EXPECT_EQ(animator->CurrentState(), "idle");
  animator->Play("still");
  // The queued state waits for the end of "still" at 0.3 s: 0.2 s are too early, 0.4 s are enough.
  animator->Queue("open");
  Frames(2);
  EXPECT_EQ(animator->CurrentState(), "still");
  Frames(2);
  EXPECT_EQ(animator->CurrentState(), "open");
}

TEST_F(AnimatorTest, StartsWhereAskedPausesAndFades) {
  animator->PlayFrom("open", 0.9f);
  // 0.9 of the way to y = 2 is about 1.8, before a frame has run.
  EXPECT_GT(lid->LocalPosition().y, 1.5f);  // shown at once
  animator->speed = 0;
  Frames(5);
  EXPECT_NEAR(animator->CurrentFraction(), 0.9f, 1e-4f);
  animator->speed = 1;
  animator->CrossFade("idle", 0.4f);
  Frames(2);
  // Halfway through the fade of 0.4 s about half of the 1.8 is left; after 0.5 s nothing is.
  EXPECT_GT(lid->LocalPosition().y, 0.4f);
  Frames(3);
  EXPECT_EQ(lid->LocalPosition().y, 0);
}

TEST_F(AnimatorTest, UnknownStatesLastASecondAndHiddenObjectsKeepWhatWasAsked) {
  animator->Play("nowhere");
  animator->Queue("open");
  // 0.9 s are still within the second that an unknown state lasts, 1.1 s are beyond it.
  Frames(9);
  EXPECT_EQ(animator->CurrentState(), "nowhere");
  Frames(2);
  EXPECT_EQ(animator->CurrentState(), "open");
  object->SetActive(false);
  animator->Play("still");
  object->SetActive(true);
  EXPECT_EQ(animator->CurrentState(), "still");
  // Without a new Play, hiding and showing goes back to the start state.
  object->SetActive(false);
  object->SetActive(true);
  EXPECT_EQ(animator->CurrentState(), "idle");
}

TEST_F(AnimatorTest, TellsEnteredStatesAndMayBeDestroyedByItsOwnCall) {
  animator->onStateEntered.Add(chest, &Chest::Entered);
  animator->Play("open");
  EXPECT_EQ(chest->told, "(open) ");
  animator->onStateEntered.Set(object, [&](std::string) { animator->DestroyNow(); });
  // "open" ends after 0.5 s, and entering "idle" runs the handler in the middle of this step. The
  // animator mustn't touch itself for the remaining 4.5 s.
  FrameLoop::Step(5);
  EXPECT_EQ(object->Get<Animator>(), nullptr);
}

TEST_F(AnimatorTest, FaultsInStatesAreToldWithTheirPlace) {
  std::vector<std::string> faults;
  auto read = AnimationSet::Read(
      "<States>\n<State name='a' length='x'/>\n<State name='b' next='c'/><Kay/></States>", "file", faults);
  ASSERT_EQ(faults.size(), 3u);
  EXPECT_EQ(faults[0], "file:2: length=\"x\" can't be read");
  // Faults don't stop the reading: both states are in the set, even the one whose length is
  // unreadable. A text that isn't whole XML gives no set at all.
  EXPECT_EQ(read->states.size(), 2u);
  EXPECT_EQ(AnimationSet::Read("<States", "file", faults), nullptr);
}

class TweenerTest : public testing::Test {
 protected:
  ~TweenerTest() override { object->DestroyNow(); }
  void Frames(int count) {
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
  }
  SceneObject* object = SceneObject::Create("card");
};

TEST_F(TweenerTest, TheFinishCallbackMayStartItAgain) {
  auto* tween = object->Add<TweenPosition>();
  tween->to = {10, 0, 0};
  tween->duration = 0.5f;
  int rounds = 0;
  tween->onFinished.Add(object, [&](Tweener* finished) {
    if (++rounds > 1) return;
    tween->from = tween->to;
    tween->to = {20, 0, 0};
    finished->ResetToBeginning();
    finished->PlayForward();
  });
  Frames(6);
  EXPECT_EQ(rounds, 1);
  EXPECT_GE(object->LocalPosition().x, 10);
  // The restart in the callback has to outlast the end of the first run: a tween that switched
  // itself off after calling back would stop here at 10.
  EXPECT_TRUE(tween->IsEnabled());
  Frames(6);
  EXPECT_EQ(rounds, 2);
  EXPECT_EQ(object->LocalPosition().x, 20);
  EXPECT_FALSE(tween->IsEnabled());
  tween->PlayReverse();
  Frames(2);
  EXPECT_LT(object->LocalPosition().x, 19);
  // Finish goes to the end of the current direction, which in reverse is from, now 10.
  tween->Finish();
  EXPECT_EQ(object->LocalPosition().x, 10);
}

TEST_F(TweenerTest, WaitsSwingsBackAndCompletesAtOnceWithoutLength) {
  auto* turn = object->Add<TweenRotation>();
  turn->to = {0, 0, 90};
  turn->delay = 0.3f;
  turn->duration = 0.5f;
  turn->style = TweenStyle::PingPong;
  Frames(2);
  EXPECT_EQ(turn->Progress(), 0);
  Frames(4);
  // 0.6 s less the delay of 0.3 are 0.3 of 0.5 s, so 0.6 of the way. After 1.1 s it has turned and
  // is 0.3 s into the way back, at about 0.4.
  EXPECT_GT(turn->Progress(), 0.5f);
  Frames(5);
  EXPECT_LT(turn->Progress(), 0.5f);
  auto* scale = object->Add<TweenScale>();
  // Keeps the tween from starting by itself, so that what follows comes from PlayForward alone,
  // without a frame.
  scale->SetEnabled(false);
  scale->to = {2, 2, 2};
  scale->duration = 0;
  scale->PlayForward();
  EXPECT_EQ(object->LocalScale().x, 2);
  EXPECT_FALSE(scale->IsEnabled());
}

}  // namespace
