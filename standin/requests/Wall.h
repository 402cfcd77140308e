// The fire on the player's wall.
#pragma once

#include "standin/Player.h"

namespace Wall {

// It burns for so many seconds from now on, and loses so much strength a minute.
void SetOnFire(Player& player, int seconds, int speed);

}  // namespace Wall
