// Builds texts again and again in the same memory.
//
// The text that ToString returns is shared: the next ToString overwrites it. It never gets shorter; a text
// below its length ends with a NUL.
//
// For who builds a text in each frame. Panels write theirs with Text::Format.
#pragma once

#include "engine/text/Text.h"

class ConstString {
 public:
  explicit ConstString(size_t capacity) : baseString(capacity, ' ') { sb.reserve(capacity); }

  ConstString& Clear() {
    sb.clear();
    return *this;
  }
  ConstString& Append(const Text::Argument& value) {
    sb += Text::Number(value);
    return *this;
  }
  template<class... Args>
  ConstString& AppendFormat(std::string_view format, const Args&... args) {
    sb += Text::Format(format, args...);
    return *this;
  }
  ConstString& AppendLine(std::string_view text = {}) {
    sb.append(text) += '\n';
    return *this;
  }

  const std::string& ToString() {
    if (sb.size() > baseString.size()) baseString.resize(sb.size());
    std::copy(sb.begin(), sb.end(), baseString.begin());
    if (sb.size() < baseString.size()) baseString[sb.size()] = '\0';
    return baseString;
  }

 private:
  std::string sb, baseString;
};
