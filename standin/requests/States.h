// Effects that last for a time.
#pragma once

#include "standin/Player.h"

namespace States {

// Tells the client. Lasts longer when it is there already.
void Extend(Player& player, int effect, int value, int64_t seconds);

}  // namespace States
