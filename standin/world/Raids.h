// Enemies on their way to the player's city, of which his watch tower tells him.
#pragma once

#include <optional>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Raids {

// A neighbour's army sets out. False when nobody lives near.
bool Begin(Player& player);
// The one that is under way.
std::optional<pb::WorldMarchResp> Current(Player& player);

}  // namespace Raids
