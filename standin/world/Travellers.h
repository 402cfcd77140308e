// Marches of other players, which are always under way: from their cities to what lies near, and back. Where
// each is follows from the time alone, so they are the same for every start.
#pragma once

#include <vector>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Travellers {

// Those whose way leads past the tile.
std::vector<pb::WorldMarchResp> Near(Player& player, int kingdom, int x, int y);
std::optional<pb::WorldMarchResp> Find(Player& player, int64_t id);
// His march is over.
void DriveOff(Player& player, const pb::WorldMarchResp& march);
// Whoever gathers or camps in this grid of the player's kingdom is seen there.
void Apply(Player& player, int gridX, int gridY, std::vector<pb::WorldPointMsg>& points);
// From now on the client is told what they do around this tile.
void Watch(Player& player, int kingdom, int x, int y);

}  // namespace Travellers
