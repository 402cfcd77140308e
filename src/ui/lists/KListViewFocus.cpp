// How a virtual list moves by itself: to a row, to its ends, and to the row nearest to the focus.
#include "engine/motion/Tween.h"
#include "ui/lists/KListView.h"
#include "ui/lists/SpringPanel.h"

// Scrolls until the row `index` starts at the window's beginning. An index out of range is
// ignored, and so is an animated call while another move runs. The bounds are brought up to date
// first, because the target is read from `rows`. Only without `focusItem` is the target held to
// the furthest offset.
void KListView::Focus(int index, float time, bool instant) {
  if (index < 0 || index >= DataCount() || (moving && !instant)) return;
  if (bRefresh || !isLaidOut) UpdateBounds();
  float target = static_cast<float>(rows.Start(index));
  if (!focusItem) target = std::min(target, Furthest());
  if (focusItem) focusedItemIndex = index;
  // Momentum or a running spring would go on moving the panel against the tween.
  dragPanel->SetMomentum({});
  SpringPanel::Cancel(dragPanel->object);
  if (instant) return ScrollTo(target);
  moving = true;
  Tween::Number<float>(this, Offset(), target, time, [this](float offset) { ScrollTo(offset); })
      .With(Ease::Linear)
      .OnComplete([this] {
        // Cleared before the handler runs, and the handler is copied, so it may start the next
        // Focus or replace `onMoveFinished`.
        moving = false;
        if (auto finished = onMoveFinished) finished();
      })
      .Play();
}

// The point, in the coordinates of the content's parent, that Recenter brings a row to. Sideways,
// with a window 600 wide, focusOffset 300, cellWidth 200 and focusScale 1, it lies at 300 - 100 -
// 300 = -100 from the window's center.
Vector3 KListView::FocusCenter() const {
  Panel::Region window = dragPanel->View().FinalClipRegion();
  Vector3 center = dragPanel->object->LocalPosition() + Vector3(window.center);
  if (IsVertical()) {
    center.y += focusOffset - window.size.y / 2 + cellHeight * focusScale / 2;
  } else {
    // Pages as wide as the list come to rest at its edge.
    center.x += (cellWidth > 0 ? focusOffset - cellWidth * focusScale / 2 : 0) - window.size.x / 2;
  }
  return center;
}

void KListView::Recenter() {
  SceneObject* content = dragPanel->object;
  dragPanel->SetMomentum({});
  Vector3 focus = FocusCenter() - content->LocalPosition();
  ViewListItem *nearest = nullptr, *second = nullptr;
  float nearestWay = 0, secondWay = 0;
  auto wayOf = [&](const ViewListItem& item) {
    Vector3 place = item.Position();
    return IsVertical() ? place.y - HeightForRowAtIndexPath(item.ItemIndex()) / 2 - focus.y
                        : place.x - focus.x;
  };
  // One pass keeps the two nearest items: a new nearest one pushes the old one into second place.
  for (ViewListItem* item : VisibleItems()) {
    float way = std::abs(wayOf(*item));
    if (!nearest || way < nearestWay) {
      second = std::exchange(nearest, item);
      secondWay = std::exchange(nearestWay, way);
    } else if (!second || way < secondWay) {
      second = item;
      secondWay = way;
    }
  }
  if (!nearest) return;
  // A small pull is enough to leave the row that has the focus.
  bool leaves = second && nearest->ItemIndex() == focusedItemIndex &&
                secondWay * secondWay < smoothPara * nearestWay * nearestWay;
  // With a smoothPara of 4, a focused row 40 away gives way to a second one 60 away, as 3600 < 4 *
  // 1600.
  ViewListItem* chosen = leaves ? second : nearest;
  focusedItemIndex = chosen->ItemIndex();
  float way = wayOf(*chosen);
  // The content moves against the distance: a row 30 too far to the right takes it 30 to the left.
  Vector3 target = content->LocalPosition() - (IsVertical() ? Vector3(0, way) : Vector3(way, 0));
  SpringPanel::Begin(content, target, springStrength)->onFinished = [self = Ref<KListView>(this)] {
    if (self && self->onFinished) self->onFinished();
  };
}

float KListView::ScaleForItemAtIndexPath(int index) {
  if (!focusItem || focusScale <= 1 || !CellForRowAtIndexPath(index)) return 1;
  float x = static_cast<float>(rows.Start(index)) - Offset();
  float low = focusOffset - focusArea / 2, high = focusOffset + focusArea / 2;
  if (x + cellWidth <= low || x >= high) return 1;
  float slope = (x - focusOffset) * 2 * (focusScale - 1), top = (cellWidth + focusArea) * focusScale;
  // With cellWidth 100, focusScale 1.5, focusArea 150 and focusOffset 300, x going from 125 to 225
  // takes the scale from 200 / 200 = 1 to 300 / 200 = 1.5.
  if (x <= low) return (top + slope) / (focusArea + cellWidth * (2 - focusScale));
  focusArea = cellWidth * focusScale;
  return (top - slope) / focusArea;
}

void KListView::ScaleItem(float scale, ViewListItem* item) {
  item->object->SetLocalScale({scale, scale, item->object->LocalScale().z});
}

// With `bottomData` the two ends change places: the top is the furthest offset and the bottom is
// 0.
void KListView::MoveToTop() {
  ScrollTo(bottomData ? Furthest() : 0);
}

void KListView::MoveToBottom() {
  ScrollTo(bottomData ? 0 : Furthest());
}

// Half a unit short of the end counts as there. `bEnd` is set before the handler runs, so a
// CheckEnd from within it doesn't call it again; only leaving the end arms it anew.
void KListView::CheckEnd() {
  bool isThere = !items.empty() && Offset() >= static_cast<float>(rows.Total()) - WindowLength() - 0.5f;
  if (isThere && !std::exchange(bEnd, true)) onEndHandler(this);
  bEnd = isThere;
}
