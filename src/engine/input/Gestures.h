// Recognises taps, drags and pinches anywhere on the screen, over widgets too: the handlers ask for
// themselves whether they may act.
#pragma once

#include "engine/scene/Event.h"

struct TapGesture {
  enum State { Started = 1, Recognised = 4 };
  Vector2 position;
  State state;
};

struct DragGesture {
  enum Phase { Started = 1, Updated = 2, Ended = 3 };
  Vector2 position;
  Vector2 step;  // pixels moved since the last event
  Phase phase;
};

struct PinchGesture {
  Vector2 startPosition;
  float gapChange;  // of the distance between the fingers since the last event, in pixels
  DragGesture::Phase phase;
};

// Scene components derive from this to hear gestures while they run.
class GestureListener {
 public:
  virtual ~GestureListener() = default;
  virtual void OnTap(const TapGesture&) {}
  virtual void OnDrag(const DragGesture&) {}
  virtual void OnPinch(const PinchGesture&) {}
  virtual void OnFingerDown(Vector2 /*position*/) {}
};

class Gestures {
 public:
  // The listener hears gestures while the component runs.
  static void Add(Component* component, GestureListener* listener);

  // Whether a finger that has moved so many pixels still taps.
  static bool IsTap(Vector2 way);
  // How fast the last drag's finger was when it moved last, in units a second: for whatever glides on.
  static Vector2 Speed();

  // Told by the input.
  static void FingerDown(int finger, Vector2 position);
  static void FingerMove(int finger, Vector2 position);
  static void FingerUp(int finger, Vector2 position, bool isCancelled);
  static void Wheel(float steps, Vector2 position);
};
