// Number texts in buffers that go back to a pool.
//
//   std::string text = NumberConvertCache::ToString(-1234567, true);  // "-1,234,567"
//   ...
//   NumberConvertCache::Free(std::move(text));
//
// For who writes many numbers in each frame. Panels take NumberUtils, which is simpler.
#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <string>

class NumberConvertCache {
 public:
  static std::string ToString(int64_t n, bool comma);
  static void Free(std::string s);

 private:
  static constexpr size_t COUNT_LENGTH = 26;      // the longest number with its commas
  static constexpr size_t STRING_CACHE_MAX = 50;  // buffers kept of each length
  static std::array<std::deque<std::string>, COUNT_LENGTH>& BaseString();
};
