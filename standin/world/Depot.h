// The warehouse of the player's alliance: what he has stored there, and the marches that bring and fetch it.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Depot {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

const pb::RewardMsg& Stored(Player& player);  // of each of the four resources
// What everybody has there.
pb::WareHouseInfoListResp All(Player& player);
// The warehouse is gone: the player gets his resources back.
void Empty(Player& player);

// For the table of errands.
void LoadToStore(Player& player, March& march, const pb::WorldMarchReq& order);
void LoadToFetch(Player& player, March& march, const pb::WorldMarchReq& order);
void Store(Player& player, March& march, const Point& target);
void Fetch(Player& player, March& march, const Point& target);
void Return(Player& player, const March& march);

}  // namespace Depot
