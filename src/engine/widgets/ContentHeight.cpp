/*
 * Works out how high a widget must be to hold its content at a given width, recursing into
 * children whose height depends on their own width. Labels and scroll views answer directly, a
 * ChildLayout is measured from where its children stand, and the rest is computed from docks,
 * margins, gaps and padding.
 */
#include <algorithm>

#include "engine/widgets/Boxes.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/ScrollView.h"

float Widget::ContentHeight(float wide) const {
  if (auto* label = dynamic_cast<const Label*>(this))
    return static_cast<float>(label->HeightAt(std::lround(wide)));
  float around = padding.top + padding.bottom;
  if (auto* view = Get<ScrollView>()) return view->ContentBounds().height + around;
  std::vector<Widget*> children = ArrangedChildren();
  if (Get<ChildLayout>()) {
    float lowest = 0, highest = 0;
    for (const Widget* child : children) {
      Rect area = child->LocalRect();
      float at = child->object->LocalPosition().y;
      // The first child sets both bounds; otherwise the starting 0 would count as an edge.
      lowest = child == children[0] ? at + area.y : std::min(lowest, at + area.y);
      highest = child == children[0] ? at + area.Top() : std::max(highest, at + area.Top());
    }
    return highest - lowest + around;
  }
  std::erase_if(children, [](const Widget* child) { return child->anchor != Pivot::None; });
  wide -= padding.left + padding.right;

  auto* line = dynamic_cast<const Line*>(this);
  bool isRow = dynamic_cast<const Row*>(this) != nullptr;
  if (isRow) {
    // What the fixed children leave over is split evenly among the fillers. With 300 units, a gap
    // of 10, two children 50 wide and one filler, 300 - 20 - 100 leaves it 180.
    float rest = wide - line->gap * static_cast<float>(std::max<size_t>(children.size(), 1) - 1), highest = 0;
    int fillers = 0;
    for (const Widget* child : children) {
      rest -= child->margin.left + child->margin.right;
      child->dock == Dock::Fill ? ++fillers : rest -= static_cast<float>(child->width);
    }
    for (const Widget* child : children) {
      float own =
          child->dock == Dock::Fill ? rest / static_cast<float>(fillers) : static_cast<float>(child->width);
      bool isStretched = line->align == Align::Stretch;
      float high = isStretched ? child->ContentHeight(own) : static_cast<float>(child->height);
      highest = std::max(highest, high + child->margin.top + child->margin.bottom);
    }
    return highest + around;
  }

  // From the top downwards; what stands side by side takes the highest.
  float used = 0, beside = 0;
  for (const Widget* child : children) {
    const Margin& m = child->margin;
    float own = wide - m.left - m.right, edges = m.top + m.bottom;
    bool isUpright = line || child->dock == Dock::Top || child->dock == Dock::Bottom;
    if (isUpright) {
      // In a Line a filler counts with its content's height, since its present height may only
      // come from the space it was given.
      used += edges + (line && child->dock == Dock::Fill ? child->ContentHeight(own) : child->height);
    } else if (child->dock == Dock::Fill) {
      beside = std::max(beside, edges + child->ContentHeight(own));
    } else if (child->dock != Dock::None) {
      beside = std::max(beside, edges + child->ContentHeight(static_cast<float>(child->width)));
      // Order matters: a side child narrows the width for those after it. From 300, a child 80
      // wide with margins of 5 and 5 leaves 210.
      wide -= static_cast<float>(child->width) + m.left + m.right;
    }
  }
  if (line && !children.empty()) used += line->gap * static_cast<float>(children.size() - 1);
  return used + beside + around;
}
