// Enemies on their way to the player's city. They come now and then by themselves, but never under a shield
// and not in the first minutes after a login.
#pragma once

#include "standin/mail/Battles.h"

namespace Raids {

// A neighbour's army sets out. False when nobody lives near.
bool Begin(Player& player);
void CallOff(Player& player);  // whoever is on his way goes home

// Whoever is at home fights foes of this power.
struct Stand {
  bool isHeld;
  Battles::Units soldiers;  // those at home
  double fallen;            // the part of the foes
};
Stand Defend(Player& player, double foes);

}  // namespace Raids
