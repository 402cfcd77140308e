/*
 * Translates SDL's events into InputEvents and hands these on to the engine. Poll empties SDL's
 * queue and keeps the order; Deliver then passes pointers, wheel and keys to Input, and the rest
 * to the frame loop or the display. Between polls it remembers which fingers touch and whether the
 * mouse button is down, so doubled or stray events drop out. Positions are turned from SDL's upper
 * left origin to pixels from the lower left.
 */
#include "engine/input/InputDevice.h"

#include <SDL.h>

#include <map>
#include <optional>

#include "engine/device/Display.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/FrameLoop.h"

namespace {

struct State {
  std::map<SDL_FingerID, int> fingers;  // their small numbers, while they touch
  bool isMouseDown = false;
};
State& The() {
  static auto* state = new State;
  return *state;
}

// Window units become pixels and y is turned over: at scale 2 and a height of 1000, the mouse at
// (10, 20) gives (20, 960).
Vector2 FromMouse(int x, int y) {
  float scale = Display::Scale();
  return {static_cast<float>(x) * scale,
          static_cast<float>(Display::Height()) - static_cast<float>(y) * scale};
}
// SDL gives touches as parts of the window from 0 to 1, counted from the top: y 0.25 of 1000
// pixels gives 750.
Vector2 FromTouch(const SDL_TouchFingerEvent& touch) {
  return {touch.x * static_cast<float>(Display::Width()),
          (1 - touch.y) * static_cast<float>(Display::Height())};
}

int NumberOf(SDL_FingerID finger) {
  std::map<SDL_FingerID, int>& fingers = The().fingers;
  if (auto known = fingers.find(finger); known != fingers.end()) return known->second;
  // Takes the smallest free number from 1 on, as 0 is the mouse. When 1 and 2 are down and 1
  // lifts, the next finger becomes 1 again.
  int number = 1;
  while (std::any_of(fingers.begin(), fingers.end(), [&](auto& other) { return other.second == number; }))
    ++number;
  return fingers[finger] = number;
}

std::optional<Key> KeyOf(const SDL_KeyboardEvent& event) {
  static const std::map<SDL_Keycode, Key> plain = {
      {SDLK_ESCAPE, Key::Back},     {SDLK_AC_BACK, Key::Back},        {SDLK_RETURN, Key::Return},
      {SDLK_KP_ENTER, Key::Return}, {SDLK_BACKSPACE, Key::Backspace}, {SDLK_DELETE, Key::Delete},
      {SDLK_LEFT, Key::Left},       {SDLK_RIGHT, Key::Right},         {SDLK_UP, Key::Up},
      {SDLK_DOWN, Key::Down},       {SDLK_HOME, Key::Home},           {SDLK_END, Key::End},
      {SDLK_TAB, Key::Tab}};
  static const std::map<SDL_Keycode, Key> withControl = {
      {SDLK_c, Key::Copy}, {SDLK_v, Key::Paste}, {SDLK_x, Key::Cut}, {SDLK_a, Key::SelectAll}};
  // Control, or Command on a Mac, switches to the other table altogether, so Control with an arrow
  // key gives nothing.
  bool isControl = event.keysym.mod & (KMOD_CTRL | KMOD_GUI);
  const auto& keys = isControl ? withControl : plain;
  auto found = keys.find(event.keysym.sym);
  if (found == keys.end()) return {};
  // Holding a key repeats it while one writes, but closes one window only.
  bool isOnce = found->second == Key::Back || found->second == Key::Return;
  if (event.repeat && isOnce) return {};
  return found->second;
}

// A finger that is down while the window goes away never comes up again.
void CancelPointers(std::vector<InputEvent>& events) {
  State& state = The();
  if (state.isMouseDown) events.push_back({.kind = InputEvent::PointerCancel, .finger = 0});
  for (auto& [id, number] : state.fingers)
    events.push_back({.kind = InputEvent::PointerCancel, .finger = number});
  // Forgetting them makes a late release harmless: the mouse is no longer down and the finger no
  // longer known, so neither makes an event after its cancel.
  state.isMouseDown = false;
  state.fingers.clear();
}

void TranslateMouse(const SDL_Event& event, std::vector<InputEvent>& events) {
  State& state = The();
  // Touches report themselves, so the mouse events made from them would count twice.
  if (event.type == SDL_MOUSEMOTION) {
    if (event.motion.which == SDL_TOUCH_MOUSEID) return;
    events.push_back(
        {.kind = InputEvent::PointerMove, .position = FromMouse(event.motion.x, event.motion.y)});
  } else if (event.type == SDL_MOUSEWHEEL) {
    if (event.wheel.which == SDL_TOUCH_MOUSEID) return;
    // A flipped wheel reports the opposite sign, which is turned back, so a direction means the
    // same on either setting.
    float steps =
        event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -event.wheel.preciseY : event.wheel.preciseY;
    Vector2 position = FromMouse(event.wheel.mouseX, event.wheel.mouseY);
    // A purely sideways turn has no vertical steps and makes no event.
    if (steps != 0) events.push_back({.kind = InputEvent::Wheel, .position = position, .steps = steps});
  } else if (event.button.which != SDL_TOUCH_MOUSEID && event.button.button == SDL_BUTTON_LEFT) {
    bool isDown = event.type == SDL_MOUSEBUTTONDOWN;
    // Drops a second press, and the release that follows a cancel: after the window lost its
    // focus, `isMouseDown` is already false.
    if (isDown == state.isMouseDown) return;
    state.isMouseDown = isDown;
    events.push_back({.kind = isDown ? InputEvent::PointerDown : InputEvent::PointerUp,
                      .position = FromMouse(event.button.x, event.button.y)});
  }
}

void TranslateTouch(const SDL_Event& event, std::vector<InputEvent>& events) {
  // The counterpart to the mouse: touches that SDL makes from mouse events are left out, since the
  // mouse reports itself.
  if (event.tfinger.touchId == SDL_MOUSE_TOUCHID) return;
  bool isKnown = The().fingers.count(event.tfinger.fingerId) > 0;
  // A finger that was cancelled may go on moving on the glass. It counts again when it comes down
  // anew.
  if (!isKnown && event.type != SDL_FINGERDOWN) return;
  InputEvent::Kind kind = event.type == SDL_FINGERDOWN ? InputEvent::PointerDown
                          : event.type == SDL_FINGERUP ? InputEvent::PointerUp
                                                       : InputEvent::PointerMove;
  events.push_back(
      {.kind = kind, .finger = NumberOf(event.tfinger.fingerId), .position = FromTouch(event.tfinger)});
  // Only after the event is made, which still needs the finger's number; from now on another
  // finger may take it.
  if (event.type == SDL_FINGERUP) The().fingers.erase(event.tfinger.fingerId);
}

void TranslateWindow(const SDL_WindowEvent& event, std::vector<InputEvent>& events) {
  if (event.event == SDL_WINDOWEVENT_FOCUS_LOST) {
    // The cancels come first in the list, so Input has been told to end its touches before the
    // loss of focus is delivered.
    CancelPointers(events);
    events.push_back({.kind = InputEvent::FocusLost});
  } else if (event.event == SDL_WINDOWEVENT_FOCUS_GAINED) {
    events.push_back({.kind = InputEvent::FocusGained});
  } else if (event.event == SDL_WINDOWEVENT_SIZE_CHANGED) {
    events.push_back({.kind = InputEvent::Resized});
  } else if (event.event == SDL_WINDOWEVENT_EXPOSED) {
    // Goes to the renderer during the poll itself and leaves no event for Deliver.
    Renderer::Current().Forget();
  }
}

void Translate(const SDL_Event& event, std::vector<InputEvent>& events) {
  switch (event.type) {
    case SDL_MOUSEMOTION:
    case SDL_MOUSEWHEEL:
    case SDL_MOUSEBUTTONDOWN:
    case SDL_MOUSEBUTTONUP:
      return TranslateMouse(event, events);
    case SDL_FINGERDOWN:
    case SDL_FINGERMOTION:
    case SDL_FINGERUP:
      return TranslateTouch(event, events);
    case SDL_WINDOWEVENT:
      return TranslateWindow(event.window, events);
    case SDL_KEYDOWN:
      // Plain letters aren't in the table and give no key; they arrive as SDL_TEXTINPUT, already
      // composed by the keyboard layout.
      if (auto key = KeyOf(event.key)) events.push_back({.kind = InputEvent::KeyPressed, .key = *key});
      return;
    case SDL_TEXTINPUT:
      events.push_back({.kind = InputEvent::TextTyped, .text = event.text.text});
      return;
    case SDL_TEXTEDITING:
      events.push_back({.kind = InputEvent::TextComposing, .text = event.edit.text});
      return;
    case SDL_APP_WILLENTERBACKGROUND:
      // As with a lost focus, open touches end before the event that says why. If the focus went
      // first, nothing is left to cancel and this adds nothing.
      CancelPointers(events);
      events.push_back({.kind = InputEvent::EnteredBackground});
      return;
    case SDL_APP_DIDENTERFOREGROUND:
      events.push_back({.kind = InputEvent::EnteredForeground});
      return;
    case SDL_APP_LOWMEMORY:
      events.push_back({.kind = InputEvent::LowMemory});
      return;
    case SDL_RENDER_DEVICE_RESET:
      // Handled at once like the exposed window, without an event.
      Renderer::Current().Reset();
      return;
    case SDL_QUIT:
      events.push_back({.kind = InputEvent::QuitAsked});
      return;
  }
}

}  // namespace

