// Opens one panel after another and taps each of its buttons four times, as an impatient player does. It
// tells what the later taps have done although something else stood in that place by then, and what was paid
// for with real money more than once.
#pragma once

#include <string>

class SecondTaps {
 public:
  // Panels with this in their names; so many seconds lie between the taps.
  static void Try(const std::string& only = "", double pause = 0.2);
};
