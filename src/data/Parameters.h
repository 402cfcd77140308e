// The game's parameters, the table ConfParameter, read as what they are:
//
//   const int load = Parameters::Int("ResLoad", 0);
//
// One that is missing or no number gives the fallback.
#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

struct Parameters {
  static std::string_view Text(std::string_view name);  // empty when it is missing
  static int Int(std::string_view name, int fallback);
  static int64_t Long(std::string_view name, int64_t fallback);
  static float Float(std::string_view name, float fallback);
  // "1,2,3"; with a ';' as separator the lists of "1,2;3,4" one by one are read by NumberList.
  static std::vector<int> Ints(std::string_view name, char separator = ',');
  // "1000000,200": a resource or item, and how many of it.
  struct Price {
    int id = 0;
    int64_t count = 0;
  };
  static Price Cost(std::string_view name);
};
