// How the lord has fought. His statistics tell it, and it is counted where it happens.
#pragma once

#include "proto/GeneralMsg.pb.h"
#include "standin/Player.h"

namespace Statistics {

inline pb::GeneralBattleMsg& Battles(Player& player) {
  return player.Kept<pb::GeneralBattleMsg>();
}

enum Side { Attack, Defence };
// `foes` is the power of those who stood against him.
void CountFight(Player& player, Side side, bool isWon, double foes);
void CountFallen(Player& player, int64_t soldiers);
void CountHealed(Player& player, int64_t soldiers);
void CountScout(Player& player);

// With the share of battles that he has won.
pb::GeneralBattleMsg Rated(pb::GeneralBattleMsg battles);

}  // namespace Statistics
