// Containers that place their children: rows, columns, grids and tables.
//
//   <Column gap="8" padding="12"> ... </Column>
//
// Row and Column stand in layouts: children keep their length along the line, and those with dock="fill"
// share what is left. Grid and Table fill from code: all active children, with or without widgets.
#pragma once

#include "engine/widgets/Widget.h"

enum class Align { Start, Center, End, Stretch };
std::span<const std::string_view> EnumNames(Align);

class Line : public Widget {
  COMPONENT(Line, Widget, gap, align, justify, fit)
 public:
  float gap = 0;
  Align align = Align::Stretch;  // across the line
  Align justify = Align::Start;  // along it, when nothing fills the rest
  bool fit = false;              // as long as its children

  void Arrange() override;

 protected:
  explicit Line(bool isVertical = true) : isVertical(isVertical) {}
  bool isVertical;
};

class Row : public Line {
  COMPONENT(Row, Line)
 public:
  Row() : Line(false) {}
};

class Column : public Line {
  COMPONENT(Column, Line)
 public:
  Column() : Line(true) {}
};

// Grids and tables place their children on request: `Reposition` now, `RepositionLater` before the next
// drawing; and again when their own widget is resized. `automatic` does so once, before the first frame. The
// block of children rests in the widget on the same object, on the side that `pivot` names; without a sized
// widget that point of the block lies on the object. Where a text had to shrink, its likes in the other
// children become as small.
class ChildLayout : public Component {
  COMPONENT(ChildLayout, Component, automatic, hideInactive, pivot)
 public:
  bool automatic = true;
  bool hideInactive = true;  // inactive children take no place
  Pivot pivot = Pivot::TopLeft;

  void Reposition();
  void RepositionLater() { isPending = true; }
  std::vector<SceneObject*> ChildList() const;  // those laid out, in order

 protected:
  virtual void PlaceChildren(const std::vector<SceneObject*>& children) = 0;
  void OnEnable() override;
  void OnStart() override;
  void OnLateFrame() override;
  // The block reaches from `low` to `high`; around it lies `rim`, which counts within a widget.
  void PlaceBlock(const std::vector<SceneObject*>& children, Vector2 low, Vector2 high, Vector2 rim = {});

 private:
  void OnResized();
  void ShareTextSizes(const std::vector<SceneObject*>& children);
  std::vector<std::pair<Ref<Widget>, int>> smallerTexts;  // with the sizes that they had alone
  bool isPending = false, isPlaced = false;
};

class Grid : public ChildLayout {
  COMPONENT(Grid, ChildLayout, cellWidth, cellHeight, gap, vertical, maxPerLine)
 public:
  float cellWidth = 200, cellHeight = 200;  // 0: as the first child, with the gap
  float gap = 0;
  bool vertical = false;  // fills downwards first
  int maxPerLine = 0;     // 0: one endless line

 protected:
  void PlaceChildren(const std::vector<SceneObject*>& children) override;
};

// Rows as high as their highest cell, columns as wide as their widest.
class Table : public ChildLayout {
  COMPONENT(Table, ChildLayout, columns, gap)
 public:
  int columns = 1;  // 0: one endless row
  Vector2 gap;

  float ContentHeight() const { return contentHeight; }

 protected:
  void PlaceChildren(const std::vector<SceneObject*>& children) override;

 private:
  float contentHeight = 0;
};
