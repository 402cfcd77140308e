// Whom the king has sent away: their cities stand in another part of the kingdom.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Exiles {

// Their cities, as they stand now.
google::protobuf::RepeatedPtrField<pb::WorldPointMsg>& All(Player& player);
const pb::WorldPointMsg* Find(Player& player, int64_t lord);

// Refuses when there is no room. He can't move on for so many seconds.
void Send(Player& player, pb::WorldPointMsg city, int seconds);

}  // namespace Exiles
