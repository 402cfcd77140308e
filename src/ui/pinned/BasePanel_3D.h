// A panel over a point of the city or of the world map. It goes when its target goes.
#pragma once

#include "ui/BaseUI.h"
#include "ui/pinned/Pin.h"

class BasePanel_3D : public BaseUI {
  COMPONENT(BasePanel_3D, BaseUI)
 public:
  // The first parameter is the target: an object of the scene, or a point.
  void OnShow(const Args& args) override;
  virtual void Init(SceneObject* target, const Value& data);
  void Init(Vector3 targetPoint);
  SceneObject* Target3D() const { return pin.Target(); }

 protected:
  void OnLateFrame() override;
  void OnDestroy() override;

 private:
  Pin pin;
  Ref<SceneObject> targetPointTr;
};
