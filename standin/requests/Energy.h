// What hunts and visits cost. It grows back with time.
#pragma once

#include "standin/Player.h"

// With what has grown back by now. Whoever changes it tells the client.
pb::EnergyMsg& EnergyNow(Player& player);
