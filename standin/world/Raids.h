// Enemies on their way to the player's city. They come now and then by themselves, but never under a shield
// and not in the first minutes after a login.
#pragma once

#include "standin/Player.h"

namespace Raids {

// A neighbour's army sets out. False when nobody lives near.
bool Begin(Player& player);

}  // namespace Raids
