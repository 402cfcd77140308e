// Amounts and levels as the player reads them.
#pragma once

#include <cstdint>
#include <string>

class NumberUtils {
 public:
  // 1234567 gives 1,234,567.
  static std::string GetNumberFormatComma(int64_t num);
  // 12345 gives 12.3K. Below 1000, negative numbers included, it is the plain number.
  static std::string GetNumberFormatKMBT(int64_t num);
  // I to XII; nothing for any other number.
  static std::string GetRomanNumerals(int number);
};
