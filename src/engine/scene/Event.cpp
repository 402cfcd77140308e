/*
 * Calls the target's method with the fixed text if there is one, otherwise with the source if it
 * takes a parameter; without a target or method nothing happens.
 */
#include "engine/scene/Event.h"

#include "engine/scene/Component.h"

void BoundCall::operator()(Component* source) const {
  Component* component = target;
  if (!component || !method) return;
  if (hasText) {
    method->call(*component, Args{text});
  } else if (method->parameters > 0) {
    method->call(*component, Args{source});
  } else {
    method->call(*component, {});
  }
}
