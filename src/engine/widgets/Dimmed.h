// The one widget that is drawn fainter than it is, with all in it: a button that takes no tap yet.
#pragma once

class Widget;

struct Dimmed {
  inline static const Widget* widget = nullptr;  // only compared: it may be gone
  inline static float alpha = 1;
};
