/*
 * Runs tweens on a scene object with frames of a fixed length and checks where it ends up and
 * which callbacks ran. It covers who owns an axis when two tweens meet, how a sequence orders its
 * parts, and what happens when a target or a sequence ends early. Nothing moves between calls to
 * Frames, except for tweens of length zero and CompleteAll.
 */
#include "engine/motion/Tween.h"

#include <gtest/gtest.h>

#include "engine/scene/FrameLoop.h"

namespace {

class TweenTest : public testing::Test {
 protected:
  ~TweenTest() override { object->DestroyNow(); }
  void Frames(int count) {
    // A frame lasts a tenth of a second, so Frames(5) is half a second.
    for (int i = 0; i < count; ++i) FrameLoop::Step(0.1f);
  }
  SceneObject* object = SceneObject::Create("card");
};

TEST_F(TweenTest, TheNewestOwnsOnlyTheAxesItMovesOnceItMoves) {
  bool olderCompleted = false;
  Tween::MoveLocal(object, {10, 10, 0}, 1)
      .With(Ease::Linear)
      .OnComplete([&] { olderCompleted = true; })
      .Play();
  Frames(5);
  // The older tween has brought x to 5 by now. The delay takes two frames, during which it goes on
  // to 6.
  Tween::MoveLocalAxis(object, Tween::X, 100, 0.5f).Delay(0.2f).With(Ease::Linear).Play();
  Frames(1);
  EXPECT_NEAR(object->LocalPosition().x, 6, 1e-3);  // still the older one's
  // Seven frames in all make up the delay of 0.2 and the length of 0.5. The older one has then run
  // for 1.2 seconds, long enough to finish y and complete.
  Frames(6);
  EXPECT_NEAR(object->LocalPosition().x, 100, 1e-3);
  EXPECT_NEAR(object->LocalPosition().y, 10, 1e-3);
  EXPECT_TRUE(olderCompleted);
}

TEST_F(TweenTest, ALoopNeverTakesItsAxesBack) {
  Tween::MoveLocal(object, {0, 10, 0}, 0.2f).Loops(-1).Play();
  Frames(1);
  Tween::MoveLocalAxis(object, Tween::Y, 50, 0.3f).Play();
  // The newer one ends after three frames, and the loop has seven more in which it must leave y
  // alone.
  Frames(10);
  EXPECT_EQ(object->LocalPosition().y, 50);
}

TEST_F(TweenTest, AnOlderOneNeverTakesItsAxesBack) {
  Tween::MoveLocal(object, {0, 10, 0}, 2).Play();
  Frames(2);
  Tween::MoveLocalAxis(object, Tween::Y, 50, 0.3f).Play();
  Frames(30);  // the older one goes on for long after the newer one has ended
  EXPECT_EQ(object->LocalPosition().y, 50);
}

TEST_F(TweenTest, LengthZeroCompletesInsideTheCall) {
  bool completed = false;
  Tween::Scale(object, 2, 0).OnComplete([&] { completed = true; }).Play();
  // No frame has run in between: Play itself applies the end value and calls back.
  EXPECT_TRUE(completed);
  EXPECT_EQ(object->LocalScale().x, 2);
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
  bool completed = false;
  SceneObject* other = SceneObject::Create("other");
  Sequence().Append(Tween::MoveLocal(other, {1, 0, 0}, 0.1f)).Call([&] { completed = true; }).Play();
  // The target goes before the first frame, and the call that follows in the sequence must be
  // dropped with it.
  other->DestroyNow();
  Tween::MoveLocal(other, {1, 0, 0}, 0).OnComplete([&] { completed = true; }).Play();
  Frames(5);
  EXPECT_FALSE(completed);
}

TEST_F(TweenTest, SequencesRunTheirPartsInOrderAndCanBeKilledFromThem) {
  std::string order;
  // Declared on its own so that the callback below can refer to it. Play has filled it by the time
  // a later frame runs the callback.
  TweenHandle handle;
  handle = Sequence()
               .Append(Tween::MoveLocal(object, {1, 0, 0}, 0.2f).OnComplete([&] { order += "a"; }))
               .Pause(0.2f)
               .Call([&] { order += "b"; })
               .Append(Tween::MoveLocal(object, {2, 0, 0}, 0.1f).OnComplete([&] {
                 order += "c";
                 handle.Kill();
               }))
               .Call([&] { order += "never"; })
               .Play();
  // At 0.3 seconds the first move is over and the pause, which lasts until 0.4, is not.
  Frames(3);
  EXPECT_EQ(order, "a");
  Frames(5);
  EXPECT_EQ(order, "abc");
  // The kill from within the last move stops the call after it, yet the move's end value stays
  // applied.
  EXPECT_FALSE(handle.IsPlaying());
  EXPECT_EQ(object->LocalPosition().x, 2);
}

TEST_F(TweenTest, CompletingAllAppliesTheEndValues) {
  Tween::MoveLocal(object, {5, 0, 0}, 3).Play();
  bool completed = false;
  // Parts whose times don't add up exactly in single precision.
  Sequence()
      .Append(Tween::Scale(object, 2, 0.1f).Delay(0.7f))
      .Append(Tween::Scale(object, 3, 0.3f).Delay(0.1f).OnComplete([&] { completed = true; }))
      .Play();
  // After 0.3 seconds the move has done a tenth of its way and the sequence is still in its first
  // delay, so CompleteAll must run through parts that haven't begun.
  Frames(3);
  Tween::CompleteAll(object);
  EXPECT_EQ(object->LocalPosition().x, 5);
  EXPECT_EQ(object->LocalScale().x, 3);
  EXPECT_TRUE(completed);
}

}  // namespace
