// What the window's fingers, mouse and keys did since the last frame, as a plain list.
//
//   InputDevice::Deliver(InputDevice::Poll());
//
// The mouse is finger 0, touches count from 1.
#pragma once

#include <string>
#include <vector>

#include "engine/input/Input.h"

struct InputEvent {
  enum Kind {
    PointerDown,
    PointerMove,
    PointerUp,
    PointerCancel,  // the system took the finger away; nothing was tapped
    Wheel,          // steps away from the player are positive
    KeyPressed,
    TextTyped,
    TextComposing,  // by an input method, not yet confirmed; empty when it is
    FocusLost,
    FocusGained,
    EnteredBackground,
    EnteredForeground,
    Resized,
    LowMemory,
    QuitAsked,
  };
  Kind kind;
  int finger = 0;
  Vector2 position = {};  // pixels from the lower left corner
  float steps = 0;
  Key key = Key::Back;
  std::string text = {};  // UTF-8
};

class InputDevice {
 public:
  static std::vector<InputEvent> Poll();

  // Hands the events on: to Input, the display and the frame loop.
  static void Deliver(const std::vector<InputEvent>& events);

  // Opens the phone's keyboard. The rectangle, in pixels, is where the text stands, so that keyboard and
  // suggestions leave it visible.
  static void StartText(const Rect& area);
  static void StopText();
};
