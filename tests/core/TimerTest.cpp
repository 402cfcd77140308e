/*
 * Steps the frame loop by hand with chosen frame lengths, so that timers run without waiting for a
 * clock. The callbacks count into locals of the test by reference, so a timer must have ended or
 * been destroyed before its test returns.
 */
#include "core/time/Timer.h"

#include <gtest/gtest.h>

#include "engine/scene/FrameLoop.h"

namespace {

void Frames(int count, float seconds) {
  for (int i = 0; i < count; ++i) FrameLoop::Step(seconds);
}

TEST(Timer, FiresOnceMoreThanItsLengthHasPassed) {
  int calls = 0;
  Timer timer = Timer::Countdown(5, [&] { ++calls; });
  Frames(5, 1);
  EXPECT_EQ(calls, 0);
  Frames(2, 1);
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(timer.WasDestroyed());
}

TEST(Timer, ARepeaterCallsOnceAFrameAndKeepsTheRemainder) {
  int calls = 0;
  Timer timer = Timer::Repeater(1, [&] { ++calls; });
  Frames(13, 0.25f);
  EXPECT_EQ(calls, 3);
  Timer slow = Timer::Repeater(1, [&] { ++calls; });
  timer.Destroy();
  // 3.5 seconds in one frame hold three periods of slow, yet it calls once, which makes 3 + 1 = 4;
  // the whole periods are dropped and 0.5 is left.
  Frames(1, 3.5f);
  EXPECT_EQ(calls, 4);
  EXPECT_NEAR(slow.TimePassed(), 0.5f, 1e-5);
  slow.Destroy();
}

TEST(Timer, AnOldHandleNeverReachesTheNextUser) {
  Timer old = Timer::Countdown(0, [] {});
  Frames(1, 0.1f);
  int calls = 0;
  Timer::Countdown(0.3f, [&] { ++calls; });
  old.Destroy();
  old.Pause();
  Frames(4, 0.1f);
  EXPECT_EQ(calls, 1);
}

TEST(Timer, CallbacksMayReleaseKeepAndCreateTimers) {
  int own = 0, created = 0;
  Timer self;
  self = Timer::Repeater(0.05f, [&] {
    ++own;
    self.Destroy();
    Timer::Countdown(0, [&] { ++created; });
  });
  Frames(1, 0.1f);
  EXPECT_EQ(created, 0);
  Frames(2, 0.1f);
  EXPECT_EQ(own, 1);
  EXPECT_EQ(created, 1);

  int fired = 0;
  Timer kept = Timer::Countdown(0.15f, [&] { ++fired; }).DontDisposeOnComplete();
  Frames(5, 0.1f);
  EXPECT_EQ(fired, 1);
  kept.Reset();
  Frames(5, 0.1f);
  EXPECT_EQ(fired, 2);
  kept.Destroy();
}

}  // namespace
