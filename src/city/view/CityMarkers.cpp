/*
 * Switches the marks for selecting and dragging a building, then stretches their common frame over
 * its cells.
 */
#include "city/view/CityMarkers.h"

#include "engine/Renderable.h"

REGISTER_COMPONENT(CityMarkers)

namespace {
constexpr int kOnGround = -76, kAboveBuildings = 15;
}

void CityMarkers::ShowBuildSel(ShowBuildType type, Vector2 cells, Vector3 middle) {
  constexpr float kFlat = 0.01f;
  const bool isGreen = type == ShowArrow || type == ShowGreen, isLine = HasLine();
  CurBuldingSel->SetActive(type != None);
  // At most one of the four coloured marks is on: the arrow shares the green one, and a run of
  // road takes the line variant. The grid shows only for green and red.
  Moving_green->SetActive(isGreen && !isLine);
  Moving_green_Line->SetActive(isGreen && isLine);
  Moving_red->SetActive(type == ShowRed && !isLine);
  Moving_red_Line->SetActive(type == ShowRed && isLine);
  CityFloor->SetActive(type == ShowGreen || type == ShowRed);
  // What is dragged lies above all that stands there, and so do its marks.
  const int order = type == ShowArrow ? kOnGround : kAboveBuildings;
  for (auto* mark : CurBuldingSel->AllInChildren<Renderable>(true)) mark->SetSortingOrder(order);
  CurBuldingSel->SetLocalScale({cells.x, kFlat, cells.y});
  CurBuldingSel->SetLocalPosition(middle);
}
