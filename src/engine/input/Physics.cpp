/*
 * Finds the nearest collider that a ray meets. Colliders, floors among them, stand in a shared
 * list while they are enabled, and Raycast asks those on the wanted layers through the virtual
 * Meet.
 */
#include "engine/input/Physics.h"

#include <algorithm>

REGISTER_COMPONENT(SolidCollider)
REGISTER_COMPONENT(FloorCollider)

namespace {
std::vector<SolidCollider*>& Running() {
  // Never freed, so a collider disabled while the program ends can still take itself out.
  static auto* running = new std::vector<SolidCollider*>;
  return *running;
}
}  // namespace

void SolidCollider::OnEnable() {
  Running().push_back(this);
}

void SolidCollider::OnDisable() {
  std::erase(Running(), this);
}

std::optional<float> SolidCollider::Meet(const Ray& ray) const {
  const Matrix& world = object->World();
  if (world.x.Cross(world.y).Dot(world.z) == 0) return std::nullopt;  // flattened to nothing
  Matrix toLocal = world.Inverse();
  // The direction isn't normalized again: in an object of scale 2 both it and the way are halved,
  // so the result stays a distance in the world.
  Vector3 origin = toLocal * ray.origin - center, direction = toLocal.Turn(ray.direction);
  // Starting at 0 means that a ray from inside the box is met at 0.
  float enter = 0, leave = Physics::kUnlimited;
  auto cross = [&](float from, float along, float half) {
    // A ray parallel to these two faces never crosses them, so it has to start between them.
    if (std::abs(along) < 1e-9f) return std::abs(from) <= half;
    float a = (-half - from) / along, b = (half - from) / along;
    enter = std::max(enter, std::min(a, b));
    leave = std::min(leave, std::max(a, b));
    return enter <= leave;
  };
  bool isMet = cross(origin.x, direction.x, size.x / 2) && cross(origin.y, direction.y, size.y / 2) &&
               cross(origin.z, direction.z, size.z / 2);
  return isMet ? std::optional(enter) : std::nullopt;
}

std::optional<float> FloorCollider::Meet(const Ray& ray) const {
  Vector3 middle = object->ToWorld(center);
  if (std::abs(ray.direction.y) < 1e-6f) return std::nullopt;
  float distance = (middle.y - ray.origin.y) / ray.direction.y;
  if (distance < 0) return std::nullopt;
  // The size is checked in the object's own units, though the plane stays level in the world.
  Vector3 local = object->ToLocal(ray.origin + ray.direction * distance) - center;
  if (size.x > 0 && std::abs(local.x) > size.x / 2) return std::nullopt;
  if (size.z > 0 && std::abs(local.z) > size.z / 2) return std::nullopt;
  return distance;
}

std::optional<RayHit> Physics::Raycast(const Ray& ray, uint32_t layers, float length) {
  std::optional<RayHit> nearest;
  // Unit length makes the results distances that can be compared with length.
  Ray unit{ray.origin, ray.direction.Normalized()};
  for (const SolidCollider* collider : Running()) {
    if (!(layers & LayerMask(collider->object->Layer()))) continue;
    std::optional<float> distance = collider->Meet(unit);
    if (!distance || *distance > length || (nearest && *distance >= nearest->distance)) continue;
    nearest = RayHit{unit.origin + unit.direction * *distance, *distance, collider->object};
  }
  return nearest;
}