std::vector<InputEvent> InputDevice::Poll() {
  std::vector<InputEvent> events;
  // Without a window there may still be a signal to end, which SDL makes an event as soon as the sound is
  // open.
  if (!SDL_WasInit(SDL_INIT_EVENTS)) return events;
  SDL_Event event;
  while (SDL_PollEvent(&event)) Translate(event, events);
  return events;
}

// The calls to Input merely queue and take effect in its next Update, whereas focus, resizing and
// quitting act within this loop. A quit therefore overtakes a press that stands before it in the
// list.
void InputDevice::Deliver(const std::vector<InputEvent>& events) {
  for (const InputEvent& event : events) {
    switch (event.kind) {
      case InputEvent::PointerDown:
        Input::FingerDown(event.finger, event.position);
        break;
      case InputEvent::PointerMove:
        Input::FingerMove(event.finger, event.position);
        break;
      case InputEvent::PointerUp:
        Input::FingerUp(event.finger, event.position);
        break;
      case InputEvent::PointerCancel:
        Input::FingerCancel(event.finger);
        break;
      case InputEvent::Wheel:
        Input::Wheel(event.steps, event.position);
        break;
      case InputEvent::KeyPressed:
        Input::KeyDown(event.key);
        break;
      case InputEvent::TextTyped:
        Input::Text(event.text);
        break;
      case InputEvent::TextComposing:
        Input::Composing(event.text);
        break;
      // A window that another one covers plays on.
      case InputEvent::EnteredBackground:
      case InputEvent::EnteredForeground:
        FrameLoop::SendFocus(event.kind == InputEvent::EnteredForeground);
        break;
      case InputEvent::Resized:
        Display::FitWindow();
        break;
      case InputEvent::QuitAsked:
        FrameLoop::Quit();
        break;
      case InputEvent::FocusLost:
      case InputEvent::FocusGained:
      // Nothing is done for these three here; the touches that a lost focus ends have come as
      // cancels of their own.
      case InputEvent::LowMemory:
        break;
    }
  }
}

void InputDevice::StartText(const Rect& area) {
  if (Display::IsHeadless()) return;
  // The lower bound keeps the divisions below from failing while the scale is zero.
  float scale = std::max(Display::Scale(), 0.01f);
  // The way back from FromMouse, to window units from the upper left. At scale 2 and a height of
  // 1000, an area whose top is at 160 begins at (1000 - 160) / 2 = 420, and a height of 60 becomes
  // 30.
  SDL_Rect place{static_cast<int>(area.x / scale),
                 static_cast<int>((static_cast<float>(Display::Height()) - area.Top()) / scale),
                 static_cast<int>(area.width / scale), static_cast<int>(area.height / scale)};
  // Set before the text input starts, so the place is known when a keyboard or input method opens.
  SDL_SetTextInputRect(&place);
  SDL_StartTextInput();
}

void InputDevice::StopText() {
  if (!Display::IsHeadless()) SDL_StopTextInput();
}
