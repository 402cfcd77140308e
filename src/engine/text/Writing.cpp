/*
 * Keeps one constant row per language and a pointer to the row in use, which is en_US until Use is
 * called. Use also hands the row's number marks to Text, so both change together.
 */
#include "engine/text/Writing.h"

#include <cmath>
#include <cstdint>
#include <string>

#include "engine/text/Text.h"

namespace {

int Always(double) {
  return 0;
}
int OneOrMany(double value) {
  return value == 1 ? 0 : 1;
}
int UpToOneOrMany(double value) {
  return std::abs(value) < 2 ? 0 : 1;
}
int ByLastDigit(double value) {
  if (value != std::floor(value)) return 1;
  const auto digits = static_cast<int64_t>(std::abs(value)) % 100, last = digits % 10;
  if (digits / 10 == 1 || last == 0 || last > 4) return 2;
  return last == 1 ? 0 : 1;
}

constexpr Writing kWritings[] = {
    {"en_US", ",", ".", 2, OneOrMany, Writing::Mainland},
    {"de_DE", ".", ",", 2, OneOrMany, Writing::Mainland},
    {"fr_FR", "\u00A0", ",", 2, UpToOneOrMany, Writing::Mainland},
    {"ru_RU", "\u00A0", ",", 3, ByLastDigit, Writing::Mainland},
    {"zh_CN", ",", ".", 1, Always, Writing::Mainland},
    {"zh_TW", ",", ".", 1, Always, Writing::Taiwanese},
    {"ja_JP", ",", ".", 1, Always, Writing::Japanese},
    {"ko_KR", ",", ".", 1, Always, Writing::Korean},
};
const Writing* now = kWritings;

}  // namespace

const Writing& Writing::Of(std::string_view locale) {
  for (const Writing& writing : kWritings) {
    if (writing.locale == locale) return writing;
  }
  return kWritings[0];
}

// An unknown locale switches to the first row.
void Writing::Use(std::string_view locale) {
  now = &Of(locale);
  Text::SetMarks(std::string(now->thousands), std::string(now->decimal));
}

const Writing& Writing::Now() {
  return *now;
}
