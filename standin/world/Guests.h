// Allies' troops that help to defend the player's city, as long as he is in an alliance.
#pragma once

#include <vector>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Guests {

std::vector<pb::WorldMarchResp> Of(Player& player);

}  // namespace Guests
