// Rallies of the player's alliance: members join his, and he joins theirs.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Rallies {

using March = pb::WorldMarchResp;

constexpr int kPlaces = 10, kSoldiers = 200000;  // besides the leader and his own

void SetTimes(March& leader, int64_t start, int64_t end);
bool IsGathering(const March& march);

// The player joins one: he orders it, comes to its leader, and goes on with him.
void Join(Player& player, March& march, const pb::WorldMarchReq& order);
void Arrive(Player& player, March& march);
void Follow(Player& player, March& march);

// Marches of other members that the player has sent home.
google::protobuf::RepeatedField<int64_t>& SentBack(Player& player);

// A member on his way to the player's rally; hurried, he is there at once.
bool IsComing(Player& player, int64_t id);
void Hurry(Player& player, int64_t id);

}  // namespace Rallies
