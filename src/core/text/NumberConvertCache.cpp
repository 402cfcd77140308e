/*
 * Writes integers into strings taken from pools, one pool for each exact length, and takes strings
 * back for later numbers. The pools are shared and have no lock, so both calls belong on one
 * thread.
 */
#include "core/text/NumberConvertCache.h"

#include "engine/values/Log.h"

std::array<std::deque<std::string>, NumberConvertCache::COUNT_LENGTH>& NumberConvertCache::BaseString() {
  static auto pools = [] {
    std::array<std::deque<std::string>, COUNT_LENGTH> pools;
    for (size_t i = 0; i < COUNT_LENGTH; ++i) pools[i].emplace_back(i + 1, ' ');
    return pools;
  }();
  return pools;
}

std::string NumberConvertCache::ToString(int64_t n, bool comma) {
  // The lowest int64_t fills it exactly: 19 digits, 6 commas and the sign make 26.
  std::array<char, COUNT_LENGTH> characters;  // filled from the end
  auto first = characters.end();
  int digits = 0;
  // Negated as unsigned, because the lowest int64_t has no positive counterpart in the signed
  // type.
  uint64_t rest = n < 0 ? 0 - static_cast<uint64_t>(n) : n;
  do {
    if (comma && digits > 0 && digits % 3 == 0) *--first = ',';
    *--first = static_cast<char>('0' + rest % 10);
    ++digits;
  } while (rest /= 10);
  if (n < 0) *--first = '-';

  size_t length = characters.end() - first;
  auto& pool = BaseString()[length - 1];
  if (pool.empty()) {
    Log::Warning("base_string enlarge");
    pool.assign(10, std::string(length, ' '));
  }
  std::string text = std::move(pool.front());
  pool.pop_front();
  std::copy(first, characters.end(), text.begin());
  return text;
}

void NumberConvertCache::Free(std::string s) {
  if (s.empty() || s.size() > COUNT_LENGTH) return;
  auto& pool = BaseString()[s.size() - 1];
  if (pool.size() < STRING_CACHE_MAX) pool.push_back(std::move(s));
}
