// The picture of a border on the ground: a bright line with a thin dark edge, and a light that fades into the
// land. It lies wholly on the land's own side, so that two lands that touch show both their lines.
#pragma once

#include <memory>
#include <vector>

#include "engine/drawing/Mesh.h"
#include "world/territory/WorldMapATGrid.h"

struct BorderRibbon {
  // In pieces that are short enough to be left out singly when they are off the screen. White where it takes
  // the colour that the mesh is drawn in.
  static std::vector<std::shared_ptr<Mesh>> Of(const WorldMapATGrid::Border& border);
};
