// What the phone's back key does besides closing panels.
#pragma once

#include <functional>

#include "engine/scene/Component.h"

// A popup that belongs to a panel and lies over it: the key hides it before it closes the panel.
class PopupWithin : public Component {
  COMPONENT(PopupWithin, Component)
};

// An arrow that leads from a page of a panel to the one before: while it is shown the key does what it does.
class BackArrow : public Component {
  COMPONENT(BackArrow, Component)
 public:
  // For pages that wait beside the screen without being hidden.
  static void Use(const Component& page, bool isShown);
};

struct BackKey {
  // What a scene does once no panel is left to close; false when it has nothing to do.
  static inline std::function<bool()> scene;
};
