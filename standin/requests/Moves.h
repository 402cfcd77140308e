// The player's city moves without being asked.
#pragma once

#include "standin/Player.h"

namespace Moves {

// To land where he can hunt, if chance finds any. False when there is no free place.
bool ToAnywhere(Player& player);

}  // namespace Moves
