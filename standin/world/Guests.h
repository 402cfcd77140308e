// Allies' troops that help to defend the player's city. They come one after another and stay until he sends
// them home.
#pragma once

#include <vector>

#include "proto/Report.pb.h"
#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Guests {

using March = pb::WorldMarchResp;

// With those on their way.
google::protobuf::RepeatedPtrField<March>& Of(Player& player);
March* Find(Player& player, int64_t id);
// This part of those who are there falls. As the report tells it.
std::vector<pb::DBReportJoiner> Fight(Player& player, double fallen);

}  // namespace Guests
