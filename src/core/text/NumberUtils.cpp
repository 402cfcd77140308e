/*
 * Turns numbers into display texts: grouped digits, amounts cut to tenths of a unit, and Roman
 * numerals from a table.
 */
#include "core/text/NumberUtils.h"

#include "engine/text/Text.h"

std::string NumberUtils::GetNumberFormatComma(int64_t num) {
  return Text::Grouped(num);
}

std::string NumberUtils::GetNumberFormatKMBT(int64_t num) {
  if (num < 1000) return Text::Number(num);
  static constexpr struct {
    float tenth;  // of the unit; single precision, so that large amounts are cut where they always were
    const char* suffix;
  } kUnits[] = {{1e2f, "K"}, {1e5f, "M"}, {1e8f, "B"}, {1e11f, "T"}, {1e14f, "aa"}, {1e17f, "ab"}};
  size_t digits = Text::Number(num).size();
  // 12345 has 5 digits, so (5 - 1) / 3 - 1 = 0 picks K; 19 digits pick the last entry, 5.
  auto& unit = kUnits[(digits - 1) / 3 - 1];
  // The integer division cuts: 12999 / 100 is 129, which gives 12.9K and not 13K.
  return Text::Number(static_cast<float>(num / static_cast<int64_t>(unit.tenth)) / 10) + unit.suffix;
}

std::string NumberUtils::GetRomanNumerals(int number) {
  static constexpr const char* kNumerals[] = {"",    "I",    "II", "III", "IV", "V",  "VI",
                                              "VII", "VIII", "IX", "X",   "XI", "XII"};
  return number >= 0 && number < static_cast<int>(std::size(kNumerals)) ? kNumerals[number] : "";
}
