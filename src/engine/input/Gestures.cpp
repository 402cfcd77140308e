/*
 * Turns the fingers' downs, moves and ups into taps, drags and pinches, and tells them to the
 * registered listeners. One finger begins as a possible tap and becomes a drag once it leaves the
 * tap's range; a second finger ends either and starts a pinch. When a pinch ends, the finger that
 * stays does nothing more until another joins it or it lifts. All of this shares one state, which
 * also keeps the last drag's speed.
 */
#include "engine/input/Gestures.h"

#include <map>

#include "engine/device/Display.h"
#include "engine/scene/Component.h"
#include "engine/scene/Time.h"
#include "engine/widgets/UiRoot.h"

namespace {

constexpr float kTapUnits = 16;       // a finger that moves no further still taps
constexpr float kWheelInches = 0.4f;  // one step of the wheel counts as this much pinching

struct Finger {
  Vector2 start, position;
};
struct Listening {
  Ref<Component> component;
  GestureListener* listener;
};
struct State {
  std::map<int, Finger> fingers;
  std::vector<Listening> listeners;
  bool dragging = false, pinching = false;
  bool tapPossible = false;
  Vector2 pinchStart;
  Vector2 lastStep;  // of a drag, within one frame
  float lastSeconds = 1;
  int lastFrame = -1;
};
State& The() {
  static auto* state = new State;
  return *state;
}

template<class Call>
void Tell(Call call) {
  // Listeners whose component is gone are removed here. The calls go over a copy, since a handler
  // may add listeners and so move the vector.
  std::erase_if(The().listeners, [](auto& entry) { return entry.component == nullptr; });
  auto listeners = The().listeners;
  for (auto& entry : listeners) {
    Component* component = entry.component;
    if (component && component->IsRunning()) call(*entry.listener);
  }
}

// Needs two fingers down. With more, the two lowest numbers count.
float Gap() {
  auto first = The().fingers.begin();
  return (first->second.position - std::next(first)->second.position).Length();
}

void MoveDrag(Vector2 position, Vector2 step) {
  State& state = The();
  // Several moves in one frame add up: steps of 5 and 7 pixels make 12. With a frame of 0.02
  // seconds and 2 pixels a unit, Speed gives 12 / (0.02 * 2) = 300 units a second.
  if (std::exchange(state.lastFrame, Time::FrameNumber()) != Time::FrameNumber()) state.lastStep = {};
  state.lastStep += step;
  state.lastSeconds = std::max(Time::UnscaledFrame(), 1e-3f);
  Tell([&](GestureListener& l) { l.OnDrag({position, step, DragGesture::Updated}); });
}

void EndDrag(Vector2 position, bool glidesOn) {
  if (!The().dragging) return;
  The().dragging = false;
  // Cleared before the listeners hear of the end, so one that asks for Speed then gets zero.
  if (!glidesOn) The().lastStep = {};
  Tell([&](GestureListener& l) { l.OnDrag({position, {}, DragGesture::Ended}); });
}

void Pinch(float change, DragGesture::Phase phase) {
  Tell([&](GestureListener& l) { l.OnPinch({The().pinchStart, change, phase}); });
}

}  // namespace

void Gestures::Add(Component* component, GestureListener* listener) {
  for (auto& known : The().listeners) {
    if (known.listener == listener && known.component == component) return;
  }
  The().listeners.push_back({component, listener});
}

bool Gestures::IsTap(Vector2 way) {
  // At 2 pixels a unit, 32 pixels still tap.
  return way.Length() <= kTapUnits * UiRoot::PixelsPerUnit();
}

Vector2 Gestures::Speed() {
  return The().lastStep / (The().lastSeconds * UiRoot::PixelsPerUnit());
}

void Gestures::FingerDown(int finger, Vector2 position) {
  State& state = The();
  state.fingers[finger] = {position, position};
  Tell([&](GestureListener& l) { l.OnFingerDown(position); });
  if (state.fingers.size() == 1) {
    state.tapPossible = true;
    Tell([&](GestureListener& l) { l.OnTap({position, TapGesture::Started}); });
  } else if (state.fingers.size() == 2) {
    state.tapPossible = false;
    EndDrag(position, false);
    state.pinching = true;
    state.pinchStart = (state.fingers.begin()->second.position + position) / 2;
    Pinch(0, DragGesture::Started);
  }
}

void Gestures::FingerMove(int finger, Vector2 position) {
  State& state = The();
  auto found = state.fingers.find(finger);
  if (found == state.fingers.end()) return;
  // The gap is measured before and after this very move, so a change of the fingers that count
  // makes no jump.
  float gap = state.pinching ? Gap() : 0;
  Vector2 step = position - found->second.position;
  found->second.position = position;
  if (state.pinching) {
    Pinch(Gap() - gap, DragGesture::Updated);
  } else if (state.dragging) {
    MoveDrag(position, step);
  } else if (state.tapPossible && !IsTap(position - found->second.start)) {
    state.tapPossible = false;
    state.dragging = true;
    // Matches no frame, so MoveDrag starts its sum anew even when another drag ended in this same
    // frame.
    state.lastFrame = -1;
    Vector2 start = found->second.start;
    Tell([&](GestureListener& l) { l.OnDrag({start, {}, DragGesture::Started}); });
    // The drag starts where the finger came down, and its first step makes up for the whole way
    // since.
    MoveDrag(position, position - start);
  }
}

void Gestures::FingerUp(int finger, Vector2 position, bool isCancelled) {
  State& state = The();
  if (state.fingers.erase(finger) == 0) return;
  if (state.pinching && state.fingers.size() < 2) {
    state.pinching = false;
    Pinch(0, DragGesture::Ended);
  }
  bool isTap = state.tapPossible && !isCancelled;
  state.tapPossible = false;
  EndDrag(position, !isCancelled);
  if (isTap) Tell([&](GestureListener& l) { l.OnTap({position, TapGesture::Recognised}); });
}

void Gestures::Wheel(float steps, Vector2 position) {
  State& state = The();
  if (state.pinching) return;
  state.pinchStart = position;
  Pinch(0, DragGesture::Started);
  // At a density of 160, one step counts as 0.4 * 160 = 64 pixels.
  Pinch(steps * kWheelInches * Display::Density(), DragGesture::Updated);
  Pinch(0, DragGesture::Ended);
}
