/*
 * Builds a flat square mark out of one mesh, and places, hides and pulses it. Two scales multiply:
 * the object's own is the width given to `Place`, the frame child's is `frameWidth`, and
 * `ReplayAnim` moves only the latter. So a pulse and a change of place don't disturb each other.
 * `Create` leaves the mark hidden until `Place` brings it into view.
 */
#include "world/terrain/WorldTargetPos.h"

REGISTER_COMPONENT(WorldTargetPos)

namespace {

constexpr int kOrder = -60;  // above the ground and all that is painted on it
constexpr Vector3 kOutOfSight{0.5f, -10000, 0.5f};

// Four corners, with a thin dark edge so that they show on any ground.
std::shared_ptr<Mesh> Corners(Color color) {
  auto mesh = std::make_shared<Mesh>();
  auto quad = [&](float x1, float z1, float x2, float z2, Color paint) {
    const auto first = static_cast<int>(mesh->vertices.size());
    for (Vector3 corner : {Vector3(x1, 0, z1), Vector3(x1, 0, z2), Vector3(x2, 0, z2), Vector3(x2, 0, z1)}) {
      mesh->vertices.push_back(corner);
      mesh->colors.push_back(paint);
    }
    mesh->triangles.insert(mesh->triangles.end(), {first, first + 1, first + 2, first, first + 2, first + 3});
  };
  quad(-0.5f, -0.5f, 0.5f, 0.5f, color.WithAlpha(0.16f));
  for (float edge : {0.025f, 0.0f}) {
    // The dark pass comes first and is 0.025 larger all round, so the coloured one over it leaves
    // a rim.
    const Color paint = edge > 0 ? Color::Rgb(0x3A2A18, 0.55f) : color;
    for (float x : {-1.0f, 1.0f}) {
      for (float z : {-1.0f, 1.0f}) {
        // Each corner is an L of two bars. At x = z = 1 without the edge, one covers 0.44 to 0.55
        // by 0.2 to 0.55, the other the same with x and z swapped.
        const float out = 0.55f + edge, in = 0.44f - edge, arm = 0.2f - edge;
        // Ordering the ends keeps the winding of the triangles the same in the mirrored corners.
        quad(std::min(x * in, x * out), std::min(z * arm, z * out), std::max(x * in, x * out),
             std::max(z * arm, z * out), paint);
        quad(std::min(x * arm, x * out), std::min(z * in, z * out), std::max(x * arm, x * out),
             std::max(z * in, z * out), paint);
      }
    }
  }
  mesh->ShapeChanged();
  return mesh;
}

}  // namespace

WorldTargetPos* WorldTargetPos::Create(const char* name, SceneObject* parent, Color color, float width) {
  auto* mark = SceneObject::Create(name, parent)->Add<WorldTargetPos>();
  mark->frame = SceneObject::Create("frame", mark->object)->Add<MeshRenderer>();
  mark->frame->SetMesh(Corners(color));
  mark->frame->SetSortingOrder(kOrder);
  mark->frameWidth = width;
  mark->frame->object->SetLocalScale({width, width, width});
  mark->Hide();
  return mark;
}

void WorldTargetPos::Hide() {
  object->SetLocalPosition(kOutOfSight);
}

void WorldTargetPos::Place(Vector2 middle, float width) {
  constexpr float kAboveGround = 0.01f;
  object->SetLocalPosition({middle.x, kAboveGround, middle.y});
  object->SetLocalScale({width, width, width});
}

void WorldTargetPos::ReplayAnim() {
  if (!frame) return;
  // An earlier run would go on writing the same scale.
  motion.Kill();
  const float wide = 1.5f * frameWidth, breath = 1.07f * frameWidth;
  frame->object->SetLocalScale({wide, wide, wide});
  motion = Sequence()
               .Append(Tween::Scale(frame->object, frameWidth, 0.22f))
               .Append(Tween::Scale(frame->object, breath, 0.5f).With(Ease::InOutQuad))
               .Append(Tween::Scale(frame->object, frameWidth, 0.5f).With(Ease::InOutQuad))
               .Append(Tween::Scale(frame->object, breath, 0.5f).With(Ease::InOutQuad))
               .Append(Tween::Scale(frame->object, frameWidth, 0.5f).With(Ease::InOutQuad))
               .Play();
}
