// Small lights that come and go on the rivers and lakes of the world map.
#pragma once

#include "engine/drawing/Renderable.h"

class WaterGlints : public Renderable {
  COMPONENT(WaterGlints, Renderable)
 public:
  void Draw(Painter& painter) override;
};
