// The player's caravan: it goes through the places that he has chosen, and brings home what it got there.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Caravans {

using March = pb::WorldMarchResp;

// None sets out like an army.
void Refuse(Player& player, March& march, const pb::WorldMarchReq& order);
// When it will be home, which the market shows.
void Reckon(Player& player, March& march);
void Visit(Player& player, March& march, const pb::WorldPointMsg& place);
void Unload(Player& player, const March& march);

}  // namespace Caravans
