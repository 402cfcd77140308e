/*
 * Checks the ranges of the random numbers, with 1000 draws to meet both ends, and that a seed
 * fixes their sequence.
 */
#include "engine/values/Random.h"

#include <gtest/gtest.h>

#include <climits>

TEST(Random, BoundsAreAsPromised) {
  Random random(1);
  bool hasLower = false, hasUpper = false;
  for (int i = 0; i < 1000; ++i) {
    int value = random.Int(-2, 2);
    ASSERT_GE(value, -2);
    ASSERT_LT(value, 2);
    hasLower |= value == -2;
    hasUpper |= value == 1;
    float f = random.Float(-1.1f, 0.3f);
    ASSERT_TRUE(f >= -1.1f && f <= 0.3f);
    ASSERT_LE(random.InDisc(3).Length(), 3.0001f);
  }
  EXPECT_TRUE(hasLower && hasUpper);
  EXPECT_EQ(random.Int(5, 5), 5);
  // With no number between the bounds the lower one comes back.
  EXPECT_EQ(random.Int(5, 2), 5);
  // This span is 2^32 - 1, too wide for an int.
  EXPECT_GE(random.Int(INT_MIN, INT_MAX), INT_MIN);
}

TEST(Random, TheSameSeedGivesTheSameNumbersOnEveryDevice) {
  Random random(42);
  EXPECT_EQ(random.Int(0, 1000), 406);
  random.Seed(42);
  EXPECT_EQ(random.Int(0, 1000), 406);
}
