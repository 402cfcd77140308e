// Fingers, mouse and keys, as widgets and gestures see them. Positions are pixels from the lower left corner.
//
// The window, a test or a script file tells what happened (the upper half); the game asks how things stand
// (the lower half). What is told counts from the next frame's start, and edges hold for that whole frame.
//
// What comes up in the place of the last tap, or comes to stand for something else there, takes the next one
// only after 0.3 seconds. What spends gold or can't be undone (marked so in its layout) takes it after a
// whole second, and rests as long after each tap of its own. Until then it looks dimmed, so the player sees
// it wake. Tapping on changes nothing about that; only what takes real money waits until he pauses.
//
// The mark is a button's `lookTime`: 1, and 1.5 for real money. One below 1, such as 0.8, rests that long
// when the button comes to stand for the next thing, and takes steady taps on the same one. A tap that stops
// a gliding list taps nothing.
#pragma once

#include <string>

#include "engine/widgets/Collider.h"

enum class Key {
  Back,
  Return,
  Backspace,
  Delete,
  Left,
  Right,
  Up,
  Down,
  Home,
  End,
  Tab,
  Copy,
  Paste,
  Cut,
  SelectAll
};

class Input {
 public:
  // The mouse is finger 0.
  static void FingerDown(int finger, Vector2 position);
  static void FingerMove(int finger, Vector2 position);
  static void FingerUp(int finger, Vector2 position);
  static void FingerCancel(int finger);
  static void Wheel(float steps, Vector2 position);  // pinches
  static void KeyDown(Key key);
  static void Text(std::string typed);
  static void Composing(std::string text);  // not yet confirmed, from an input method

  static int TouchCount();
  static Vector2 PointerPosition();
  static Vector3 PointerOnUI();     // in the UI's world units
  static Collider* UnderPointer();  // at the last pointer position; none over the bare scene
  // What the finger that is down began on, however far it has moved since; without one, what is under the
  // pointer. None over the bare scene.
  static Collider* Touched();
  static bool WasPressed(Key key);  // this frame
  static Collider* At(Vector2 position);

  // What lies in this object stands for something else now, such as another row: a finger that is down taps
  // nothing there any more, but a list still follows it.
  static void Drop(const SceneObject* object);
  // What the last tap asked for has come only now, such as a payment: what lies in its place rests anew,
  // though it may be the same button.
  static void WatchOn();

  // The collider that keys and typed text go to. A tap elsewhere takes it away, but not one on a button: the
  // keyboard stays open for who sends one message after another.
  static Collider* Selected();
  static void Select(Collider* collider);

  // Takes the waiting events. Called once a frame, before everything else.
  static void Update();
};

// Who hears keys and text while selected.
class TextReceiver {
 public:
  virtual ~TextReceiver() = default;
  virtual void OnSelected(bool isSelected) = 0;
  virtual void OnText(const std::string& typed) = 0;
  virtual void OnComposing(const std::string& text) = 0;
  virtual void OnKey(Key key) = 0;
};
