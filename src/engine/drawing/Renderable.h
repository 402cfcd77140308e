// What a camera draws: panels of widgets, sprites, meshes, lines and particles.
//
// One scale orders them all: a renderable with sorting order D + 1 lies just above a panel of depth D. Equal
// ones are drawn far to near, then in order of activation.
#pragma once

#include <functional>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Canvas.h"

// Where a renderable draws: the canvas, and the way from the world to its pixels.
class Painter {
 public:
  Painter(Canvas& canvas, const Camera& camera);

  Canvas& canvas;
  const Camera& camera;
  Vector2 ToPixels(Vector3 world) const {
    const Vector2 pixels{origin.x + axisX.Dot(world), origin.y + axisY.Dot(world)};
    return isDeep ? middle + (pixels - middle) / std::max(Away(world), Camera::kNearest) : pixels;
  }
  // Grows into the distance, and evenly over the screen: for sorting, and for solids that hide one another.
  float Distance(Vector3 world) const { return DepthAt(Away(world)); }
  float DepthAt(float away) const {
    return isDeep ? kDeepest * (1 - Camera::kNearest / std::max(away, Camera::kNearest)) : away;
  }
  float Away(Vector3 world) const { return forward.Dot(world) - nearest; }  // along the view, in world units
  float PixelsPerUnit(Vector3 at) const {
    return isDeep ? scale / std::max(Away(at), Camera::kNearest) : scale;
  }
  float PixelsPerUnit() const { return scale; }  // without a field of view
  bool IsDeep() const { return isDeep; }         // the camera has a field of view
  // The canvas for solids of this sorting order. They hide one another by depth; those of a higher order lie
  // above all of a lower one.
  Canvas& SolidsOf(int sortingOrder) {
    if (!hasSolids || solidOrder != sortingOrder) canvas.ClearDepth();
    hasSolids = true;
    solidOrder = sortingOrder;
    return canvas;
  }
  // The pixel rectangle around four corners.
  Rect PixelBounds(const Vector3 (&corners)[4]) const;

 private:
  static constexpr float kDeepest = 4000;

  Vector3 axisX, axisY, forward;
  Vector2 origin, middle;
  float nearest;
  float scale;  // at a distance of 1
  bool isDeep;
  bool hasSolids = false;
  int solidOrder = 0;
};

class Panel;

class Renderable : public Component {
  COMPONENT(Renderable, Component, sortingOrder)
 public:
  int SortingOrder() const { return sortingOrder; }
  void SetSortingOrder(int value);

  virtual void Draw(Painter& painter) = 0;
  static const std::vector<Renderable*>& All();  // the running ones, in drawing order but for distance

  // The nearest panel around it, if there is one; a panel's own is the next one out.
  const Panel* OuterPanel() const;

  // Whether it lies below the panel around it, where nobody sees or taps it; and who hears of each that comes
  // up so.
  bool IsBelowPanel() const;
  static std::function<void(Renderable&)> onBelowPanel;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnFieldsChanged() override;
  void TreeChanged() override;
  static void NotePanel() { ++panelEdition; }  // one has come up, perhaps between others and their panel
  int sortingOrder = 0;

 private:
  void CheckPlace();

  size_t place = 0;  // among the running ones
  mutable Ref<const Panel> outer;
  mutable uint32_t outerFoundIn = 0;  // which edition of the panels
  inline static uint32_t panelEdition = 1;
};
