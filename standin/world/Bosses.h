// The bosses that players and alliances call to the map: the player's own, his alliance's, and the
// newcomers'. Each can be called while his event runs, and falls over several rallies.
#pragma once

#include "proto/WorldMsg.pb.h"
#include "standin/Player.h"

namespace Bosses {

constexpr int kEvent = 1400013, kNewcomersEvent = 1400014;

// What the tables and the map tell of the one who stands there.
struct Facts {
  int row = 0, name = 0, reward = 0;
  int64_t health = 0, whole = 0;  // what is left of it, and what he came with
};
Facts Of(const pb::WorldPointMsg& boss);

// The player's rally has done so much damage, which counts for his rewards if it was called by him or his
// alliance.
void Hit(Player& player, const pb::WorldPointMsg& boss, int64_t damage);

// How the event stands for the player, with its times. Everything is empty until it runs.
const pb::CallBossAttackActivityUIResp& Course(Player& player);
// The alliance's best victory of this event; its difficulty is 0 without one.
const pb::CallBossRankListItem& BestVictory(Player& player);
// Among all that have defeated theirs, from 1; 0 for none.
int PlaceOfAlliance(Player& player);
// It is the event's last day, and the alliance has won chests.
bool HasChests(Player& player);

}  // namespace Bosses
