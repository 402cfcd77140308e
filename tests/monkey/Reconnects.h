// Opens one panel after another, lets the connection break, and tells what the player doesn't find as he had
// left it: a panel that has closed, another tab, other texts.
#pragma once

#include <string>

class Reconnects {
 public:
  static void Try(const std::string& only = "");  // panels with this in their names
};
