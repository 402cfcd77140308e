/*
 * Switches all stored listeners together; one added while the component runs is switched on
 * immediately.
 */
#include "ui/WhileShown.h"

REGISTER_COMPONENT(WhileShown)

void WhileShown::Add(Listener listener) {
  if (IsRunning()) listener(true);
  listeners.push_back(std::move(listener));
}

void WhileShown::Switch(bool hears) {
  for (const Listener& listener : listeners) listener(hears);
}
