// The world that the game server keeps: the same for every start, and made up grid by grid as it is asked
// for.
//
// A kingdom has 1200 x 1200 tiles in grids of 10 x 10. The farther from its middle, the weaker the monsters
// and the poorer the fields. Around the player's city live others, some of them in alliances.
#pragma once

#include <vector>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

class WorldMapRules {
 public:
  static constexpr int kTiles = 1200, kGrid = 10;

  // All points of the grid that the tile lies in.
  static std::vector<pb::WorldPointMsg> Grid(Player& player, int kingdom, int x, int y);
  // The one whose first tile this is, or none.
  static std::optional<pb::WorldPointMsg> At(Player& player, int kingdom, int x, int y);
  static pb::WorldPointMsg OwnCity(const Player& player);
};
