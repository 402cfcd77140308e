/*
 * Reads a JSON value as a text or a boolean, and leaves the target alone on failure.
 */
#include "engine/values/Json.h"

#include <strings.h>
#include <cstring>

bool detail::ReadJson(const Json& value, std::string& out) {
  if (value.is_null()) return false;
  // A string comes without its quotes, anything else as JSON: 5 gives "5".
  out = value.is_string() ? value.get<std::string>() : ToJson(value);
  return true;
}

bool detail::ReadJson(const Json& value, bool& out) {
  if (value.is_boolean()) {
    out = value.get<bool>();
    return true;
  }
  // The number 1 is refused here.
  if (!value.is_string()) return false;
  const auto& text = value.get_ref<const std::string&>();
  bool isTrue = strcasecmp(text.c_str(), "true") == 0;
  if (!isTrue && strcasecmp(text.c_str(), "false") != 0) return false;
  out = isTrue;
  return true;
}
