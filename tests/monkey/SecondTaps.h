// Opens one panel after another and taps each of its buttons four times, as an impatient player does. It
// tells where the later taps have spent gold or real money, too.
#pragma once

#include <string>

class SecondTaps {
 public:
  // Panels with this in their names; so many seconds lie between the taps.
  static void Try(const std::string& only = "", double pause = 0.2);
};
