// What the player's heroes are worth.
#pragma once

#include "standin/Player.h"

namespace Heroes {

int64_t PowerOf(const Player& player, const pb::UserHeroMsg& hero);

}  // namespace Heroes
