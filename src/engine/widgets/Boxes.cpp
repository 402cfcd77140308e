/*
 * Places children in two ways. A Line measures its children along its axis, shares the rest among
 * the fillers and hands each child a cell. A ChildLayout passes its list of children to Grid or
 * Table, which lay them out from the origin to the right and downwards; PlaceBlock then shifts the
 * whole block to its pivot. Only after that are shrunken texts matched.
 */
#include "engine/widgets/Boxes.h"

#include <algorithm>
#include <map>

#include "engine/widgets/Label.h"
#include "engine/widgets/WholeLines.h"

REGISTER_COMPONENT(Line)
REGISTER_COMPONENT(Row)
REGISTER_COMPONENT(Column)
REGISTER_COMPONENT(ChildLayout)
REGISTER_COMPONENT(Grid)
REGISTER_COMPONENT(Table)

std::span<const std::string_view> EnumNames(Align) {
  static constexpr std::string_view names[] = {"start", "center", "end", "stretch"};
  return names;
}

void Line::Arrange() {
  std::vector<Widget*> children;
  float used = 0;
  int fillers = 0;
  for (Widget* child : ArrangedChildren()) {
    if (child->anchor != Pivot::None) continue;
    children.push_back(child);
    const Margin& m = child->margin;
    used += isVertical ? m.top + m.bottom : m.left + m.right;
    // A filler adds just its margins here; its length comes from what is left.
    if (child->dock == Dock::Fill) {
      ++fillers;
    } else {
      used += isVertical ? child->Height() : child->Width();
    }
  }
  // The count is unsigned, so an empty list must not reach the subtraction.
  if (!children.empty()) used += gap * (children.size() - 1);

  // With a filler the length has to come from outside, as the filler takes its own from it.
  if (fit && fillers == 0) {
    int length = static_cast<int>(
        std::ceil(used + (isVertical ? padding.top + padding.bottom : padding.left + padding.right)));
    isVertical ? SetHeight(length) : SetWidth(length);
  }
  // Read after the fit above, which may have changed the size.
  Rect area = ContentRect();
  // Children that are too long give a rest of 0: fillers shrink to nothing and the others run past
  // the end.
  float rest = std::max((isVertical ? area.height : area.width) - used, 0.0f);
  float place = 0;
  if (fillers == 0 && justify == Align::Center) place = rest / 2;
  if (fillers == 0 && justify == Align::End) place = rest;

  for (Widget* child : children) {
    const Margin& m = child->margin;
    bool fills = child->dock == Dock::Fill;
    // In a row 300 wide with gap 10, one child of 50 and two fillers, used is 50 + 20 = 70, the
    // rest is 230 and each filler gets 115.
    float length = fills ? rest / fillers : isVertical ? child->Height() : child->Width();
    place += isVertical ? m.top : m.left;
    // y grows upwards, so a column counts down from the top while a row counts from the left.
    Rect cell =
        isVertical ? Rect{area.x + m.left, area.Top() - place - length, area.width - m.left - m.right, length}
                   : Rect{area.x + place, area.y + m.bottom, length, area.height - m.top - m.bottom};
    bool stretches = align == Align::Stretch;
    // For Start and End the cell shrinks to the child's own size across the line and moves to that
    // side. Center keeps the full cell.
    if (!stretches && align != Align::Center) {
      float across = static_cast<float>(isVertical ? child->Width() : child->Height());
      if (isVertical) {
        if (align == Align::End) cell.x = cell.Right() - across;
        cell.width = across;
      } else {
        if (align == Align::Start) cell.y = cell.Top() - across;
        cell.height = across;
      }
    }
    // The flags go by x and y, not by along and across, hence the swap.
    Place(*child, cell, isVertical ? stretches : fills, isVertical ? fills : stretches);
    place += length + gap + (isVertical ? m.bottom : m.right);
  }
  // Pinned children lie over the line.
  for (Widget* child : ArrangedChildren()) {
    if (child->anchor != Pivot::None) PlaceAnchored(*child);
  }
}

std::vector<SceneObject*> ChildLayout::ChildList() const {
  std::vector<SceneObject*> children;
  for (SceneObject* child : object->Children()) {
    if (!hideInactive || child->IsActiveSelf()) children.push_back(child);
  }
  return children;
}

// Pending widgets are arranged first because placing reads their sizes. From here on a resize
// places the children again; before the first call it does nothing.
void ChildLayout::Reposition() {
  Widget::ArrangePending();
  isPlaced = true;
  std::vector<SceneObject*> children = ChildList();
  PlaceChildren(children);
  ShareTextSizes(children);
  Widget::NoteChangeOfLayout();
}

void ChildLayout::ShareTextSizes(const std::vector<SceneObject*>& children) {
  // Texts made smaller last time get their own size back first, or they could never grow again. A
  // label may have died since then.
  for (auto& [text, size] : smallerTexts) {
    if (text) text->Get<Label>()->SetFontSize(size);
  }
  smallerTexts.clear();
  std::map<std::pair<std::string, int>, std::vector<Label*>> likes;
  for (SceneObject* child : children) {
    for (Label* label : child->AllInChildren<Label>()) {
      // Labels are alike when they share both name and font size.
      if (label->Lines().Fit() == TextFit::Shrink) likes[{label->Name(), label->FontSize()}].push_back(label);
    }
  }
  for (const auto& [like, labels] : likes) {
    int smallest = like.second;
    // If two labels "title" have size 30 and one had to shrink to 24, both are set to 24, and 30
    // is remembered for each.
    for (const Label* label : labels) smallest = std::min(smallest, label->Lines().FinalSize());
    if (smallest == like.second) continue;
    for (Label* label : labels) {
      smallerTexts.emplace_back(label, like.second);
      label->SetFontSize(smallest);
    }
  }
}

