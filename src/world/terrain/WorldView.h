// The part of the ground that the camera of the world map sees: a diamond of tiles, since the map's diagonal
// runs across the screen.
#pragma once

#include <vector>

#include "core/RectPoint.h"
#include "engine/drawing/Camera.h"

struct WorldView {
  Vector2 middle;           // x and z
  float right = 0, up = 0;  // half its extents along the screen's axes, in units of the ground

  static WorldView Of(const Camera& camera);

  // How far it reaches along the axes of the map.
  float Reach() const;
  // The margin is for what stands outside and reaches in.
  bool Sees(Vector2 point, float margin) const;
  // The grids of 10 x 10 tiles that it touches, the nearest to the middle first. Grid (0, 0) begins at world
  // tile (0, 0); those of other kingdoms go on from there.
  std::vector<Vector2Int> Grids(float margin) const;
};
