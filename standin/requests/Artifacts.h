// The kingdom's artifacts. Each has one owner at most.
#pragma once

#include "standin/Player.h"

namespace Artifacts {

bool Wears(const Player& player, int id);

// Bandits of this level have lost a fight, and leave what they had.
void TakeFromCamp(Player& player, int level);
// So has a lord, who showed these.
void TakeFromCity(Player& player, const pb::WorldPointMsg& city);

}  // namespace Artifacts
