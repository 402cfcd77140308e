// The world that the game server keeps: the same for every start, and made up grid by grid as it is asked
// for.
//
// A kingdom has 1200 x 1200 tiles in grids of 10 x 10. The farther from its middle, the weaker the monsters
// and the poorer the fields. Around the player's city live others, some of them in alliances.
#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

class WorldMapRules {
 public:
  static constexpr int kTiles = 1200, kGrid = 10;
  static constexpr int kFirstHomeX = 350, kFirstHomeY = 400;  // where new players begin

  // All points of the grid that the tile lies in.
  static std::vector<pb::WorldPointMsg> Grid(Player& player, int kingdom, int x, int y);
  // The one whose first tile this is, or none.
  static std::optional<pb::WorldPointMsg> At(Player& player, int kingdom, int x, int y);
  static pb::WorldPointMsg OwnCity(const Player& player);

  // Whether a square of tiles from this one on is free. The throne's land always belongs to the throne.
  static bool IsFree(Player& player, int x, int y, int side);
  // The nearest such square that fits, if there is one not too far away.
  static std::optional<pb::PointMsg> FreeNear(
      Player& player, int x, int y, int side,
      const std::function<bool(int x, int y)>& fits = [](int, int) { return true; });
  // Whether an alliance's building there hides the point's picture or name on the screen.
  static bool Covers(int x, int y, const pb::WorldPointMsg& point);
  // The client sees this grid as it is now.
  static void Show(Player& player, const pb::PointMsg& tile);
};

// What a feature puts on the map of the player's kingdom:
//
//   const MapLayer bosses([](Player& player) { return std::vector<pb::WorldPointMsg>{...}; });
class MapLayer {
 public:
  using Points = std::vector<pb::WorldPointMsg>;
  explicit MapLayer(Points (*points)(Player& player));
  static Points All(Player& player);
};
