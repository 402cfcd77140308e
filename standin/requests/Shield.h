// The shield over the player's city, under which nobody attacks him.
#pragma once

#include "standin/Player.h"

namespace Shield {

bool IsUp(Player& player);
void End(Player& player);

}  // namespace Shield