void ChildLayout::OnResized() {
  if (isPlaced) PlaceChildren(ChildList());
}

void ChildLayout::OnEnable() {
  if (auto* widget = Get<Widget>()) widget->onResized.Add(this, &ChildLayout::OnResized);
}

void ChildLayout::OnStart() {
  if (automatic) Reposition();
}

void ChildLayout::OnLateFrame() {
  if (!isPending) return;
  // Cleared before the work, so that a request made during it holds for the next frame. Several
  // requests in one frame cost one pass.
  isPending = false;
  Reposition();
}

// Moves all children by the same shift, so their places relative to each other stay. If the widget
// starts at x = -200, point.x is 0, low.x is 0 and the rim is 50, the shift is -200 + 50 = -150:
// the first centre lands at -150 and its cell's edge at -200.
void ChildLayout::PlaceBlock(const std::vector<SceneObject*>& children, Vector2 low, Vector2 high,
                             Vector2 rim) {
  Vector2 point = PivotPoint(pivot), place;
  auto* widget = Get<Widget>();
  if (widget && widget->Width() > 0 && widget->Height() > 0) {
    Rect rect = widget->LocalRect();
    place = {rect.x + point.x * rect.width, rect.y + point.y * rect.height};
    low -= rim;
    high += rim;
  }
  Vector3 shift(place - Vector2{Lerp(low.x, high.x, point.x), Lerp(low.y, high.y, point.y)});
  for (SceneObject* child : children) child->SetLocalPosition(child->LocalPosition() + shift);
}

void Grid::PlaceChildren(const std::vector<SceneObject*>& children) {
  if (children.empty()) return;
  Vector2 cell{cellWidth, cellHeight};
  if (auto* first = children[0]->Get<Widget>()) {
    if (cell.x <= 0) cell.x = first->Width() + gap;
    if (cell.y <= 0) cell.y = first->Height() + gap;
  }
  const int count = static_cast<int>(children.size()), perLine = std::max(maxPerLine, 1);
  // True for an endless column and for rows that wrap, where the row distance may be adjusted. The
  // division rounds up: 7 children at 3 per line make 3 rows.
  if (vertical == (maxPerLine == 0)) {
    cell.y += WholeLines::Apart(*object, cell.y, gap, vertical ? count : (count + perLine - 1) / perLine);
  }
  int longest = 0, lines = 0;
  for (size_t i = 0; i < children.size(); ++i) {
    int index = static_cast<int>(i);
    int along = maxPerLine > 0 ? index % maxPerLine : index;
    int line = maxPerLine > 0 ? index / maxPerLine : 0;
    // These are the highest indices, not counts, so times the cell size they give the distance
    // between the outer centres.
    longest = std::max(longest, along);
    lines = std::max(lines, line);
    int column = vertical ? line : along, row = vertical ? along : line;
    children[i]->SetLocalPosition({column * cell.x, -row * cell.y, children[i]->LocalPosition().z});
  }
  // Cells lie around their centres; the block reaches from the first centre to the last.
  Vector2 last =
      vertical ? Vector2{lines * cell.x, -longest * cell.y} : Vector2{longest * cell.x, -lines * cell.y};
  PlaceBlock(children, {0, last.y}, {last.x, 0}, (cell - Vector2{gap, gap}) / 2);
}

void Table::PlaceChildren(const std::vector<SceneObject*>& children) {
  // At least 1, as the remainder below divides by it.
  size_t perRow = columns > 0 ? static_cast<size_t>(columns) : std::max<size_t>(children.size(), 1);
  std::vector<Rect> cells;
  std::vector<float> widths(std::min(perRow, children.size()), 0.0f), heights;
  for (size_t i = 0; i < children.size(); ++i) {
    Rect cell = Widget::Bounds(children[i], object);
    Vector3 position = children[i]->LocalPosition();
    // Makes the bounds relative to the child's own origin, so that its present place has no
    // influence and repeated calls give the same result.
    cell.x -= position.x;
    cell.y -= position.y;
    cells.push_back(cell);
    if (i % perRow == 0) heights.push_back(0);
    widths[i % perRow] = std::max(widths[i % perRow], cell.width);
    heights.back() = std::max(heights.back(), cell.height);
  }
  float y = 0, width = 0, between = gap.y;
  // Row distances are adjusted only when all rows are equally high.
  if (!heights.empty() && std::ranges::count(heights, heights[0]) == std::ssize(heights)) {
    between += WholeLines::Apart(*object, heights[0] + gap.y, gap.y, static_cast<int>(heights.size()));
  }
  for (size_t row = 0; row < heights.size(); ++row) {
    float x = 0;
    for (size_t column = 0; column < perRow && row * perRow + column < children.size(); ++column) {
      size_t i = row * perRow + column;
      // Puts the left edge of the bounds at x and their top at y, wherever the child's origin lies
      // within them.
      children[i]->SetLocalPosition({x - cells[i].x, y - cells[i].Top(), children[i]->LocalPosition().z});
      x += widths[column] + gap.x;
    }
    width = std::max(width, x - gap.x);
    y -= heights[row] + between;
  }
  // Takes off the distance added after the last row: heights 40 and 60 with 10 between leave y at
  // -120, so the content is 110 high.
  contentHeight = heights.empty() ? 0 : -y - between;
  PlaceBlock(children, {0, -contentHeight}, {width, 0});
}
