// Rays into the scene: what lies under a finger.
#pragma once

#include <limits>
#include <optional>

#include "engine/drawing/Camera.h"

// A tap box around a solid, in its object's units.
class SolidCollider : public Component {
  COMPONENT(SolidCollider, Component, center, size)
 public:
  Vector3 center, size{1, 1, 1};

  // How far along the ray it is met; none when it is missed.
  virtual std::optional<float> Meet(const Ray& ray) const;

 protected:
  void OnEnable() override;
  void OnDisable() override;
};

// A floor: the horizontal plane through its object, as wide as `size` says along x and z (0: endless).
class FloorCollider : public SolidCollider {
  COMPONENT(FloorCollider, SolidCollider)
 public:
  FloorCollider() { size = {}; }
  std::optional<float> Meet(const Ray& ray) const override;
};

struct RayHit {
  Vector3 point;
  float distance = 0;
  SceneObject* object = nullptr;
  const std::string& Tag() const { return object->tag; }
};

class Physics {
 public:
  static constexpr float kUnlimited = std::numeric_limits<float>::infinity();
  // The nearest running collider on one of the layers, within that length.
  static std::optional<RayHit> Raycast(const Ray& ray, uint32_t layers = AllLayers,
                                       float length = kUnlimited);
};
