// The energy that it costs to attack monsters and to visit strangers, on panels that lead there.
//
//   HuntingEnergy::Show(*costLabel, cost);
//   if (HuntingEnergy::IsShort(cost)) return;   // the player is asked whether he wants more
#pragma once

#include <functional>

#include "engine/widgets/Label.h"

struct HuntingEnergy {
  // In red while the player has less.
  static void Show(Label& label, float cost);
  static bool HasEnough(float cost);
  // When he has too little, offers the shop. The action runs as he goes there.
  static bool IsShort(float cost, std::function<void()> onLeave = nullptr);
};
