// The main street of a small town at sunset, along the z axis: where duels take place. Two people meet in its
// middle, and there is room for a camera between the houses.
#pragma once

#include "engine/scene/Component.h"

class DuelStreet : public Component {
  COMPONENT(DuelStreet, Component)
 protected:
  void OnCreate() override;
  void OnFrame() override;

 private:
  SceneObject* Add(const char* name, std::shared_ptr<class Mesh> mesh, int order);

  SceneObject* weed = nullptr;  // rolls across the street
  float rolled = 0;
};

// A bullet as large as a hand, for the camera that follows it.
class DuelBullet : public Component {
  COMPONENT(DuelBullet, Component)
 protected:
  void OnCreate() override;
};
