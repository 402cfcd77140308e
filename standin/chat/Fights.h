// Fights between others, which they share in the chat. Who fought whom stands in a report's id, so that it is
// told the same each time.
#pragma once

#include <optional>

#include "proto/ChatMsg.pb.h"
#include "proto/Report.pb.h"
#include "standin/Player.h"

namespace Fights {

// A line of somebody who has come home; none where nobody lives near.
std::optional<pb::ChatInfo> Shared(Player& player, int64_t number);
std::optional<pb::DBReportFight> Find(Player& player, int64_t report);

}  // namespace Fights
