// Where the wounded lie until they are healed.
#pragma once

#include "standin/Player.h"

namespace Hospital {

// How many of the fallen are only wounded, of 10,000, and find a bed; the others are lost. Before there is a
// hospital, nobody is for want of a bed.
int64_t Take(Player& player, pb::UserArmyMsg& army, int64_t fallen, int64_t ofTenThousand = 10000);

}  // namespace Hospital
