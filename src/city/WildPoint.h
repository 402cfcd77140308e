// Marks the spot outside the city to which the camera goes for the monsters there.
#pragma once

#include "engine/scene/Component.h"

class WildPoint : public Component {
  COMPONENT(WildPoint, Component)
 public:
  inline static Ref<WildPoint> instance;  // none outside the city scene

 protected:
  void OnCreate() override { instance = this; }
};
