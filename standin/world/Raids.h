// Enemies on their way to the player's city. They come now and then by themselves, but never under a shield
// and not in the first minutes after a login.
#pragma once

#include "standin/mail/Battles.h"

namespace Raids {

// A neighbour's army sets out. False when nobody lives near.
bool Begin(Player& player);
void CallOff(Player& player);  // whoever is on his way goes home

// Whoever is at home, on the wall or there to help fights foes of this strength.
struct Stand {
  bool isHeld;
  double fallen;                              // the part of the foes
  std::vector<pb::DBReportJoiner> defenders;  // the player first
};
Stand Defend(Player& player, double foes);

}  // namespace Raids
