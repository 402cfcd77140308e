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
// From now on the client is told what they do around this tile.
void Watch(Player& player, int kingdom, int x, int y);

}  // namespace Travellers
