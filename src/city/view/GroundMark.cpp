#include "city/view/GroundMark.h"

#include "city/CityGrid.h"

REGISTER_COMPONENT(GroundMark)

namespace {

class Flat {
 public:
  Flat& Quad(Vector2 low, Vector2 high, float alpha = 1) {
    return Add({{low.x, 0, low.y}, {low.x, 0, high.y}, {high.x, 0, high.y}, {high.x, 0, low.y}}, alpha);
  }
  Flat& Add(std::initializer_list<Vector3> corners, float alpha = 1) {
    auto first = static_cast<int>(mesh->vertices.size());
    for (const Vector3& corner : corners) {
      mesh->vertices.push_back(corner);
      mesh->colors.push_back({1, 1, 1, alpha});
    }
    for (int i = 2; i < static_cast<int>(corners.size()); ++i) {
      mesh->triangles.insert(mesh->triangles.end(), {first, first + i - 1, first + i});
    }
    return *this;
  }
  std::shared_ptr<Mesh> Finish() {
    mesh->ShapeChanged();
    return std::move(mesh);
  }

 private:
  std::shared_ptr<Mesh> mesh = std::make_shared<Mesh>();
};

std::shared_ptr<Mesh> Tile() {
  return Flat().Quad({-0.5f, -0.5f}, {0.5f, 0.5f}).Finish();
}

// Its corners, and an arrow on each side that tells that it can be dragged.
std::shared_ptr<Mesh> Frame() {
  constexpr float kOut = 0.56f, kIn = 0.52f, kArm = 0.3f;
  Flat flat;
  for (float x : {-1.0f, 1.0f}) {
    for (float z : {-1.0f, 1.0f}) {
      auto quad = [&](float x1, float z1, float x2, float z2) {
        flat.Quad({std::min(x * x1, x * x2), std::min(z * z1, z * z2)},
                  {std::max(x * x1, x * x2), std::max(z * z1, z * z2)});
      };
      quad(kIn, kArm, kOut, kOut);
      quad(kArm, kIn, kIn, kOut);
    }
  }
  constexpr float kFoot = 0.62f, kTip = 0.72f, kHalf = 0.09f;
  for (float side : {-1.0f, 1.0f}) {
    flat.Add({{side * kFoot, 0, -kHalf}, {side * kTip, 0, 0}, {side * kFoot, 0, kHalf}});
    flat.Add({{-kHalf, 0, side * kFoot}, {0, 0, side * kTip}, {kHalf, 0, side * kFoot}});
  }
  return flat.Finish();
}

std::shared_ptr<Mesh> Grid() {
  constexpr auto kLow = static_cast<float>(CityGrid::MapStartPoint),
                 kHigh = static_cast<float>(CityGrid::MapEndPoint);
  Flat flat;
  for (float at = kLow; at <= kHigh; ++at) {
    float half = static_cast<int>(at - kLow) % 10 == 0 ? 0.04f : 0.02f;
    flat.Quad({at - half, kLow}, {at + half, kHigh}).Quad({kLow, at - half}, {kHigh, at + half});
  }
  return flat.Finish();
}

}  // namespace

std::span<const std::string_view> EnumNames(GroundMark::Shape) {
  static constexpr std::string_view names[] = {"tile", "frame", "grid"};
  return names;
}

void GroundMark::OnCreate() {
  SetMesh(shape == Shape::Tile ? Tile() : shape == Shape::Frame ? Frame() : Grid());
}
