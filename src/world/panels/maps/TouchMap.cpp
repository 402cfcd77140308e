/*
 * Moves and scales a map under a drag or a pinch while holding it to its window, the parent
 * widget. Each change of place made here ends in MoveTo, which keeps the map's edges out of view
 * and then calls onMoved. A change of scale goes through SetZoom, which calls MoveTo itself.
 */
#include "world/panels/maps/TouchMap.h"

#include <algorithm>

#include "engine/device/Display.h"
#include "engine/input/Input.h"
#include "engine/widgets/UiRoot.h"

REGISTER_COMPONENT(TouchMap)

void TouchMap::OnEnable() {
  Widget::OnEnable();
  Gestures::Add(this, this);
}

Vector2 TouchMap::View() const {
  auto* window = object->Parent()->Get<Widget>();
  return window ? Vector2(static_cast<float>(window->Width()), static_cast<float>(window->Height()))
                : Vector2();
}

Rect TouchMap::Seen() const {
  const Vector2 view = View() / Zoom(), middle = -Vector2(object->LocalPosition()) / Zoom();
  return {middle.x - view.x / 2, middle.y - view.y / 2, view.x, view.y};
}

void TouchMap::MoveTo(Vector2 position) {
  const Vector2 view = View();
  auto held = [](float at, float size, float window) {
    // A map 1800 wide in a window of 1000 may go 400 either way; one smaller than the window stays
    // in the middle.
    const float room = std::max(size - window, 0.0f) / 2;
    return std::clamp(at, -room, room);
  };
  object->SetLocalPosition({held(position.x, static_cast<float>(Width()) * Zoom(), view.x),
                            held(position.y, static_cast<float>(Height()) * Zoom(), view.y)});
  if (onMoved) onMoved();
}

// The fixed point of the window keeps its place of the map.
void TouchMap::SetZoom(float zoom, Vector2 fixed) {
  const Vector2 view = View();
  const float covering = std::max(view.x / static_cast<float>(std::max(Width(), 1)),
                                  view.y / static_cast<float>(std::max(Height(), 1)));
  const float least = std::max(minScale, covering), before = Zoom();
  // The scale that just fills the window may exceed maxScale. The upper limit then rises with it,
  // as std::clamp needs its limits in order.
  zoom = std::clamp(zoom, least, std::max(maxScale, least));
  // The scale is set first, since MoveTo works out its limits from Zoom().
  object->SetLocalScale({zoom, zoom, 1});
  MoveTo(fixed - (fixed - Vector2(object->LocalPosition())) * (zoom / before));
}

void TouchMap::Center(Vector2 place) {
  // Sizes must be settled before limits are worked out from them. SetZoom with the present zoom
  // then applies the limits, and may change the zoom that the last line reads.
  Widget::ArrangePending();
  SetZoom(Zoom(), {});
  MoveTo(-place * Zoom());
}

// ---- fingers

bool TouchMap::IsAt(Vector2 pixel) const {
  const Collider* touched = Input::At(pixel);
  return touched && touched->object->IsBelow(object);
}

void TouchMap::OnDrag(const DragGesture& drag) {
  if (drag.phase == DragGesture::Started) isHeld = IsAt(drag.position);
  if (isHeld && drag.phase == DragGesture::Updated) {
    MoveTo(Vector2(object->LocalPosition()) + drag.step / UiRoot::PixelsPerUnit());
  }
}

void TouchMap::OnPinch(const PinchGesture& pinch) {
  if (pinch.phase == DragGesture::Started) isHeld = IsAt(pinch.startPosition);
  if (!isHeld || pinch.phase != DragGesture::Updated) return;
  constexpr float kInch = 2.54f;
  // At a density of 320, 160 pixels are half an inch or 1.27 centimetres, which adds 1.27 to the
  // zoom at a speed of 1.
  const float moved = pinch.gapChange / Display::Density() * kInch;
  const Vector2 middle(static_cast<float>(Display::Width()) / 2, static_cast<float>(Display::Height()) / 2);
  const Vector2 window = Vector2(object->Parent()->Position());
  SetZoom(Zoom() + moved * zoomSpeed, (pinch.startPosition - middle) / UiRoot::PixelsPerUnit() - window);
}
