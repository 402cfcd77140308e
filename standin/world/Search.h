// The search for monsters, camps and fields on the world map.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

// The nearest to the player's city where nobody stays and none of his marches goes.
pb::WorldSearchResp SearchMap(Player& player, const pb::WorldSearchReq& request);
