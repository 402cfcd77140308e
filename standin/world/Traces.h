// What the player's marches change on the map for a while: beaten monsters are gone, fields have less, cities
// burn, and where a march stays its owner is seen.
#pragma once

#include <vector>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Traces {

// So much of it is taken, for so many seconds. The client is told how the point is now.
void Leave(Player& player, const pb::WorldPointMsg& point, int64_t amount, int seconds);
void Tell(Player& player, const pb::WorldPointMsg& point);

// To the points of a grid of the player's kingdom.
void Apply(Player& player, int gridX, int gridY, std::vector<pb::WorldPointMsg>& points);

}  // namespace Traces
