// The alliances of the player's kingdom and their buildings, which claim the land around them. The same for
// every start, but for what the player's own alliance has added.
#pragma once

#include <string>
#include <vector>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

class Lands {
 public:
  struct Alliance {
    int id = 0;
    const char *tag = "", *name = "";
  };
  static const std::vector<Alliance>& Alliances();

  static std::vector<pb::PushAllianceBuild> Buildings(Player& player);
  static const std::vector<pb::PushAllianceBuild>& FirstBuildings();  // those that no player has added
  // Those that stand in the grid of this tile.
  static std::vector<pb::WorldPointMsg> Points(Player& player, int kingdom, int x, int y);

  // The one of the player's alliance that stands there. Refuses without one.
  static pb::PushAllianceBuild OwnAt(Player& player, int x, int y);

  // A free place for another building of the player's alliance, near his city.
  static pb::BuildPositionResp PlaceFor(Player& player, int buildId);
  static void Build(Player& player, const pb::WorldAllianceBuildingReq& order);
  static void TearDown(Player& player, int x, int y);

  // The land of the player's alliance, as far as his city may move there.
  static std::vector<pb::AllianceBuildingPointResp> Ranges(Player& player);
  static bool IsOwnLand(Player& player, int x, int y);
  static void TellRanges(Player& player);

  // The player's own alliance; 0 for none.
  static int Own(Player& player);
};
