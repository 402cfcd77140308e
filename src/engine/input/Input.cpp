/*
 * Queues what the fingers, wheel and keys do, and plays it at the start of the next frame against
 * the colliders that lie there then. A press finds the topmost collider and keeps it in a Touch;
 * moves and the release go to that one, while Gestures hears the same events. Beside this, LastTap
 * keeps watch on the place of the last tap: what changes there rests for a while, and a press on
 * it is dropped. Handlers may destroy objects or select others, so colliders are held as Ref and
 * looked at again after calls.
 */
#include "engine/input/Input.h"

#include <algorithm>
#include <deque>
#include <map>
#include <set>
#include <variant>

#include "engine/drawing/Camera.h"
#include "engine/input/Gestures.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Dimmed.h"
#include "engine/widgets/ScrollView.h"

namespace {

constexpr float kWheelUnits = 60;
constexpr float kLookSeconds = 0.3f, kCostlySeconds = 1, kMoneySeconds = 1.5f;
constexpr float kSamePlaceUnits = 40;
constexpr float kFadeSeconds = 0.1f;
constexpr float kDimmedAlpha = 0.55f;
constexpr float kLargestButton = 220;  // units; a larger one is a page that can be tapped
// Stands for no last tap, and is too far off for any press to count as near it.
constexpr Vector2 kNowhere{-1e6f, -1e6f};

// What one finger pressed, until it lifts.
struct Touch {
  Vector2 start, position;
  Ref<Collider> pressed;
  Ref<Camera> camera;
  bool isDragging = false;
  bool isDropped = false;  // it taps nothing, and what it pressed hears no more of it
  ScrollDrag scroll;
};

// An impatient player taps there again.
struct LastTap {
  Vector2 position = kNowhere;
  Ref<Collider> tapped, shown;  // what he meant, and what lies there now
  // Long enough ago that nothing rests, as the longest of the times above is 1.5 seconds.
  double changedAt = -10;
};

struct State {
  std::deque<std::function<void()>> waiting;
  std::map<int, Touch> touches;
  Vector2 pointer;
  std::set<Key> keys;
  Ref<Collider> selected;
  LastTap lastTap;
};
State& The() {
  static auto* state = new State;
  return *state;
}

struct Hit {
  Collider* collider = nullptr;
  Camera* camera = nullptr;
};

// The cameras are asked from the topmost down, and their panels likewise.
Hit Find(Vector2 position) {
  const std::vector<Camera*>& cameras = Camera::All();
  const std::vector<Renderable*>& renderables = Renderable::All();
  for (size_t c = cameras.size(); c-- > 0;) {
    Camera* camera = cameras[c];
    // A camera with a target of its own takes no touches.
    if (camera->target) continue;
    Vector3 world = camera->ScreenToWorld({position.x, position.y, 0});
    for (size_t r = renderables.size(); r-- > 0;) {
      Renderable* renderable = renderables[r];
      if (!(camera->layers & LayerMask(renderable->object->Layer())) ||
          !renderable->Class().IsA(Panel::StaticClass())) {
        continue;
      }
      auto* panel = static_cast<Panel*>(renderable);
      const std::vector<Collider*>& colliders = panel->Colliders();
      for (size_t i = colliders.size(); i-- > 0;) {
        if (colliders[i]->Contains(world) && Panel::ShowsPoint(colliders[i]->object, world)) {
          return {colliders[i], camera};
        }
      }
    }
  }
  return {};
}

Vector2 ToUnits(const Camera* camera, Vector2 pixels) {
  if (!camera) return pixels;
  // The orthographic size is half the visible height: with a size of 5 and 1000 pixels, 100 pixels
  // are 100 * 10 / 1000 = 1 unit. The lower bound of one pixel avoids dividing by zero.
  return pixels * (2 * camera->orthographicSize / std::max(camera->PixelSize().y, 1.0f));
}

Button* ButtonAt(const Collider* area) {
  return area ? area->object->Get<Button>() : nullptr;
}

bool IsCostly(const Button* button) {
  return button && button->lookTime >= kCostlySeconds;
}

// None is the bare scene, which isn't the same as what has gone.
bool IsThat(const Ref<Collider>& known, const Collider* area) {
  // A Ref whose collider has gone also equals null, so WasSet tells it from one that never held
  // any.
  return known == area && known.WasSet() == (area != nullptr);
}

void WatchLastTap(double now) {
  LastTap& last = The().lastTap;
  if (last.position == kNowhere) return;
  Collider* area = Find(last.position).collider;
  // As long as the same thing lies there, `changedAt` stays and the rest runs out.
  if (IsThat(last.shown, area)) return;
  last.shown = area;
  last.changedAt = now;
}

bool IsResting(const Collider* area) {
  const LastTap& last = The().lastTap;
  const Button* button = ButtonAt(area);
  if (IsThat(last.tapped, area) && !IsCostly(button)) return false;  // the same again
  // With a lookTime of 0.8, a button that appeared at 10.0 still rests at 10.5 and takes a tap at
  // 10.9. What has no button rests 0.3 seconds.
  return Time::UnscaledNow() - last.changedAt < (button ? button->lookTime : kLookSeconds);
}

bool IsResting(const Hit& hit, Vector2 position) {
  const LastTap& last = The().lastTap;
  // A wide button counts wherever it is pressed, even far from the last tap; anything else counts
  // within 40 units of it.
  const bool isThere = (hit.collider && hit.collider == last.shown) ||
                       ToUnits(hit.camera, position - last.position).Length() < kSamePlaceUnits;
  return isThere && IsResting(hit.collider);
}

// Before the events of a frame: a question that they open over a blurred picture of the screen shows it
// awake.
void DimWhatRests() {
  const Collider* area = The().lastTap.shown;
  const Button* button = ButtonAt(area);
  const Widget* widget = button && button->IsUsable() ? button->Get<Widget>() : nullptr;
  if (widget && widget->Height() > kLargestButton) widget = nullptr;
  static float part = 0;
  // Another widget starts undimmed instead of taking over the fade of the one before.
  if (widget != Dimmed::widget) part = 0;
  const float step = Time::UnscaledFrame() / kFadeSeconds;
  part = Clamp01(part + (widget && IsResting(area) ? step : -step));
  Dimmed::widget = widget;
  // Halfway through the fade, part 0.5 gives 1 - 0.5 * 0.45 = 0.775; a full part gives 0.55.
  Dimmed::alpha = 1 - part * (1 - kDimmedAlpha);
}

void Press(int finger, Vector2 position) {
  State& state = The();
  state.pointer = position;
  // Brings pending layout up to date, so that Find tests the places the widgets really have.
  Widget::ArrangePending();
  Hit hit = Find(position);
  Touch& touch = state.touches[finger] = {position, position, hit.collider, hit.camera, false, false, {}};
  const double now = Time::UnscaledNow();
  WatchLastTap(now);  // an earlier tap of this very frame may have changed it
  touch.isDropped = IsResting(hit, position);
  const Button* button = ButtonAt(hit.collider);
  // A press that comes too early starts the rest again, so taps one second apart don't get through
  // the 1.5 seconds; a pause does.
  if (touch.isDropped && button && button->lookTime >= kMoneySeconds) state.lastTap.changedAt = now;
  // A collider that handles drags itself keeps them from the list around it. When the list claims
  // the press, it taps nothing.
  if (hit.collider && hit.collider->onDrag.IsEmpty() && touch.scroll.Press(hit.collider->object)) {
    touch.isDropped = true;
  }
  Gestures::FingerDown(finger, position);
  // Asked again through the Ref, because a gesture listener may just have destroyed the collider.
  if (touch.pressed && !touch.isDropped) hit.collider->onPress(hit.collider, hit.collider);
}

void Move(int finger, Vector2 position) {
  State& state = The();
  // Moves without a touch count as well: a mouse moves the pointer with its button up.
  state.pointer = position;
  Gestures::FingerMove(finger, position);
  auto found = state.touches.find(finger);
  if (found == state.touches.end()) return;
  Touch& touch = found->second;
  Vector2 step = position - touch.position;
  touch.position = position;
  auto pressed = [&] { return touch.isDropped ? nullptr : touch.pressed.Get(); };
  if (!touch.isDragging) {
    if (Gestures::IsTap(position - touch.start)) return;
    touch.isDragging = true;
    // Whatever a drag brings to the old place needn't rest.
    if (!touch.isDropped) state.lastTap = {};
    // Up to here the small moves were held back, so the first step covers the whole way from the
    // start.
    step = position - touch.start;
    if (Collider* area = pressed()) area->onDragStart(area, area);
  }
  const Vector2 units = ToUnits(touch.camera, step);
  // The list follows even a dropped touch; just the collider hears no more.
  touch.scroll.Drag(units);
  if (Collider* area = pressed()) area->onDrag(area, area, units);
}

void Release(int finger, Vector2 position, bool isCancelled) {
  State& state = The();
  auto found = state.touches.find(finger);
  if (found == state.touches.end()) return;
  // Copied and taken out before anyone is told, so handlers already see the finger lifted and may
  // change the map.
  Touch touch = found->second;
  state.touches.erase(found);
  state.pointer = position;
  // Hidden under the finger, it can't be meant any more, and what lies behind it wasn't meant.
  const bool wasOnWidget = touch.camera != nullptr;
  // A dropped touch that has become a drag isn't cancelled, so a list or gesture may still glide
  // on. On the bare scene there is no camera and nothing that could have been hidden.
  isCancelled = isCancelled || (touch.isDropped && !touch.isDragging) ||
                (wasOnWidget && !(touch.pressed && touch.pressed->IsRunning()));
  Gestures::FingerUp(finger, position, isCancelled);
  touch.scroll.Release();
  auto tell = [&](Event<Collider*> Collider::*event) {
    Collider* pressed = touch.isDropped ? nullptr : touch.pressed.Get();
    if (pressed) (pressed->*event)(pressed, pressed);
  };
  tell(&Collider::onRelease);
  if (touch.isDragging) tell(&Collider::onDragEnd);
  if (isCancelled) return tell(&Collider::onCancel);
  if (touch.isDragging || touch.isDropped) return;
  // Noted before onClick, so that whatever the click changes in this place is seen as a change and
  // rests. A costly button rests from its own tap on, hence the current time.
  state.lastTap = {position, touch.pressed, touch.pressed,
                   IsCostly(ButtonAt(touch.pressed)) ? Time::UnscaledNow() : -10};
  Ref<Collider> selected = state.selected;
  // Looked up anew: a finger that lifts over something else clicks nothing.
  if (touch.pressed && Find(position).collider == touch.pressed) tell(&Collider::onClick);
  // Who has pressed a button may go on writing.
  const bool isElsewhere = !ButtonAt(touch.pressed);
  // If the click itself has selected something, that choice stays.
  if (selected && selected == state.selected && selected != touch.pressed && isElsewhere) {
    Input::Select(nullptr);
  }
}

TextReceiver* Receiver() {
  Collider* selected = The().selected;
  if (!selected) return nullptr;
  for (Component* component : selected->object->Components()) {
    // TextReceiver isn't a Component, so the cast has to go across the object's own type.
    if (auto* receiver = dynamic_cast<TextReceiver*>(component)) return receiver;
  }
  return nullptr;
}

// A wheel turns the list under it, and otherwise pinches.
void Turn(float steps, Vector2 position) {
  Collider* below = Find(position).collider;
  auto* view = below ? below->object->InParents<ScrollView>() : nullptr;
  if (!view) return Gestures::Wheel(steps, position);
  // The list moves under the pointer, so the place of the last tap means nothing any more.
  The().lastTap = {};
  float way = -steps * kWheelUnits;
  // Played as a short drag of 60 units a step: a step of 1 moves a vertical list by -60 in y and a
  // horizontal one by 60 in x.
  view->Press(true);
  view->Drag(view->movement == Movement::Horizontal ? Vector2{-way, 0} : Vector2{0, way});
  view->Press(false);
}

void Later(std::function<void()> event) {
  The().waiting.push_back(std::move(event));
}

}  // namespace

