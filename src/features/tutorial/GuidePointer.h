// A finger over something that the player shall tap: a control, a building, anything with a place.
#pragma once

#include "engine/widgets/Widget.h"

class GuidePointer : public Component {
  COMPONENT(GuidePointer, Component, effect_pos, finger)
 public:
  void Follow(SceneObject* newTarget);
  SceneObject* Target() const { return target; }
  Vector3 FingerPlace() const;  // where its finger rests, among the pointer's siblings
  bool Holds() const { return target && target->IsActive(); }

 protected:
  void OnStart() override;
  void OnLateFrame() override { Place(); }

 private:
  void Place();
  SceneObject* effect_pos = nullptr;  // mirrored where the finger would leave the screen
  Widget* finger = nullptr;
  Ref<SceneObject> target;
};
