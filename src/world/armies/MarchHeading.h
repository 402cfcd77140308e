// Which pictures of a figure show it on its way over the world map, by where the way leads.
#pragma once

#include "engine/values/Math.h"

struct MarchHeading {
  // The eight directions of the map: 1 is +z, 3 is +x, 5 is -z and 7 is -x.
  static int Sector(Vector3 dir);

  // The figure's pictures look away from the viewer (1), to the right (3) and towards the viewer (5).
  int direction = 1;  // 1 to 5
  bool isMirrored = false;
  static MarchHeading Of(int sector);
};
