/*
 * Gives a tap area its rectangle, its depth and its hit test, and marks its panel's order whenever
 * the area is enabled, disabled or moved in the tree.
 */
#include "engine/widgets/Collider.h"

REGISTER_COMPONENT(Collider)

void Collider::OnEnable() {
  Panel::Of(object)->MarkOrder();
}

void Collider::OnDisable() {
  // Looks for a panel without Panel::Of, which would add one to the topmost object if none exists.
  if (Panel* panel = object->InParents<Panel>()) panel->MarkOrder();
}

void Collider::TreeChanged() {
  if (IsRunning()) Panel::Of(object)->MarkOrder();
}

Rect Collider::Area() const {
  if (fitsWidget) {
    // A scrolled panel moves, its window doesn't.
    if (auto* panel = Get<Panel>(); panel && panel->Clips()) return panel->FinalClipRegion().Area();
    if (auto* widget = Get<Widget>()) return widget->LocalRect();
  }
  return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}

void Collider::SetArea(Vector2 newCenter, Vector2 newSize) {
  center = newCenter;
  size = newSize;
  fitsWidget = false;
}

int Collider::Depth() const {
  if (auto* widget = Get<Widget>()) return widget->Depth();
  int lowest = 0;
  bool any = false;
  for (Widget* widget : object->AllInChildren<Widget>()) {
    // The first widget sets the value, so depths 7, 3 and 5 give 3, not the starting 0.
    lowest = any ? std::min(lowest, widget->Depth()) : widget->Depth();
    any = true;
  }
  return lowest;
}

bool Collider::Contains(Vector3 world) const {
  return Area().Contains(object->ToLocal(world));
}
