// The reports of the player's fights, whose numbers add up: soldiers come home, lie in the hospital or are
// dead, and each who fell on one side was defeated by somebody of the other.
#pragma once

#include <vector>

#include "proto/Report.pb.h"
#include "standin/Player.h"

namespace Battles {

constexpr double kDefence = 0.3;  // of a lord's power stands on his wall

using March = pb::WorldMarchResp;
using Units = google::protobuf::RepeatedPtrField<pb::DBReportFightUnit>;

// What became of soldiers of one kind.
pb::DBReportFightUnit Unit(int army, int64_t number, int64_t wounded, int64_t dead);

// The player with soldiers that have fought, and his heroes, who know more skills on the wall.
pb::DBReportJoiner Own(Player& player, const Units& soldiers,
                       const google::protobuf::RepeatedField<int>& heroes, bool isOnWall = false);
// Somebody else, of whose soldiers this part falls.
pb::DBReportJoiner Other(Player& player, const March& march, double fallen);
// How strong somebody is in a fight: his soldiers, with the buffs that the report lists, and the player's
// heroes.
double Strength(const Player& player, const pb::DBReportJoiner& joiner);
double Strength(Player& player, const March& march);
// The march of a city's defenders, who are so strong together.
March Defenders(const pb::WorldPointMsg& city, double power);

// Who defeated whom, and the result, once all joiners are there.
void Finish(pb::DBReportFight& fight, bool hasAttackerWon);

pb::DBMarchBaseInfo At(const pb::WorldPointMsg& point);

}  // namespace Battles