void Input::FingerDown(int finger, Vector2 position) {
  Later([=] { Press(finger, position); });
}
void Input::FingerMove(int finger, Vector2 position) {
  Later([=] { Move(finger, position); });
}
void Input::FingerUp(int finger, Vector2 position) {
  Later([=] { Release(finger, position, false); });
}
void Input::FingerCancel(int finger) {
  // The pointer is read when the event runs, so moves queued before it are counted in.
  Later([=] { Release(finger, The().pointer, true); });
}
void Input::Wheel(float steps, Vector2 position) {
  Later([=] { Turn(steps, position); });
}
void Input::KeyDown(Key key) {
  Later([=] {
    The().keys.insert(key);
    if (TextReceiver* receiver = Receiver()) receiver->OnKey(key);
  });
}
void Input::Text(std::string typed) {
  Later([=] {
    if (TextReceiver* receiver = Receiver()) receiver->OnText(typed);
  });
}
void Input::Composing(std::string text) {
  Later([=] {
    if (TextReceiver* receiver = Receiver()) receiver->OnComposing(text);
  });
}

void Input::Update() {
  State& state = The();
  state.keys.clear();
  // A change was on the screen one frame ago already, so its rest is counted from then.
  WatchLastTap(Time::UnscaledNow() - Time::UnscaledFrame());  // what the last frame has shown
  DimWhatRests();
  std::deque<std::function<void()>> events;
  // Events that a handler adds go into the emptied queue and wait for the next frame, so this loop
  // ends.
  events.swap(state.waiting);
  for (auto& event : events) Log::Guard("the answer to a touch or key", event);
}

