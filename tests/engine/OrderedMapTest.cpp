/*
 * Checks a map that is walked place by place: in order of insertion, until an erased entry leaves
 * a place that a new key takes. It also covers text keys, missing keys, and changes made in the
 * middle of a walk.
 */
#include "engine/values/OrderedMap.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

using testing::ElementsAre;

TEST(OrderedMapTest, WalksInOrderOfInsertionAndReusesFreedPlaces) {
  OrderedMap<int, std::string> map{{30, "a"}, {10, "b"}, {20, "c"}, {-1, "d"}};
  // A new value for a known key keeps the key's place.
  map[10] = "B";
  EXPECT_THAT(map.Keys(), ElementsAre(30, 10, 20, -1));
  EXPECT_THAT(map.Values(), ElementsAre("a", "B", "c", "d"));

  EXPECT_EQ(map.erase(30), 1u);
  EXPECT_EQ(map.erase(20), 1u);
  EXPECT_EQ(map.erase(20), 0u);
  // The place freed last is taken first: 1 goes where 20 was, 2 where 30 was, and 3 finds none
  // free and goes to the end.
  map[1] = "first goes where 20 stood";
  map[2];
  map[3];
  EXPECT_THAT(map.Keys(), ElementsAre(2, 10, 1, -1, 3));
  EXPECT_EQ(map.size(), 5u);

  auto copy = map;
  map.clear();
  map[7] = "x";
  EXPECT_THAT(map.Keys(), ElementsAre(7));
  EXPECT_THAT(copy.Keys(), ElementsAre(2, 10, 1, -1, 3));
  EXPECT_EQ(copy.at(1), "first goes where 20 stood");
}

TEST(OrderedMapTest, TextKeysAndMissingKeys) {
  OrderedMap<std::string, int> map;
  map.Add("gold", 5);
  std::string_view key = "gold!";
  // The view isn't closed by a zero, so the lookup has to respect its length of 4.
  EXPECT_EQ(map.at(key.substr(0, 4)), 5);
  EXPECT_EQ(map.TryGetValue("iron"), nullptr);
  EXPECT_EQ(map.ValueOr("iron", 7), 7);
  EXPECT_THROW(map.at("iron"), std::out_of_range);
  try {
    map.Add("gold", 6);
    FAIL();
  } catch (const std::invalid_argument& error) {
    EXPECT_STREQ(error.what(), "Key already exists: gold");
  }
  EXPECT_EQ(map.at("gold"), 5);
}

TEST(OrderedMapTest, MayChangeWhileItIsWalked) {
  OrderedMap<int, std::string> map;
  for (int i = 0; i < 100; ++i) map[i] = std::string(40, 'x');
  int seen = 0;
  for (auto& [key, value] : map) {
    ++seen;
    if (key < 100) {
      // The references must outlast this growth, and after the erase the value reads as empty.
      map[key + 1000] = value;  // grows the map under the walk
      map.erase(key);
      EXPECT_TRUE(value.empty());
    }
  }
  EXPECT_EQ(map.size(), 100u);
  // New entries may land in freed places already passed or lie ahead, so only the lower bound is
  // certain.
  EXPECT_GE(seen, 100);

  for (auto& [key, value] : map) {
    map.clear();
    EXPECT_EQ(key, 0);
    EXPECT_EQ(value, "");
  }
  EXPECT_TRUE(map.empty());

  for (int i = 0; i < 20; ++i) map[i] = "y";
  // Erasing returns the next entry; stepping on from an erased one isn't needed.
  for (auto it = map.begin(); it != map.end();) it = it->first % 3 ? map.erase(it) : std::next(it);
  EXPECT_THAT(map.Keys(), ElementsAre(0, 3, 6, 9, 12, 15, 18));
}
