// Small records that events carry.
#pragma once

#include <cstdint>

struct BoolAndInt {
  bool BoolValue = false;
  int32_t IntValue = 0;
};

struct IntAndInt {
  int32_t IntValue1 = 0;
  int32_t IntValue2 = 0;
};
