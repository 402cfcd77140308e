// A hero's whole figure.
#pragma once

#include "engine/scene/SceneObject.h"

class GeneralImage : public Component {
  COMPONENT(GeneralImage, Component, PrefabNode)
 public:
  // The order is that of drawing, as a panel's depth.
  void Init(int id, int order);

 private:
  SceneObject* PrefabNode = nullptr;
  std::string resPrefab;  // shown now
};
