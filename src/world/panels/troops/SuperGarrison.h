// For gold, a garrison's leader makes it hold its building for a while against everybody.
#pragma once

#include <string>

#include "engine/values/Value.h"
#include "world/GridClickInfo.h"

class SuperGarrison {
 public:
  static int Cost();
  // Asks the player first. He needs a horn tower.
  static void Begin(const GridClickInfo& building, Action begun = nullptr);
  static void Explain();
};
