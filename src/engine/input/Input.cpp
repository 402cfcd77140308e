#include "engine/input/Input.h"

#include <deque>
#include <map>
#include <set>
#include <variant>

#include "engine/drawing/Camera.h"
#include "engine/input/Gestures.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Time.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"

namespace {

constexpr float kClickPixels = 12;  // a finger that moves no further still clicks
constexpr float kWheelUnits = 60;
constexpr float kHurrySeconds = 0.3f;  // nobody decides faster about what has just come up
constexpr double kWatchedSeconds = 3;  // after a tap
constexpr float kSamePlaceUnits = 40;

// What one finger pressed, until it lifts.
struct Touch {
  Vector2 start, position;
  Ref<Collider> pressed;
  Ref<Camera> camera;
  bool isDragging = false;
  bool isDropped = false;  // it taps nothing, and what it pressed hears no more of it
  ScrollDrag scroll;
};

// The place of the last tap: an impatient player taps there again.
struct LastTap {
  Vector2 position;
  double at = -10, changedAt = -10;
  double refusedAt = -10;      // another one that came too soon
  std::string tapped, shown;   // what lay there then, and lies there now
  std::string before;          // what the tap before it was for
  Ref<Collider> area, button;  // the latter, and the former, while they are there

  // Whatever lies there now isn't what he tapped.
  void Forget(double now) {
    tapped = "another";
    before.clear();
    changedAt = now;
  }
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
  std::vector<Camera*> cameras = Camera::All();
  const std::vector<Renderable*>& renderables = Renderable::All();
  for (size_t c = cameras.size(); c-- > 0;) {
    Camera* camera = cameras[c];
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

Vector2 ToUnits(const Touch& touch, Vector2 pixels) {
  Camera* camera = touch.camera;
  if (!camera) return pixels;
  return pixels * (2 * camera->orthographicSize / std::max(camera->PixelSize().y, 1.0f));
}

// What a player takes it for. A button may come to stand for something else: its words tell, or the price
// that is all it says. Other numbers only count, such as what is left of an item, and times run.
std::string Meaning(const Collider* area) {
  if (!area) return {};
  std::string meaning = std::to_string(area->InstanceId());
  auto* button = area->object->Get<Button>();
  if (!button) return meaning;
  const std::vector<Label*> captions = area->object->AllInChildren<Label>();
  const bool isPrice = captions.size() == 1 && button->lookTime > kHurrySeconds;
  for (const Label* caption : captions) {
    const std::string& text = caption->Text();
    if (text.find(':') != text.npos) continue;
    std::ranges::copy_if(text, std::back_inserter(meaning), [isPrice](unsigned char letter) {
      return isPrice || letter >= 0x80 || std::isalpha(letter);
    });
  }
  return meaning;
}

void WatchLastTap(double now) {
  LastTap& last = The().lastTap;
  if (now - last.at > kWatchedSeconds) return;
  Collider* area = Find(last.position).collider;
  std::string shown = Meaning(area);
  if (shown == last.shown) return;
  last.area = area;
  last.shown = std::move(shown);
  last.changedAt = now;
}

// Whether this has come up in the place of the last tap before anybody could see it.
bool IsHasty(const Touch& touch) {
  const LastTap& last = The().lastTap;
  const double now = Time::UnscaledNow();
  auto* button = touch.pressed ? touch.pressed->object->Get<Button>() : nullptr;
  const std::string meaning = Meaning(touch.pressed);
  if (now - last.at > kWatchedSeconds || meaning == last.tapped ||
      ToUnits(touch, touch.start - last.position).Length() >= kSamePlaceUnits) {
    return false;
  }
  // Below a reward that he has put away lies the button that he knows already.
  const double look = button && meaning != last.before ? button->lookTime : kHurrySeconds;
  // Who taps on and on hasn't looked: what has a price waits until he pauses, other things twice as long.
  if (look > kHurrySeconds) return now - std::max(last.changedAt, last.refusedAt) < look;
  return now - last.changedAt < (now - last.refusedAt < look ? 2 : 1) * look;
}

void Press(int finger, Vector2 position) {
  State& state = The();
  state.pointer = position;
  Widget::ArrangePending();
  Hit hit = Find(position);
  Touch& touch = state.touches[finger] = {position, position, hit.collider, hit.camera, false, false, {}};
  WatchLastTap(Time::UnscaledNow());  // an earlier tap of this very frame may have changed it
  if ((touch.isDropped = IsHasty(touch))) state.lastTap.refusedAt = state.lastTap.at = Time::UnscaledNow();
  if (hit.collider && hit.collider->onDrag.IsEmpty() && touch.scroll.Press(hit.collider->object)) {
    touch.isDropped = true;
  }
  Gestures::FingerDown(finger, position);
  if (touch.pressed && !touch.isDropped) hit.collider->onPress(hit.collider, hit.collider);
}

void Move(int finger, Vector2 position) {
  State& state = The();
  state.pointer = position;
  Gestures::FingerMove(finger, position);
  auto found = state.touches.find(finger);
  if (found == state.touches.end()) return;
  Touch& touch = found->second;
  Vector2 step = position - touch.position;
  touch.position = position;
  auto pressed = [&] { return touch.isDropped ? nullptr : touch.pressed.Get(); };
  if (!touch.isDragging) {
    if ((position - touch.start).Length() <= kClickPixels) return;
    touch.isDragging = true;
    state.lastTap = {};
    step = position - touch.start;
    if (Collider* area = pressed()) area->onDragStart(area, area);
  }
  const Vector2 units = ToUnits(touch, step);
  touch.scroll.Drag(units);
  if (Collider* area = pressed()) area->onDrag(area, area, units);
}

void Release(int finger, Vector2 position, bool isCancelled) {
  State& state = The();
  auto found = state.touches.find(finger);
  if (found == state.touches.end()) return;
  Touch touch = found->second;
  state.touches.erase(found);
  state.pointer = position;
  // Hidden under the finger, it can't be meant any more, and what lies behind it wasn't meant.
  const bool wasOnWidget = touch.camera != nullptr;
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
  const std::string tapped = Meaning(touch.pressed);
  LastTap tap;
  tap.position = position;
  tap.at = Time::UnscaledNow();
  tap.tapped = tap.shown = tapped;
  tap.before = std::move(state.lastTap.tapped);
  tap.area = tap.button = touch.pressed;
  state.lastTap = std::move(tap);
  Ref<Collider> selected = state.selected;
  if (touch.pressed && Find(position).collider == touch.pressed) tell(&Collider::onClick);
  // Who has pressed a button may go on writing.
  const bool isElsewhere = !touch.pressed || !touch.pressed->object->Get<Button>();
  if (selected && selected == state.selected && selected != touch.pressed && isElsewhere) {
    Input::Select(nullptr);
  }
}

TextReceiver* Receiver() {
  Collider* selected = The().selected;
  if (!selected) return nullptr;
  for (Component* component : selected->object->Components()) {
    if (auto* receiver = dynamic_cast<TextReceiver*>(component)) return receiver;
  }
  return nullptr;
}

// A wheel turns the list under it, and otherwise pinches.
void Turn(float steps, Vector2 position) {
  Collider* below = Find(position).collider;
  auto* view = below ? below->object->InParents<ScrollView>() : nullptr;
  if (!view) return Gestures::Wheel(steps, position);
  float way = -steps * kWheelUnits;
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
  WatchLastTap(Time::UnscaledNow() - Time::UnscaledFrame());  // what the last frame has shown
  std::deque<std::function<void()>> events;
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
  return touches.empty() ? UnderPointer() : touches.begin()->second.pressed.Get();
}
Collider* Input::At(Vector2 position) {
  return Find(position).collider;
}
bool Input::WasPressed(Key key) {
  return The().keys.count(key) > 0;
}

void Input::Drop(const SceneObject* object) {
  LastTap& last = The().lastTap;
  const auto isThere = [object](const Ref<Collider>& area) { return area && area->object->IsBelow(object); };
  if (isThere(last.area) || isThere(last.button)) last.Forget(Time::UnscaledNow());
  std::vector<Ref<Collider>> dropped;
  for (auto& [finger, touch] : The().touches) {
    if (touch.isDropped || !touch.pressed || !touch.pressed->object->IsBelow(object)) continue;
    touch.isDropped = true;
    dropped.push_back(touch.pressed);
  }
  for (auto event : {&Collider::onRelease, &Collider::onCancel}) {
    for (Collider* pressed : dropped) {
      if (pressed) (pressed->*event)(pressed, pressed);
    }
  }
}

void Input::WatchOn() {
  LastTap& last = The().lastTap;
  last.at = Time::UnscaledNow();
  last.Forget(last.at);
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
  if (TextReceiver* receiver = Receiver()) receiver->OnSelected(false);
  The().selected = collider;
  if (TextReceiver* receiver = Receiver()) receiver->OnSelected(true);
}
