/*
 * Builds flat meshes at height 0 for three kinds of ground mark and hands the one that shape names
 * to the renderer. Flat gathers corners and triangles, the functions after it fill one each, and
 * OnCreate picks between them. Fit later swaps in a frame drawn for another size and leaves the
 * scale of the object to its caller.
 */
#include "city/view/GroundMark.h"

#include "city/CityGrid.h"

REGISTER_COMPONENT(GroundMark)

namespace {

class Flat {
 public:
  Flat& Quad(Vector2 low, Vector2 high, float alpha = 1) {
    return Add({{low.x, 0, low.y}, {low.x, 0, high.y}, {high.x, 0, high.y}, {high.x, 0, low.y}}, alpha);
  }
  // The corners form a fan around the first one, so they must go round a convex outline; four of
  // them give the triangles 0 1 2 and 0 2 3.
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
  // Gives the mesh away, so the builder holds none afterwards and can't be added to again.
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
std::shared_ptr<Mesh> Frame(Vector2 cells) {
  constexpr float kGap = 0.12f, kLine = 0.12f, kArrow = 0.3f;
  const Vector2 in = cells / 2 + Vector2(kGap, kGap), out = in + Vector2(kLine, kLine);
  const float arm = std::min(cells.x, cells.y) * 0.22f;
  Flat flat;
  // Dividing by cells cancels the later scaling, which keeps the lines equally wide. On the
  // mirrored sides min and max put low and high back in order.
  auto quad = [&](float x1, float z1, float x2, float z2) {
    flat.Quad({std::min(x1, x2) / cells.x, std::min(z1, z2) / cells.y},
              {std::max(x1, x2) / cells.x, std::max(z1, z2) / cells.y});
  };
  auto arrow = [&](Vector2 foot, Vector2 way) {
    const Vector2 side{way.y, way.x};
    auto at = [&](Vector2 p) { return Vector3(p.x / cells.x, 0, p.y / cells.y); };
    flat.Add({at(foot - side * kArrow), at(foot + way * kArrow), at(foot + side * kArrow)});
  };
  for (float x : {-1.0f, 1.0f}) {
    for (float z : {-1.0f, 1.0f}) {
      quad(x * in.x, z * (in.y - arm), x * out.x, z * out.y);
      quad(x * (in.x - arm), z * in.y, x * in.x, z * out.y);
    }
    arrow({x * (out.x + kGap), 0}, {x, 0});
    arrow({0, x * (out.y + kGap)}, {0, x});
  }
  return flat.Finish();
}

std::shared_ptr<Mesh> Grid() {
  constexpr auto kLow = static_cast<float>(CityGrid::MapStartPoint),
                 kHigh = static_cast<float>(CityGrid::MapEndPoint);
  Flat flat;
  for (float at = kLow; at <= kHigh; ++at) {
    // Each tenth line, counted from the start of the map, is 0.08 wide and the others 0.04.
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
  SetMesh(shape == Shape::Tile ? Tile() : shape == Shape::Frame ? Frame({1, 1}) : Grid());
}

void GroundMark::Fit(Vector2 cells) {
  // Frame divides by both sizes, so zero or less leaves the mesh as it is.
  if (shape == Shape::Frame && cells.x > 0 && cells.y > 0) SetMesh(Frame(cells));
}
