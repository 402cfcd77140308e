// The marks on the city's ground: what is selected, and whether there is room where something is dragged.
#pragma once

#include "engine/scene/Component.h"

class CityMarkers : public Component {
  COMPONENT(CityMarkers, Component, CurBuldingSel, Moving_green, Moving_green_Line, Moving_red,
            Moving_red_Line, CityFloor, HideFloor)
 public:
  enum ShowBuildType { None = 1, ShowArrow, ShowGreen, ShowRed };

  // Around the middle of so many cells.
  void ShowBuildSel(ShowBuildType type, Vector2 cells, Vector3 middle);
  void HideFloor() { ShowBuildSel(None, {1, 1}, {1, 1, 1}); }

 protected:
  virtual bool HasLine() const = 0;  // a run of road is selected

 private:
  SceneObject* CurBuldingSel = nullptr;  // the frame; the coloured marks lie in it
  SceneObject *Moving_green = nullptr, *Moving_green_Line = nullptr;
  SceneObject *Moving_red = nullptr, *Moving_red_Line = nullptr;
  SceneObject* CityFloor = nullptr;  // the lines of the grid
};
