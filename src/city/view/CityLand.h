// The land that the city stands on: its lawn, the wall around it, and the country outside as far as the
// camera sees. Nothing here can be touched, and nothing stands on a cell that the player builds on.
#pragma once

#include "engine/scene/Component.h"

class CityLand : public Component {
  COMPONENT(CityLand, Component)

 protected:
  void OnCreate() override;

 private:
  class LineRenderer* AddWay(const std::vector<Vector3>& points, float width, const Color& color, int order);
};
