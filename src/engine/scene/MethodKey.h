// Tells methods apart: two keys are equal when they were made of the same method.
#pragma once

#include <array>
#include <cstring>

struct MethodKey {
  std::array<char, 16> bytes{};

  template<class Method>
  static MethodKey Of(Method method) {
    static_assert(sizeof method <= sizeof bytes);
    MethodKey key;
    std::memcpy(key.bytes.data(), &method, sizeof method);
    return key;
  }
  bool operator==(const MethodKey&) const = default;
};
