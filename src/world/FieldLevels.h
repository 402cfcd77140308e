// The level of the castle from which on a resource is found on the map, sent to allies and kept by alliances.
#pragma once

struct FieldLevels {
  static int CastleFor(int resource);  // 0 when it is open to all
  static bool IsOpen(int resource);    // to the player
};