int Input::TouchCount() {
  return static_cast<int>(The().touches.size());
}
Vector2 Input::PointerPosition() {
  return The().pointer;
}
Collider* Input::UnderPointer() {
  return At(The().pointer);
}
Collider* Input::Touched() {
  const std::map<int, Touch>& touches = The().touches;
  // With several fingers down, the one with the lowest number counts.
  return touches.empty() ? UnderPointer() : touches.begin()->second.pressed.Get();
}
Collider* Input::At(Vector2 position) {
  return Find(position).collider;
}
bool Input::WasPressed(Key key) {
  return The().keys.count(key) > 0;
}

void Input::Drop(const SceneObject* object) {
  const Collider* shown = The().lastTap.shown;
  if (shown && shown->object->IsBelow(object)) WatchOn();
  std::vector<Ref<Collider>> dropped;
  for (auto& [finger, touch] : The().touches) {
    if (touch.isDropped || !touch.pressed || !touch.pressed->object->IsBelow(object)) continue;
    // Marked before any handler runs; the later release of the finger then reaches neither
    // onRelease nor onClick.
    touch.isDropped = true;
    dropped.push_back(touch.pressed);
  }
  // All of them hear onRelease before the first hears onCancel. A collider that a handler destroys
  // on the way is skipped, as its Ref turns null.
  for (auto event : {&Collider::onRelease, &Collider::onCancel}) {
    for (Collider* pressed : dropped) {
      if (pressed) (pressed->*event)(pressed, pressed);
    }
  }
}

void Input::WatchOn() {
  // Without this the same button would pass as tapped again and take the next tap at once.
  The().lastTap.tapped = nullptr;
  The().lastTap.changedAt = Time::UnscaledNow();
}

Vector3 Input::PointerOnUI() {
  Camera* camera = Camera::OfLayer(LayerUI);
  Vector2 pointer = The().pointer;
  return camera ? camera->ScreenToWorld({pointer.x, pointer.y, 0}) : Vector3(pointer);
}

Collider* Input::Selected() {
  return The().selected;
}

void Input::Select(Collider* collider) {
  if (The().selected == collider) return;
  // Has to come before the change, since Receiver looks up whoever is selected at that moment.
  if (TextReceiver* receiver = Receiver()) receiver->OnSelected(false);
  The().selected = collider;
  if (TextReceiver* receiver = Receiver()) receiver->OnSelected(true);
}
