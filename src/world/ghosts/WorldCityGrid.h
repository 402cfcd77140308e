// The tiles below a ghost: green where it may stand, red where something is in the way.
#pragma once

#include <vector>

#include "engine/drawing/MeshRenderer.h"

class WorldCityGrid : public Component {
  COMPONENT(WorldCityGrid, Component)
 public:
  // A square of tiles from the object's place on, row by row.
  void SetSide(int side);
  void Set(int index, bool occupy);

 private:
  std::vector<MeshRenderer*> grids;
};
