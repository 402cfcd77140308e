// The player's city moves without being asked.
#pragma once

#include "standin/Player.h"

namespace Moves {

// False when there is no free place.
bool ToAnywhere(Player& player);

}  // namespace Moves
