// Points from where the camera looks to the player's city, and tells how far it is.
#pragma once

#include "core/RectPoint.h"
#include "engine/widgets/Label.h"

class WorldMapCompass : public Component {
  COMPONENT(WorldMapCompass, Component, distance, compass)
 public:
  void UpdateData(Vector2Int curPoint);
  void Hide() { SetActive(false); }

  std::vector<const ClassInfo*> Companions() const override { return {&Widget::StaticClass()}; }

 private:
  Label* distance = nullptr;
  SceneObject* compass = nullptr;
};
