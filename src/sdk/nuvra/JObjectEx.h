// Reading the loosely typed JSON of the account SDK: whatever is missing or unfit gives the default.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/text/Text.h"
#include "engine/values/Json.h"

class JObjectEx {
 public:
  // None unless the text is a JSON object. Nothing is logged, since these texts hold tickets.
  static std::optional<Json> Parse(std::string_view text) {
    Json object = Json::parse(text, nullptr, false);
    return object.is_object() ? std::optional(std::move(object)) : std::nullopt;
  }
  // Numbers, objects and lists as their text.
  static std::string OptString(const Json& object, std::string_view key, std::string_view fallback = "") {
    return JsonValue(object, key, std::string(fallback));
  }
  static int OptInt(const Json& object, std::string_view key, int fallback) {
    return Text::Parse<int>(OptString(object, key)).value_or(fallback);
  }
  static bool OptBool(const Json& object, std::string_view key, bool fallback) {
    return JsonValue(object, key, fallback);
  }
  // With the digits that the number has in single precision: 4.99, not 4.989999771118164.
  static Json Number(float value) { return Text::Parse<double>(Concat(value)).value_or(0); }
  // In the indented form that the phone's side gets.
  static std::string ToText(const Json& value) {
    return value.dump(2, ' ', false, Json::error_handler_t::replace);
  }
};
