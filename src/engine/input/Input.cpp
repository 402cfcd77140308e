#include "engine/input/Input.h"

#include <deque>
#include <map>
#include <set>
#include <variant>

#include "engine/drawing/Camera.h"
#include "engine/input/Gestures.h"
#include "engine/scene/FrameLoop.h"
#include "engine/widgets/ScrollView.h"

namespace {

constexpr float kClickPixels = 12;  // a finger that moves no further still clicks
constexpr float kWheelUnits = 60;

// What one finger pressed, until it lifts.
struct Touch {
  Vector2 start, position;
  Ref<Collider> pressed;
  Ref<Camera> camera;
  bool isDragging = false;
  ScrollDrag scroll;
};

struct State {
  std::deque<std::function<void()>> waiting;
  std::map<int, Touch> touches;
  Vector2 pointer;
  bool pressBegan = false;
  std::set<Key> keys;
  Ref<Collider> selected;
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

void Press(int finger, Vector2 position) {
  State& state = The();
  state.pointer = position;
  state.pressBegan = true;
  Widget::ArrangePending();
  Hit hit = Find(position);
  state.touches[finger] = {position, position, hit.collider, hit.camera, false, {}};
  if (hit.collider && hit.collider->onDrag.IsEmpty()) {
    state.touches[finger].scroll.Press(hit.collider->object);
  }
  if (state.selected != hit.collider) Input::Select(nullptr);
  Gestures::FingerDown(finger, position);
  if (hit.collider && state.touches[finger].pressed) hit.collider->onPress(hit.collider, hit.collider);
}

void Move(int finger, Vector2 position) {
  State& state = The();
  state.pointer = position;
  Gestures::FingerMove(finger, position);
  auto found = state.touches.find(finger);
  if (found == state.touches.end()) return;
  Vector2 step = position - found->second.position;
  found->second.position = position;
  Collider* pressed = found->second.pressed;
  if (!pressed) return;
  if (!found->second.isDragging) {
    if ((position - found->second.start).Length() <= kClickPixels) return;
    found->second.isDragging = true;
    step = position - found->second.start;
    pressed->onDragStart(pressed, pressed);
    if (!(pressed = found->second.pressed)) return;
  }
  Vector2 units = ToUnits(found->second, step);
  found->second.scroll.Drag(units);
  pressed->onDrag(pressed, pressed, units);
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
  isCancelled = isCancelled || (wasOnWidget && !(touch.pressed && touch.pressed->IsRunning()));
  Gestures::FingerUp(finger, position, isCancelled);
  touch.scroll.Release();
  auto tell = [&](Event<Collider*> Collider::*event) {
    if (Collider* pressed = touch.pressed) (pressed->*event)(pressed, pressed);
  };
  tell(&Collider::onRelease);
  if (touch.isDragging) tell(&Collider::onDragEnd);
  if (isCancelled) {
    tell(&Collider::onCancel);
  } else if (!touch.isDragging && touch.pressed && Find(position).collider == touch.pressed) {
    tell(&Collider::onClick);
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
  state.pressBegan = false;
  state.keys.clear();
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
bool Input::PressBegan() {
  return The().pressBegan;
}
bool Input::WasPressed(Key key) {
  return The().keys.count(key) > 0;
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
