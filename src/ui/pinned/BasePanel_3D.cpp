/*
 * Holds a panel over a scene object or a fixed point and destroys it once there is nothing active
 * to follow. Both kinds of target end in the same Init, because a point is first turned into a
 * helper object. While a camera is missing the panel neither moves nor goes.
 */
#include "ui/pinned/BasePanel_3D.h"

REGISTER_COMPONENT(BasePanel_3D)

void BasePanel_3D::OnShow(const Args& args) {
  if (args.empty()) return;
  if (auto* target = args[0].As<SceneObject>()) {
    Init(target, nullptr);
  } else if (const auto* point = args[0].As<Vector3>()) {
    Init(*point);
  }
}

void BasePanel_3D::Init(SceneObject* target, const Value& /*data*/) {
  pin.SetTarget(target);
  OnLateFrame();
}

void BasePanel_3D::Init(Vector3 targetPoint) {
  // The helper is made once, moved on later calls, and destroyed with the panel in OnDestroy.
  if (!targetPointTr) targetPointTr = SceneObject::Create("Target");
  targetPointTr->SetPosition(targetPoint);
  Init(targetPointTr, nullptr);
}

void BasePanel_3D::OnLateFrame() {
  if (!pin.HasCameras()) return;
  pin.Holds() ? pin.Place(object) : object->Destroy();
}

void BasePanel_3D::OnDestroy() {
  if (targetPointTr) targetPointTr->Destroy();
}
