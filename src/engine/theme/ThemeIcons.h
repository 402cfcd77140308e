// The signs of the interface: arrows, locks, swords, resources. Each is one shape in one or two colours.
#pragma once

#include <string_view>
#include <vector>

#include "engine/drawing/Sketch.h"

struct ThemeIcons {
  // An icon by its own name. The scale of 1 makes it about 40 units wide.
  static bool Draw(std::string_view icon, Sketch& sketch, Vector2 center, float scale);
  // The icon that fits a sprite's name: "icon_res_food" gives food.
  static bool DrawFor(std::string_view sprite, Sketch& sketch, Vector2 center, float scale);
  static std::vector<std::string_view> Names();
};
