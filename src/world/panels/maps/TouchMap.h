// A map that fingers drag and pinch inside the widget around it, which it always covers.
//
//   <Widget dock="fill" also="Panel" clips="true">
//     <TouchMap field="map" width="1200" height="600" minScale="1.5" maxScale="3.75"/>
//   </Widget>
//
// Only fingers that begin on the map, or on what stands on it, move it.
#pragma once

#include <functional>

#include "engine/input/Gestures.h"
#include "engine/widgets/Collider.h"

class TouchMap : public Widget, public GestureListener {
  COMPONENT(TouchMap, Widget, minScale, maxScale, zoomSpeed)
 public:
  float Zoom() const { return object->LocalScale().x; }
  // Brings a place of the map to the middle, or as near to it as its edges allow.
  void Center(Vector2 place);
  // What of the map shows, in its own units.
  Rect Seen() const;
  std::function<void()> onMoved;  // dragged, zoomed or centred

  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  void OnEnable() override;
  void OnDrag(const DragGesture& drag) override;
  void OnPinch(const PinchGesture& pinch) override;

 private:
  bool IsAt(Vector2 pixel) const;
  Vector2 View() const;
  void MoveTo(Vector2 position);
  void SetZoom(float zoom, Vector2 fixed);

  float minScale = 1, maxScale = 2;
  float zoomSpeed = 1;  // for each centimetre between the fingers
  bool isHeld = false;
};
