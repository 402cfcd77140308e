/*
 * Counts taps and runs copied handlers, so that one may clear the list.
 */
#include "startup/EasterEgg.h"

REGISTER_COMPONENT(EasterEgg)

void EasterEgg::HideEgg() {
  type = totalClick = 0;
  OnClickHandler.clear();
}

void EasterEgg::OnClickEgg() {
  if (++totalClick != tapCount) return;
  for (auto& action : std::vector(OnClickHandler)) action();
}
