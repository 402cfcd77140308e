// What the player's traders carry, by march.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Cargo {

using March = pb::WorldMarchResp;

// In load: food weighs 1, what is precious more. Refuses what is no resource.
int64_t WeightOf(const pb::RewardMsg& goods);
void Load(Player& player, const March& march, const pb::RewardMsg& goods);
// Off the wagon. Empty when it carries nothing.
pb::RewardMsg Unload(Player& player, const March& march);
// To the player's own stores.
void BringHome(Player& player, const March& march);

}  // namespace Cargo
