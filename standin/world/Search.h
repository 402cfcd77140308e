// The search for monsters, camps and fields on the world map.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

// The nearest to the player's city.
pb::WorldSearchResp SearchMap(Player& player, const pb::WorldSearchReq& request);
