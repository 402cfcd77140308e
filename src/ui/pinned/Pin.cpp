/*
 * Projects a target through the camera that sees it and puts an interface object at the same
 * screen point for the camera that draws it. SetTarget picks the first camera by the target's
 * layer, and Place skips the work while nothing has moved. Callers must check HasCameras and Holds
 * before Place, which uses both cameras and the target unchecked.
 */
#include "ui/pinned/Pin.h"

#include "ui/UIManager.h"

namespace {
constexpr float kNearZoom = 0.8f, kFarZoom = 1.4f;
}

void Pin::ShowZoom(float fraction) {
  UIManager::instance()._3DParent()->Get<UiRoot>()->SetZoom(Lerp(kNearZoom, kFarZoom, fraction));
}

void Pin::SetTarget(SceneObject* value) {
  target = value;
  tCamera = value ? Camera::OfLayer(value->Layer()) : nullptr;
  seen = {};
}

Camera* Pin::TCamera() {
  if (!tCamera) tCamera = Camera::Main();
  return tCamera;
}

Camera* Pin::MCamera() {
  if (!mCamera) mCamera = &UIManager::instance().Camera_3D();
  return mCamera;
}

bool Pin::HasCameras() {
  return MCamera() && TCamera();
}

void Pin::Place(SceneObject* object) {
  Camera *from = TCamera(), *to = MCamera();
  auto now = [&] {
    return Seen{target->PlacementVersion(),
                from->object->PlacementVersion(),
                to->object->PlacementVersion(),
                object->PlacementVersion(),
                from->orthographicSize,
                to->orthographicSize,
                to->PixelSize()};
  };
  if (seen == now()) return;
  Vector3 point = from->WorldToScreen(target->Position());
  object->SetPosition(to->ScreenToWorld({point.x, point.y, 0}));
  // Read again after the move, since the object's own version is part of it; the values from
  // before could make the next call place it again.
  seen = now();
}
