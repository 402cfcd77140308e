// What the player's heroes are worth.
#pragma once

#include "standin/Player.h"

namespace Heroes {

int64_t PowerOf(const Player& player, const pb::UserHeroMsg& hero);
// The buffs of his skills, by his stars. Some work only in defence of the city.
Amounts SkillsOf(const Player& player, const pb::UserHeroMsg& hero, bool isDefence);

}  // namespace Heroes
