// The small figures that march over the world map, in each of their poses. About one unit tall; they look
// towards -z. The looks that a lord can give his troops are models too (Models.h), by the names of their
// sheets without "_walk".
#pragma once

#include <span>

#include "engine/models/Solids.h"

struct Pose {
  float walk = -1;    // 0 to 1 through two steps; below 0: it stands
  float attack = -1;  // 0 to 1 through a blow or a shot
};

struct MarchFigure {
  const char* sheet;  // the name by which the game asks for it
  Vector2 size;       // of its pictures, in units
  void (*build)(Solids& solids, const Pose& pose, int rank);
  int rank = 0;
};

std::span<const MarchFigure> MarchFigures();
