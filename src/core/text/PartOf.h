// "1,200/5,000": how much there is of what is needed or fits.
#pragma once

#include "core/text/NumberUtils.h"

inline std::string PartOf(int64_t part, int64_t whole) {
  return NumberUtils::GetNumberFormatComma(part) + "/" + NumberUtils::GetNumberFormatComma(whole);
}
