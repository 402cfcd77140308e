// Those who talk: in the kingdom, in the player's alliance, and to him.
#pragma once

#include "standin/Player.h"

namespace People {

// What was said before the player came, where nothing is known yet.
void Remember(Player& player);
// Somebody has an answer to what the player said.
void Answer(Player& player, int64_t uid);
void AnswerAlliance(Player& player);
// Two alliances would like to have him.
void Invite(Player& player);

}  // namespace People
