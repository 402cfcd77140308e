// The small pictures that players put into their messages: "#000" to "#065".
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/drawing/Sketch.h"

struct ThemeFaces {
  static constexpr int kCount = 66;
  static const std::vector<std::string>& Names();
  // False when there is no such face.
  static bool Draw(std::string_view name, Sketch& sketch, Vector2 center, float radius);
};
