// What marches bring home in writing: a mail for each fight, scouting, field, transport, trade and visit, and
// a banner for each fight.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/world/Raids.h"

namespace MarchReports {

using March = pb::WorldMarchResp;
using Point = pb::WorldPointMsg;

// How the player's side came out of it.
struct Outcome {
  bool isWon = false;
  Battles::Units soldiers{};  // his own
  Amounts gain{};
};

void Hunt(Player& player, const March& march, const Point& beast, const Outcome& outcome);
void StormCamp(Player& player, const March& march, const Point& camp, const Outcome& outcome);
// `team` are all who have hit it, and each has done as much.
void HitBoss(Player& player, const March& march, const Point& boss, const std::vector<March>& team,
             int64_t damage, const Outcome& outcome);
// Of the defenders of the city, and of the friends who came along, these parts have fallen.
void Raid(Player& player, const March& march, const Battles::March& defenders, double fallen,
          const std::vector<March>& team, double fallenFriends, const Outcome& outcome);
// Barbarians of this row of their table have attacked. Returns how many of them the player has defeated.
int64_t HoldOff(Player& player, int gang, int difficulty, const Raids::Stand& stand);
void Defend(Player& player, const March& raid, const Raids::Stand& stand, const Amounts& lost);

int64_t Scout(Player& player, const March& march, const Point& place);

void Gather(Player& player, const March& march, const Amounts& goods);
void Deliver(Player& player, const March& march, const pb::RewardMsg& goods);
void Trade(Player& player, const pb::WorldMarketDetailResp& trip);
void Visit(Player& player, const March& march, const Amounts& gift);

}  // namespace MarchReports
