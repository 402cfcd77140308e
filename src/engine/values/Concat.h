// Joins values into one text: Concat("row ", 3, " of ", name).
#pragma once

#include <charconv>
#include <string>
#include <string_view>
#include <type_traits>

namespace detail {
template<class T>
void AppendTo(std::string& out, const T& value) {
  // Booleans and characters count as arithmetic too, so they must be caught before that branch:
  // there 'a' would come out as 97.
  if constexpr (std::is_same_v<T, bool>) {
    out += value ? "true" : "false";
  } else if constexpr (std::is_same_v<T, char>) {
    out += value;
  } else if constexpr (std::is_enum_v<T>) {
    // Written as its number, since the call comes back here with the underlying type.
    AppendTo(out, static_cast<std::underlying_type_t<T>>(value));
  } else if constexpr (std::is_arithmetic_v<T>) {
    char buffer[64];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value).ptr;
    out.append(buffer, end);
  } else {
    // Whatever is left must convert to std::string_view.
    out += std::string_view(value);
  }
}
}  // namespace detail

template<class... Args>
std::string Concat(const Args&... args) {
  std::string out;
  (detail::AppendTo(out, args), ...);
  return out;
}
