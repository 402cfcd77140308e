// What the player's watch tower sees: marches at him, and those of and against his alliance. The client hears
// of each when it sets out, changes or is over.
//
//   const Lookout raids([](Player& player, Lookout::Marches& seen) { seen.push_back(...); });
#pragma once

#include <optional>
#include <vector>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

class Lookout {
 public:
  using Marches = std::vector<pb::WorldMarchResp>;
  explicit Lookout(void (*look)(Player& player, Marches& seen));

  static void Tell(Player& player);  // also done as time passes
  static Marches All(Player& player);
  static Marches OnTheirWay(Player& player);
  static std::optional<pb::WorldMarchResp> Find(Player& player, int64_t id);
  static Marches Team(Player& player, int64_t leader);  // he and those who follow him
};
