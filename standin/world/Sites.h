// How the buildings of the player's alliance do: how firm their walls are, and who holds them.
//
// A new building begins with little more than its poles. As long as troops are there it grows, the faster the
// more they carry, and once it is complete they keep it whole. Without them a fort or a flag crumbles. Other
// members come to wherever the player leads a garrison, one a minute, and some hold what
// stood before the player came, but for one neglected flag.
#pragma once

#include <optional>
#include <vector>

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Sites {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

void Begin(Player& player, const pb::PushAllianceBuild& building);
void End(Player& player, const pb::PushAllianceBuild& building);
void Finish(Player& player);  // all that are being built, for testers

// The flag that waits for somebody to repair it; none without an alliance.
std::optional<pb::PushAllianceBuild> Neglected(Player& player);

bool IsGone(const Player& player, int pointId);
bool IsComplete(const Player& player, int pointId);
void Apply(Player& player, Point& point);  // as it is now
// For the client's list of buildings.
pb::AllianceBuildInfo Describe(Player& player, const pb::PushAllianceBuild& building);

std::vector<March> Garrison(Player& player, const Point& building);  // its leader first
std::vector<March> Near(Player& player, int x, int y);               // those of other members
google::protobuf::RepeatedPtrField<pb::ArmyMsg> SoldiersOf(Player& player, const March& march);

void Join(Player& player, March& march, const Point& target);  // for the table of errands
void HoldOut(Player& player, int x, int y);                    // for gold, against everybody
int32_t PayToHoldOut(Player& player);                          // until when
// By officers: who leads a garrison, and who has to go.
void SetLeader(Player& player, int x, int y, int64_t marchId);
void Dismiss(Player& player, int64_t marchId);

}  // namespace Sites
