// A tap area. The topmost by depth takes a touch and blocks what lies behind it, also without a handler.
//
// A release reaches the pressed object even when the finger has left it. A drag begins once the finger has
// moved far enough; the touch is then no click any more.
#pragma once

#include "engine/scene/Event.h"
#include "engine/widgets/Widget.h"

class Collider : public Component {
  COMPONENT(Collider, Component, center, size, fitsWidget, onPress, onRelease, onClick, onDragStart, onDrag,
            onDragEnd)
 public:
  // In the object's own units. While it fits the widget, it follows the widget's size.
  Rect Area() const;
  Vector2 Center() const { return Area().Center(); }
  Vector2 Size() const { return {Area().width, Area().height}; }
  void SetArea(Vector2 newCenter, Vector2 newSize);
  void FitWidget() { fitsWidget = true; }

  Event<Collider*> onPress, onRelease, onClick, onDragStart, onDragEnd;
  Event<Collider*, Vector2> onDrag;  // units moved since the last event
  // The touch ended without a release on purpose: the system took it, or the object was hidden.
  Event<Collider*> onCancel;

  // Of the widget on this object, else of the lowest below it.
  int Depth() const;
  bool Contains(Vector3 world) const;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void TreeChanged() override;

 private:
  Vector2 center, size;
  bool fitsWidget = true;
};
