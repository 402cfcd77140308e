// A rectangle on a panel: the base of labels, sprites, buttons and rows.
//
// Sizes are whole units of the 1334 x 750 design. The object's position is the widget's pivot point. A widget
// places the children that ask for it: `dock` takes a side of what is left of the parent, `anchor` pins a
// point of the child to the same point of the parent; the others stay where they are put.
#pragma once

#include <span>

#include "engine/scene/Event.h"
#include "engine/widgets/Panel.h"

// Points of a rectangle, by rows from the top left.
enum class Pivot { TopLeft, Top, TopRight, Left, Center, Right, BottomLeft, Bottom, BottomRight, None };
std::span<const std::string_view> EnumNames(Pivot);
// 0 to 1 from the lower left corner.
Vector2 PivotPoint(Pivot pivot);

enum class Dock { None, Left, Right, Top, Bottom, Fill };
std::span<const std::string_view> EnumNames(Dock);

// Distances from the four sides; a layout gives one number, or "left,top,right,bottom".
struct Margin {
  float left = 0, top = 0, right = 0, bottom = 0;
};
bool ParseValue(std::string_view text, Margin& out);

class Widget : public Component {
  COMPONENT(Widget, Component, width, height, depth, pivot, color, alpha, dock, anchor, offset, margin,
            padding)
 public:
  int Width() const { return width; }
  int Height() const { return height; }
  void SetWidth(int value) { SetSize(value, height); }
  void SetHeight(int value) { SetSize(width, value); }
  void SetSize(int newWidth, int newHeight);

  int Depth() const { return depth; }
  void SetDepth(int value);
  Pivot GetPivot() const { return pivot; }
  void SetPivot(Pivot value);  // the object moves so that the rectangle stays

  const Color& GetColor() const { return color; }
  void SetColor(const Color& value) { color = value; }
  float Alpha() const { return alpha; }  // as given; clamped when drawn
  void SetAlpha(float value) { alpha = value; }
  // With the alpha of the widgets and panels around it, 0 to 1.
  float FinalAlpha() const;

  // In this object's own units.
  Rect LocalRect() const;
  // Lower left, upper left, upper right, lower right.
  void WorldCorners(Vector3 (&corners)[4]) const;

  bool IsAnchored() const { return dock != Dock::None || anchor != Pivot::None; }
  void SetDock(Dock value);
  void SetAnchor(Pivot value, Vector2 newOffset = {});
  void SetMargin(const Margin& value);
  const Margin& GetMargin() const { return margin; }
  // Places the children that ask for it, now. Otherwise once before the next touch or drawing.
  virtual void Arrange();
  void MarkLayout();
  // For whoever reads sizes in the call that shows, hides or fills something. While widgets are being
  // arranged it does nothing: `onResized` tells of the final size.
  static void ArrangePending();
  // Grows with whatever may change how much room something takes. What has been measured at this count
  // needn't be measured again.
  static uint32_t ChangesOfLayout() { return changesOfLayout; }
  static void NoteChangeOfLayout() { ++changesOfLayout; }
  Event<> onResized;
  // How high it must be for all that is docked in it, when it is that wide (ContentHeight.cpp). What scrolls
  // counts in full; what fills counts as high as its content.
  float ContentHeight(float width) const;

  // Around all widgets below a node, in the units of `relativeTo`; empty when there are none.
  static Rect Bounds(const SceneObject* node, const SceneObject* relativeTo, bool withInactive = false);

  // Draws in place; only called while the widget is visible.
  virtual void Draw(Painter& /*painter*/) {}
  // The final alpha, for Draw alone: the panel has handed it down.
  float DrawnAlpha() const { return drawnAlpha; }

  void OnFieldsChanged() override;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  // The size has changed, by code or by the parent's arrangement.
  virtual void OnResize() {}
  // Puts a child's rectangle (own units, y up) there, resizing it as it must.
  static void Place(Widget& child, const Rect& area, bool resizeWidth, bool resizeHeight);
  void PlaceAnchored(Widget& child) const;
  Rect ContentRect() const;  // without the padding
  // The widgets of the direct children that take part in the arrangement.
  std::vector<Widget*> ArrangedChildren() const;
  void TreeChanged() override;

  int width = 100, height = 100;
  int depth = 0;
  Pivot pivot = Pivot::Center;
  Color color;
  float alpha = 1;
  Dock dock = Dock::None;
  Pivot anchor = Pivot::None;
  Vector2 offset;
  Margin margin, padding;

 private:
  friend class Line;
  friend class Panel;
  float TakeAlpha(float panelAlpha, uint32_t drawing);

  Ref<Widget> outer;  // the next widget around it on the same panel, as that has last found it
  float drawnAlpha = 1;
  uint32_t drawnIn = 0;  // the panel's drawing that the alpha belongs to
  bool layoutPending = false;
  inline static uint32_t changesOfLayout = 0;
};
