// JSON, in the order in which it was written. Objects keep their order; numbers and booleans keep their kind.
//
// A record names its fields once, and is read and written by these names, in this order:
//
//   struct Reply {
//     std::string title;
//     int32_t isUpgrade = 0;
//     JSON_RECORD(Reply, title, isUpgrade)
//   };
//   std::optional<Reply> reply = FromJson<Reply>(body);  // none when the text can't be read
//   std::string text = ToJson(*reply);
//
// Absent and null fields keep their defaults, unknown ones are ignored. Outside services are loose about
// kinds, so a number is accepted as a text and a text that holds a number as a number.
#pragma once

#include <charconv>
#include <cmath>
#include <cstdint>
#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

#include "engine/values/Log.h"

using Json = nlohmann::ordered_json;

namespace detail {

template<class T>
constexpr bool kIsNumber = std::is_arithmetic_v<T> && !std::is_same_v<T, bool>;

// False, with the target untouched, when the value can't stand for its type.
bool ReadJson(const Json& value, std::string& out);
bool ReadJson(const Json& value, bool& out);
template<class T>
requires kIsNumber<T>
bool ReadJson(const Json& value, T& out) {
  if (value.is_string()) {
    const auto& text = value.get_ref<const std::string&>();
    T parsed{};
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), parsed);
    if (error != std::errc() || end != text.data() + text.size()) return false;
    out = parsed;
    return true;
  }
  if (!value.is_number()) return false;
  if constexpr (std::is_floating_point_v<T>) {
    out = value.get<T>();
    return true;
  } else if (value.is_number_float()) {
    double number = value.get<double>();
    if (number != std::trunc(number) || std::abs(number) > 9007199254740992.0) return false;
    return ReadJson(Json(static_cast<int64_t>(number)), out);
  } else if (value.is_number_unsigned()) {
    if (!std::in_range<T>(value.get<uint64_t>())) return false;
    out = static_cast<T>(value.get<uint64_t>());
    return true;
  } else {
    if (!std::in_range<T>(value.get<int64_t>())) return false;
    out = static_cast<T>(value.get<int64_t>());
    return true;
  }
}

template<class T>
void ReadJsonField(const Json& object, const char* name, T& field) {
  auto found = object.find(name);
  if (found == object.end() || found->is_null()) return;
  if constexpr (requires { ReadJson(*found, field); }) {
    if (!ReadJson(*found, field)) throw std::runtime_error(Concat("\"", name, "\" has an unfit value"));
  } else {
    found->get_to(field);
  }
}

}  // namespace detail

#define JSON_RECORD(Type, ...)                                                              \
  friend void to_json(Json& json, const Type& record) {                                     \
    json = Json::object();                                                                  \
    NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(JSON_WRITE_FIELD, __VA_ARGS__))                \
  }                                                                                         \
  friend void from_json(const Json& json, Type& record) {                                   \
    if (!json.is_object()) throw std::runtime_error("an object was expected for a " #Type); \
    NLOHMANN_JSON_EXPAND(NLOHMANN_JSON_PASTE(JSON_READ_FIELD, __VA_ARGS__))                 \
  }
#define JSON_WRITE_FIELD(field) json[#field] = record.field;
#define JSON_READ_FIELD(field) detail::ReadJsonField(json, #field, record.field);

// None, with one log line, when the text is no JSON or doesn't suit the type.
template<class T = Json>
std::optional<T> FromJson(std::string_view text) {
  try {
    return Json::parse(text).get<T>();
  } catch (const std::exception& error) {
    Log::Warning("unreadable JSON: ", error.what());
    return std::nullopt;
  }
}

// In one line; bytes that are no UTF-8 become replacement characters. A record, a list or an object.
template<class T>
std::string ToJson(const T& value) {
  return Json(value).dump(-1, ' ', false, Json::error_handler_t::replace);
}

// The member of an object as a text, number or boolean. The fallback when the value isn't an object, lacks
// the member, or the member can't stand for this type. Objects and lists read as their JSON text.
template<class T>
T JsonValue(const Json& object, std::string_view name, T fallback) {
  if (!object.is_object()) return fallback;
  auto found = object.find(name);
  if (found != object.end()) detail::ReadJson(*found, fallback);
  return fallback;
}
inline std::string JsonValue(const Json& object, std::string_view name, const char* fallback) {
  return JsonValue(object, name, std::string(fallback));
}
