/*
 * Finds the facts about a scroll view that whole lines depend on: its height for Apart, and for
 * Settle the place where its glide would end. Both leave views alone that don't scroll vertically.
 */
#include "engine/widgets/WholeLines.h"

#include "engine/widgets/Boxes.h"
#include "engine/widgets/ScrollView.h"

float WholeLines::Apart(const SceneObject& list, float length, float gap, int count) {
  auto* view = list.Parent() ? list.Parent()->Get<ScrollView>() : nullptr;
  if (!view || view->movement != Movement::Vertical || length <= 0) return 0;
  return Apart(view->View().BaseClipRegion().size.y, length, gap, count);
}

void WholeLines::Settle(ScrollView& view) {
  if (view.movement != Movement::Vertical) return;
  const Panel::Region window = view.View().FinalClipRegion();
  const Rect content = view.ContentBounds();
  const float way = content.Top() - (window.center.y + window.size.y / 2),
              end = content.height - window.size.y;
  // Measured from the content's top: with lines of 100 and end at 650, a glide to 230 is led back
  // to 200. Outside 0 to `end` the glide is left alone.
  const float rest = way + view.GlideLeft().y;
  if (rest <= 0 || rest >= end) return;
  float target = end;
  for (SceneObject* child : view.object->Children()) {
    auto* list = child->Get<ChildLayout>();
    if (!list || !child->IsActive()) continue;
    for (SceneObject* line : list->ChildList()) {
      const float start = content.Top() - Widget::Bounds(line, view.object).Top();
      if (std::abs(start - rest) < std::abs(target - rest)) target = std::min(start, end);
    }
  }
  if (target < end || end - rest < 1) view.SetGlide({0, target - way, 0});
}
