/*
 * Checks records that are read and written as JSON by field name, and single values read from an
 * object with a default. JSON_RECORD lists the fields in the order in which they are written, and
 * a member's initial value stays where the text has nothing for it.
 */
#include "engine/values/Json.h"

#include <gtest/gtest.h>

namespace {

struct Item {
  int64_t id = 0;
  JSON_RECORD(Item, id)
};
struct Reply {
  std::string title = "no title";
  int32_t level = 3;
  bool isNew = false;
  float rate = 0;
  std::vector<Item> items;
  JSON_RECORD(Reply, title, level, isNew, rate, items)
};

}  // namespace

TEST(Json, RecordsGoByFieldNameInDeclarationOrder) {
  // Text is accepted for a number and for a bool, null keeps the default, and the unknown "more"
  // is ignored. The id needs more than 32 bits.
  auto reply =
      FromJson<Reply>(R"({"items":[{"id":9000000000}],"level":"12","title":null,"isNew":"True","more":1})");
  ASSERT_TRUE(reply);
  EXPECT_EQ(reply->title, "no title");
  EXPECT_EQ(ToJson(*reply),
            R"({"title":"no title","level":12,"isNew":true,"rate":0.0,"items":[{"id":9000000000}]})");
  EXPECT_EQ(ToJson(std::vector<Item>(2)), R"([{"id":0},{"id":0}])");
  // A byte that is no UTF-8 is written as the replacement character U+FFFD.
  EXPECT_EQ(ToJson(Json{{"bad", "\xff"}}), "{\"bad\":\"\xEF\xBF\xBD\"}");
}

TEST(Json, WhatDoesNotSuitIsRefusedWhole) {
  // One unsuitable field refuses the whole record; 3000000000 is beyond the largest int32_t,
  // 2147483647.
  for (const char* text : {"", "[]", "7", "{\"level\":", R"({"level":"x"})", R"({"level":{}})",
                           R"({"level":3000000000})", R"({"items":{"id":1}})", R"({"items":[3]})"}) {
    EXPECT_FALSE(FromJson<Reply>(text)) << text;
  }
}

TEST(Json, ObjectsReadWithDefaults) {
  Json object = *FromJson(R"({"n":7,"t":"12","b":true,"o":{"a":[1]},"f":2.5,"nil":null})");
  EXPECT_EQ(JsonValue(object, "n", ""), "7");
  EXPECT_EQ(JsonValue(object, "t", 0), 12);
  // With a whole number as default, 2.5 doesn't suit and isn't cut to 2: the default comes back.
  EXPECT_EQ(JsonValue(object, "f", 1), 1);
  EXPECT_EQ(JsonValue(object, "b", false), true);
  EXPECT_EQ(JsonValue(object, "o", ""), R"({"a":[1]})");
  EXPECT_EQ(JsonValue(object, "nil", "none"), "none");
  EXPECT_EQ(JsonValue(object, "absent", 5), 5);
  EXPECT_EQ(JsonValue(Json(3), "n", 5), 5);
}
