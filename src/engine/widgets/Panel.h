// Draw order and clipping of the widgets below it, up to the next panel.
//
// A panel with a larger depth lies above; inside it, widgets with a larger depth, then those that come later
// in the tree. A clipping panel also clips the panels and renderables nested in it.
#pragma once

#include <functional>

#include "engine/drawing/Renderable.h"

class Collider;
class Widget;

class Panel : public Renderable {
  COMPONENT(Panel, Renderable, alpha, clips, clipCenter, clipSize, clipOffset)
 public:
  int Depth() const { return SortingOrder(); }
  void SetDepth(int depth) { SetSortingOrder(depth); }

  float Alpha() const { return alpha; }
  void SetAlpha(float value) { alpha = value; }

  // The clip region is a rectangle around its centre plus the clip offset, in this object's local units. A
  // panel with a widget on its own object and no size of its own takes the widget's.
  bool Clips() const { return clips; }
  void SetClips(bool value) { clips = value; }
  struct Region {
    Vector2 center, size;
    Rect Area() const { return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y}; }
    bool operator==(const Region&) const = default;
  };
  Region BaseClipRegion() const;
  void SetBaseClipRegion(const Region& region) {
    clipCenter = region.center;
    clipSize = region.size;
  }
  Vector2 ClipOffset() const { return clipOffset; }
  void SetClipOffset(Vector2 offset);  // calls the clip-moved handler when it changes
  Region FinalClipRegion() const;
  // Of the clip region, or of the whole view when it doesn't clip: lower left, upper left, upper right,
  // lower right.
  void WorldCorners(Vector3 (&corners)[4]) const;
  Vector2 ViewSize() const { return FinalClipRegion().size; }
  bool IsVisible(const Widget& widget) const;  // any part of it

  // Assigned, not added; runs inside every move of the clip, whatever its cause, and when its size changes.
  std::function<void(Panel&)> onClipMove;
  void OnWidgetResized() {
    if (clipSize == Vector2() && onClipMove) onClipMove(*this);
  }

  void Draw(Painter& painter) override;
  // Widgets and tap areas as drawn, the topmost last.
  const std::vector<Widget*>& Widgets();
  const std::vector<Collider*>& Colliders();
  // The order of widgets or tap areas has changed.
  void MarkOrder() { isOrdered = false; }

  // With the alpha of everything around it.
  float FinalAlpha() const;

  // The panel that draws this object; one is made on its topmost ancestor when there is none.
  static Panel* Of(const SceneObject* object);
  // Whether no clipping panel around the object hides this world point.
  static bool ShowsPoint(const SceneObject* object, Vector3 world);
  // Pushes the clip regions that hold for a renderable: its own, if it is a panel, and those around it.
  // Returns how many to pop.
  static int PushClips(Painter& painter, const Renderable& drawn);

 protected:
  void OnEnable() override;
  void OnFieldsChanged() override;

 private:
  void Order();
  bool PushClip(Painter& painter) const;

  float alpha = 1;
  bool clips = false;
  Vector2 clipCenter, clipSize, clipOffset;
  std::vector<Widget*> widgets;
  std::vector<Collider*> colliders;
  bool isOrdered = false;
};
