#include "core/settings/Ability.h"

#include <gtest/gtest.h>

#include "engine/scene/FrameLoop.h"

namespace {

// Steps half seconds until the ability can be used again and tells when that was; -1 for never.
float SecondsUntilReady(Ability& ability) {
  for (int step = 0; step < 20; ++step) {
    if (!ability.OnCooldown && !ability.isCasting) return step * 0.5f;
    FrameLoop::Step(0.5f);
  }
  return -1;
}

// Timers fire in the first frame beyond their length, so a time of 2 s ends at 2.5 s here.
TEST(AbilityTest, IsReadyAgainAfterCastAndCooldown) {
  struct {
    float cooldown, cast;
    Ability::CooldownType type;
    float expected;
  } cases[] = {
      {2, 0, Ability::CooldownType::fromStart, 2.5f},
      {2, 1, Ability::CooldownType::fromStart, 3.5f},
      {2, 1, Ability::CooldownType::fromCastPoint, 3.5f},
  };
  for (auto& c : cases) {
    int casts = 0;
    Ability ability(
        "test", c.cooldown, c.cast, [&] { ++casts; }, c.type);
    for (int use = 1; use <= 2; ++use) {
      EXPECT_TRUE(ability.Use());
      EXPECT_EQ(casts, c.cast > 0 ? use - 1 : use);
      EXPECT_EQ(SecondsUntilReady(ability), c.expected);
      EXPECT_EQ(casts, use);
    }
  }
}

TEST(AbilityTest, CancelledLockedOrWithoutAnAction) {
  int casts = 0;
  Ability ability("test", 2, 1, [&] { ++casts; });
  ability.LockCasting = true;
  EXPECT_FALSE(ability.Use());
  ability.LockCasting = false;
  EXPECT_TRUE(ability.Use());
  EXPECT_FALSE(ability.Use());
  ability.CancelCast();
  EXPECT_EQ(SecondsUntilReady(ability), 3.5f);
  EXPECT_EQ(casts, 0);
  EXPECT_TRUE(ability.Use());
  ability.reset();
  EXPECT_TRUE(ability.Use());

  Ability fromCast(
      "test", 2, 1, [&] { ++casts; }, Ability::CooldownType::fromCastPoint);
  EXPECT_TRUE(fromCast.Use());
  fromCast.CancelCast();
  EXPECT_TRUE(fromCast.Use());

  EXPECT_FALSE(Ability("empty", 2, 0, nullptr).Use());
}

}  // namespace
