// Effects by name. A name that nothing is known of still shows a little sparkle and lasts its time, so
// whoever waits for its end isn't left waiting.
#pragma once

#include "engine/drawing/Particles.h"

class Effects {
 public:
  // By a known word in the name.
  static const EffectInfo& Find(std::string_view name);
  // A stored template with the particles of that name, to be copied.
  static SceneObject* Template(std::string_view name);
  static SceneObject* Create(std::string_view name, SceneObject* parent);
};
