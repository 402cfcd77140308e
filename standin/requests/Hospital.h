// Where the wounded lie until they are healed.
#pragma once

#include "standin/Player.h"

namespace Hospital {

// How many of these find a bed; the others are lost. Before there is a hospital, nobody is.
int64_t Take(Player& player, pb::UserArmyMsg& army, int64_t wounded);

}  // namespace Hospital
