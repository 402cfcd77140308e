// How far the player has come as a hunter: which monsters and camps of bandits are open to him.
#pragma once

#include "standin/Player.h"

namespace Hunting {

// What he beats opens the next.
void BeatMonster(Player& player, int level);
void BeatCamp(Player& player, int level);
int HighestMonster(Player& player);  // that is open to him

}  // namespace Hunting
