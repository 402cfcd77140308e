// The wars of the player's alliance: its members' marches and rallies, those against them, and its buildings.
// What happens follows from the time alone, so it is the same for every start.
#pragma once

#include <vector>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Wars {

// Of others, in the player's neighbourhood.
const std::vector<pb::WorldPointMsg>& CitiesNear(Player& player);
// A raid on the player's own city, for his alliance's history.
void Remember(Player& player, const pb::WorldMarchResp& raid, bool isHeld);

}  // namespace Wars
