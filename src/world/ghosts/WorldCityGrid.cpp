/*
 * Lays out a square of tiles as child objects and colours each by its index. SetSide makes the
 * tiles and Set colours one of them, so SetSide has to come first, and new tiles wait for Set to
 * tell free from blocked.
 */
#include "world/ghosts/WorldCityGrid.h"

REGISTER_COMPONENT(WorldCityGrid)

namespace {

constexpr int kOrder = -58;  // above the marks on the ground
constexpr Color kBlocked = Color::Rgb(0xFF3B2E), kFree = Color::Rgb(0x58FF8C);

// A frame around a light middle, with a gap to the next tile.
const std::shared_ptr<Mesh>& Cell() {
  static const std::shared_ptr<Mesh> mesh = [] {
    auto cell = std::make_shared<Mesh>();
    auto square = [&](float inset, float alpha) {
      const float far = 1 - inset;
      for (Vector3 corner :
           {Vector3(inset, 0, inset), Vector3(inset, 0, far), Vector3(far, 0, far), Vector3(far, 0, inset)}) {
        cell->vertices.push_back(corner);
        cell->colors.push_back({1, 1, 1, alpha});
      }
    };
    square(0.03f, 0.95f);
    square(0.11f, 0.95f);
    square(0.11f, 0.5f);
    // Joins outer corners 0 to 3 with inner corners 4 to 7, two triangles a side; at i = 3, next
    // wraps to 0.
    for (int i = 0; i < 4; ++i) {
      const int next = (i + 1) % 4;
      cell->triangles.insert(cell->triangles.end(), {i, next, next + 4, i, next + 4, i + 4});
    }
    cell->triangles.insert(cell->triangles.end(), {8, 9, 10, 8, 10, 11});
    cell->ShapeChanged();
    return cell;
  }();
  return mesh;
}

}  // namespace

void WorldCityGrid::SetSide(int side) {
  if (grids.size() == static_cast<size_t>(side * side)) return;
  for (MeshRenderer* cell : grids) cell->object->DestroyNow();
  grids.clear();
  for (int i = 0; i < side * side; ++i) {
    auto* cell = SceneObject::Create("cell", object)->Add<MeshRenderer>();
    // Index 5 at side 3 lands at x 2, z 1, the same order as WorldGhost::ForEachCell.
    cell->object->SetLocalPosition({static_cast<float>(i % side), 0, static_cast<float>(i / side)});
    cell->SetMesh(Cell());
    cell->SetSortingOrder(kOrder);
    grids.push_back(cell);
  }
}

void WorldCityGrid::Set(int index, bool occupy) {
  // An index outside the square is ignored.
  if (index < 0 || static_cast<size_t>(index) >= grids.size()) return;
  grids[static_cast<size_t>(index)]->color = occupy ? kBlocked : kFree;
}
