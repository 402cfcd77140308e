/*
 * Keeps the list of enabled cameras, converts points between world, viewport and pixels, and draws
 * what each camera sees. OnEnable and OnDisable maintain the list, and All puts it in order before
 * Main, OfLayer and DrawAll walk it. DrawAll runs the cameras with a target first, then opens the
 * screen on the canvas and runs the others inside it, so Draw opens a canvas layer itself only for
 * a target. The conversions take their scale from HalfHeight.
 */
#include "engine/drawing/Camera.h"

#include <algorithm>

#include "engine/drawing/Canvas.h"
#include "engine/widgets/Panel.h"

REGISTER_COMPONENT(Camera)

namespace {
std::vector<Camera*>& Cameras() {
  // Allocated once and never freed, so a camera that is disabled during program exit still finds
  // the list.
  static auto* cameras = new std::vector<Camera*>;
  return *cameras;
}

struct LayerName {
  std::string_view name;
  Layer layer;
};
constexpr LayerName kLayerNames[] = {
    {"Default", LayerDefault},
    {"UI", LayerUI},
    {"3DUI", Layer3DUI},
    {"WorldGround", LayerWorldGround},
    {"WorldItem", LayerWorldItem},
    {"WorldPoint", LayerWorldPoint},
    {"WorldScreenBound", LayerWorldScreenBound},
    {"RTModel", LayerRTModel},
    {"CityFloor", LayerCityFloor},
    {"CityBound", LayerCityBound},
};
}  // namespace

int LayerByName(std::string_view name) {
  for (const LayerName& known : kLayerNames) {
    if (known.name == name) return known.layer;
  }
  return -1;
}

bool Ray::MeetsGround(Vector3& point, float height) const {
  if (std::abs(direction.y) < 1e-6f) return false;
  // Counted in lengths of direction: from y = 10 with direction.y = -0.5, height 0 is met at
  // distance 20.
  float distance = (height - origin.y) / direction.y;
  point = origin + direction * distance;
  return true;
}

void Camera::OnEnable() {
  Cameras().push_back(this);
}

void Camera::OnDisable() {
  std::erase(Cameras(), this);
}

const std::vector<Camera*>& Camera::All() {
  auto& cameras = Cameras();
  // Sorting takes memory, and this is asked several times a frame.
  if (!std::ranges::is_sorted(cameras, {}, &Camera::order)) {
    // Stable, so that cameras of equal order keep their places and don't swap from frame to frame.
    std::ranges::stable_sort(cameras, {}, &Camera::order);
  }
  return cameras;
}

Camera* Camera::Main() {
  for (Camera* camera : All()) {
    if (!camera->target && camera->layers & LayerMask(LayerDefault)) return camera;
  }
  return nullptr;
}

Camera* Camera::OfLayer(int layer) {
  for (Camera* camera : All()) {
    if (!camera->target && camera->layers & LayerMask(layer)) return camera;
  }
  return Main();
}

Vector2 Camera::PixelSize() const {
  if (target) return {static_cast<float>(target->Width()), static_cast<float>(target->Height())};
  return {static_cast<float>(Canvas::Main().Width()), static_cast<float>(Canvas::Main().Height())};
}

float Camera::Aspect() const {
  Vector2 size = PixelSize();
  return size.y > 0 ? size.x / size.y : 1;
}

float Camera::HalfHeight(float distance) const {
  if (fieldOfView <= 0) return orthographicSize;
  // fieldOfView * kPi / 360 is half the angle in radians: 60 degrees at distance 10 give 10 *
  // tan(30°), about 5.77. The lower bound keeps WorldToViewport from dividing by zero or a
  // negative height for points at or behind the camera.
  return std::max(distance, kNearest) * std::tan(fieldOfView * kPi / 360);
}

Vector3 Camera::WorldToScreen(Vector3 world) const {
  Vector3 view = WorldToViewport(world);
  Vector2 size = PixelSize();
  return {view.x * size.x, view.y * size.y, view.z};
}

Vector3 Camera::WorldToViewport(Vector3 world) const {
  Vector3 offset = world - object->Position();
  const Matrix& view = object->World();
  const float distance = offset.Dot(view.z.Normalized()), height = HalfHeight(distance);
  float x = offset.Dot(view.x.Normalized()) / (height * Aspect());
  float y = offset.Dot(view.y.Normalized()) / height;
  // Maps -1 to 1 onto 0 to 1: with orthographicSize 5, a point 2.5 above the axis has y = 0.5 and
  // lands at 0.75.
  return {x / 2 + 0.5f, y / 2 + 0.5f, distance};
}

Vector3 Camera::ScreenToWorld(Vector3 screen) const {
  Vector2 size = PixelSize();
  // World units per pixel at that depth: orthographicSize 5 on 1000 rows gives 0.01.
  float unit = 2 * HalfHeight(screen.z) / std::max(size.y, 1.0f);
  const Matrix& view = object->World();
  return view.origin + view.x.Normalized() * ((screen.x - size.x / 2) * unit) +
         view.y.Normalized() * ((screen.y - size.y / 2) * unit) + view.z.Normalized() * screen.z;
}

Ray Camera::ScreenRay(Vector2 screen) const {
  const Vector3 origin = ScreenToWorld({screen.x, screen.y, 0});
  if (fieldOfView <= 0) return {origin, object->World().z.Normalized()};
  // Depth 1 lies beyond kNearest, so HalfHeight doesn't clamp it and the direction is exact.
  return {object->Position(), (ScreenToWorld({screen.x, screen.y, 1}) - object->Position()).Normalized()};
}

void Camera::Draw() {
  Canvas& canvas = Canvas::Main();
  if (target) canvas.Begin(target, {0, 0, 0, 0});
  Painter painter(canvas, *this);

  struct Item {
    Renderable* renderable;
    float distance;
  };
  static std::vector<Item> items;  // kept for its memory; drawing doesn't nest
  items.clear();
  for (Renderable* renderable : Renderable::All()) {
    if (!(layers & LayerMask(renderable->object->Layer()))) continue;
    // What cameras above it draw stands on top of the full screen.
    if (!target && order == lowestDrawn && renderable->SortingOrder() < lowestSorting) continue;
    items.push_back({renderable, painter.Distance(renderable->object->Position())});
  }
  // Lower sorting orders come first, and within one order the farther things, so that nearer ones
  // cover them.
  std::stable_sort(items.begin(), items.end(), [](const Item& a, const Item& b) {
    int orderA = a.renderable->SortingOrder(), orderB = b.renderable->SortingOrder();
    return orderA != orderB ? orderA < orderB : a.distance > b.distance;
  });
  for (const Item& item : items) {
    int clips = Panel::PushClips(painter, *item.renderable);
    item.renderable->Draw(painter);
    while (clips-- > 0) canvas.PopClip();
  }
  if (target) canvas.End();
}

void Camera::DrawAll() {
  // A copy, because All returns the live list, which changes when a camera is enabled or disabled.
  std::vector<Camera*> cameras = All();
  for (Camera* camera : cameras) {
    if (camera->target) camera->Draw();
  }
  Canvas::Main().Begin(nullptr, {0, 0, 0, 1});
  for (Camera* camera : cameras) {
    if (!camera->target && camera->order >= lowestDrawn) camera->Draw();
  }
  Canvas::Main().End();
}
