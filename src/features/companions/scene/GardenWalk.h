// What a meeting looks like: the lord and the companion on display stroll along a path between roses.
#pragma once

#include "engine/scene/Component.h"

class GardenWalk : public Component {
  COMPONENT(GardenWalk, Component, path, walkers)
 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  void Add(const SceneObject* figure, float ahead, float aside);

  SceneObject* path = nullptr;     // longer than a meeting; wanders by
  SceneObject* walkers = nullptr;  // stay in the middle
};
