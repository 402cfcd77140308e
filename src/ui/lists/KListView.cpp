/*
 * Lays out a scrolling list and gives cells only to the rows in its window, reusing those that
 * leave it. UpdateBounds is the full pass: it measures the rows, sets the content bounds, restores
 * the scroll position and ends in UpdateRows, which parks, fetches and places the cells. Scrolling
 * calls UpdateRows directly, without measuring again. Positions are distances from the beginning
 * of the list, whatever its direction; Offset and Along translate them for the scroll view. While
 * bRefresh is set, scrolling shows nothing new until OnFrame has done the full pass.
 */
#include "ui/lists/KListView.h"

#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "ui/lists/RowList.h"
#include "ui/lists/SpringPanel.h"

REGISTER_COMPONENT(KListView)

namespace {
constexpr float kAtBeginning = 10;  // units; scrolled no further, a list shows what is new
}

void KListView::OnCreate() {
  if (!dragPanel) dragPanel = object->InChildren<ScrollView>(true);
  if (!dragPanel) {
    SceneObject* made = SceneObject::Create("scrollView", object);
    made->Add<Widget>()->SetDock(Dock::Fill);
    dragPanel = made->Add<ScrollView>();
    dragPanel->View().SetClips(true);
  }
  // Row 0 begins where the window does.
  Pivot corner = bottomData ? Pivot::BottomLeft : Pivot::TopLeft;
  if (auto* window = dragPanel->Get<Widget>()) window->SetPivot(corner);
  dragPanel->contentPivot = corner;
  dragPanel->movement = movement;
  dragPanel->object->GetOrAdd<Collider>();
  Ref<KListView> self = this;
  dragPanel->onMoving = [self](Vector3) {
    if (self && self->isLaidOut && !self->bRefresh) self->UpdateRows(false);
  };
  dragPanel->onDragStarted = [self] {
    if (self && self->onListViewDragBegin) self->onListViewDragBegin();
  };
  dragPanel->onDragFinished = [self] {
    if (self) self->OnDragFinished();
  };
}

void KListView::OnFrame() {
  // Besides a pending refresh, a changed window size calls for a new layout, but only after the
  // first one has been made.
  if (!bRefresh && (!isLaidOut || dragPanel->View().ViewSize() == windowSize)) return;
  UpdateBounds();
}

void KListView::OnDragFinished() {
  if (focusItem) Recenter();
  // Called through a copy, so the handler may replace or clear the member while it runs.
  if (auto finished = onListViewDragFinished) finished();
}

// Projects the movement since the first layout onto the list's direction. In a vertical list from
// the top, a clip offset that went from 0 to -250 gives 250.
float KListView::Offset() const {
  Vector2 moved = zeroOffset - dragPanel->View().ClipOffset();
  return Vector3(moved).Dot(Along(1));
}

Vector3 KListView::Along(float way) const {
  return !IsVertical() ? Vector3(-way, 0) : Vector3(0, bottomData ? -way : way);
}

// Rows that don't fill the window can't scroll: a total of 500 in a window of 800 gives 0, not
// -300.
float KListView::Furthest() const {
  return std::max(static_cast<float>(rows.Total()) - WindowLength(), 0.0f);
}

float KListView::HeightForRowAtIndexPath(int index) const {
  return index < 0 || index >= rows.Count() ? 0
         : IsVertical()                     ? static_cast<float>(rows.Length(index))
                                            : cellHeight;
}

float KListView::GetTotalHeight() const {
  return IsVertical() ? static_cast<float>(rows.Total()) : cellHeight;
}

float KListView::GetTotalWidth() const {
  return IsVertical() ? cellWidth : static_cast<float>(rows.Total());
}

std::vector<KListView::Seen> KListView::RowsInSight() const {
  std::vector<Seen> seen;
  for (auto& [row, item] : items) {
    // Cells that end before the edge are left out. The map runs by row, so the first one in sight
    // leads the list. A row cut by the edge has a negative start: one beginning at 300 with the
    // list at 350 gives -50.
    if (item && rows.Start(row + 1) > Offset()) {
      seen.push_back({item->rowKey, row, static_cast<float>(rows.Start(row)) - Offset()});
    }
  }
  return seen;
}

// So that the first of these rows that still exists stays where it is.
float KListView::OffsetToKeep(const std::vector<Seen>& seen) {
  for (const Seen& before : seen) {
    const int now = NearestRow(before.row, rows.Count(), [&](int row) { return KeyOf(row) == before.key; });
    // If two rows of 100 were added before that row, it now begins at 500, and 500 + 50 scrolls
    // the list to 550, where the row looks unmoved.
    if (now >= 0) return static_cast<float>(rows.Start(now)) - before.start;
  }
  return Offset();
}

void KListView::MeasureRows() {
  const int count = DataCount();
  if (!keyForRowAtIndexPath && count != rows.Count()) {
    Input::Drop(dragPanel->object);  // the pressed row may be another one now
  }
  if (!IsVertical()) {
    rows.Set(count, RowWidth());
  } else if (heightForRowAtIndexPath) {
    rows.Set(count, cellHeight, [this](int row) { return heightForRowAtIndexPath(this, row); });
  } else {
    rows.Set(count, cellHeight);
  }
}

void KListView::UpdateBounds() {
  Widget::ArrangePending();
  Panel& panel = dragPanel->View();
  // Taken only once, since later clip offsets include the scrolling.
  if (!isLaidOut) zeroOffset = panel.ClipOffset();
  // These values and the rows in sight belong to the old measurements, so they are read before
  // MeasureRows replaces them.
  const float before = Offset(), beyond = isLaidOut ? before - Furthest() : 0;
  const bool isPulled = isLaidOut && (before < 0 || beyond > 0);  // past an end, by a finger or a spring
  const bool keeps = keyForRowAtIndexPath && before > kAtBeginning && !moving;
  const std::vector<Seen> seen = keeps ? RowsInSight() : std::vector<Seen>();
  isLaidOut = true;
  windowSize = panel.ViewSize();
  MeasureRows();
  float width = std::max(GetTotalWidth(), windowSize.x), height = std::max(GetTotalHeight(), windowSize.y);
  // From the top, the content reaches down from 0 to -height; with bottomData it rises from 0.
  dragPanel->SetContentBounds({0, bottomData ? 0 : -height, width, height});

  bRefresh = true;  // no rows while the old ones are still in place
  float offset = OffsetToKeep(seen);
  // Keeps the pull past the far end when the list shrinks: at 530 with a limit of 500 it is 30
  // beyond, so a new limit of 300 allows 330. A negative offset passes unchanged.
  if (isPulled) offset = std::min(offset, Furthest() + std::max(beyond, 0.0f));
  SpringPanel::Carry(dragPanel->object, Along(offset - before));
  ScrollTo(offset);
  if (!isPulled) {
    dragPanel->RestrictWithinBounds(true);
  } else if (!dragPanel->IsPressed() && !focusItem) {
    dragPanel->StopSpring();
    dragPanel->RestrictWithinBounds(false);
  }
  // Cleared before the cells are filled, so that a RefreshLater called by the owner meanwhile
  // still holds for the next frame.
  bRefresh = false;
  dragPanel->UpdateScrollbars(false);
  UpdateRows(true);
}

void KListView::UpdateRows(bool anew) {
  int count = DataCount();
  // The data changed without a reload, so the measurements no longer fit; the full pass comes back
  // here with equal counts.
  if (count != rows.Count()) return UpdateBounds();
  float offset = Offset();
  startIndex = rows.At(offset);
  if (rows.Start(startIndex + 1) <= offset) ++startIndex;  // it ends right at the edge
  // An empty list gives -1 here, and neither loop over the rows then runs.
  startIndex = std::min(startIndex, count - 1);
  int end = startIndex;
  while (end >= 0 && end < count && rows.Start(end) < offset + WindowLength()) ++end;

  std::vector<Ref<ViewListItem>> parked;
  // Walked backwards because idle cells are taken from the end of their buffer, which offers the
  // first row's cell first. Park erases from items, so the cells are collected before it is
  // called.
  for (auto item = items.rbegin(); item != items.rend(); ++item) {
    if (item->second && (anew || item->first < startIndex || item->first >= end)) {
      parked.push_back(item->second);
    }
  }
  for (ViewListItem* item : parked) Park(item);
  struct Missing {
    int row;
    int64_t key;
  };
  std::vector<Missing> missing;
  for (int row = std::max(startIndex, 0); row < end; ++row) {
    auto found = items.find(row);
    if (found == items.end() || !found->second) missing.push_back({row, KeyOf(row)});
  }
  // Those that were in sight come first: each takes the cell that it had.
  std::ranges::stable_partition(missing, [&](const Missing& wanted) {
    return std::ranges::any_of(parked, [&](auto& item) { return item->rowKey == wanted.key; });
  });
  for (auto [row, key] : missing) {
    // DequeueReusableItem reads this when the owner asks for a cell during the call below.
    askedKey = key;
    ViewListItem* item = itemForRowAtIndexPath(this, row);
    // The row stays empty and isn't entered in items, so the next UpdateRows asks for it again.
    if (!item) continue;
    // A cell that now stands for another row loses its touch, or a press begun on the old row
    // could tap the new one.
    if (std::exchange(item->rowKey, key) != key) Input::Drop(item->object);
    item->SetItemIndex(row);
    bEditMod ? item->EnterEditMod(false) : item->QuitEditMod(false);
    Place(*item, row);
    items[row] = item;
  }
  for (ViewListItem* item : parked) {
    if (!item) continue;
    // A cell that was used again stands in items under its new index. The others are hidden only
    // now, so reused cells don't vanish in between.
    auto used = items.find(item->ItemIndex());
    if (used == items.end() || used->second != item) item->SetVisible(false);
  }
}

void KListView::Park(ViewListItem* item) {
  items.erase(item->ItemIndex());
  buffers[item->Type()].emplace_back(item);
}

void KListView::Place(ViewListItem& item, int row) const {
  float start = static_cast<float>(rows.Start(row)), end = static_cast<float>(rows.Start(row + 1));
  // With bottomData, three rows of 100 in a window of 500 leave a gap of 200, which is added to
  // each end: row 0 lands at 300 and row 2 at 500.
  float total = static_cast<float>(rows.Total());
  Vector3 place{0, 0, item.object->LocalPosition().z};
  if (!IsVertical()) {
    place.x = start;
  } else if (!bottomData) {
    place.y = -start;
  } else {
    // A few rows hang from the top.
    place.y = end + std::max(windowSize.y - total, 0.0f);
  }
  auto* widget = item.Get<Widget>();
  if (widget && cellWidth <= 0) widget->SetWidth(static_cast<int>(windowSize.x));
  item.SetPosition(place);
}

ViewListItem* KListView::DequeueReusableItem(const std::string& itemType) {
  auto found = buffers.find(itemType);
  while (found != buffers.end() && !found->second.empty()) {
    std::vector<Ref<ViewListItem>>& idle = found->second;
    // Prefers the cell that last showed this key, and otherwise takes the last idle one. Swapping
    // it to the end lets pop_back remove it without shifting the rest.
    auto own = std::ranges::find_if(idle, [&](auto& item) { return item && item->rowKey == askedKey; });
    if (own != idle.end()) std::iter_swap(own, idle.end() - 1);
    ViewListItem* item = idle.back();
    idle.pop_back();
    // The cell was destroyed while idle; its empty reference is dropped and the search goes on.
    if (!item) continue;
    item->SetVisible(true);
    return item;
  }
  return nullptr;
}

ViewListItem* KListView::CreateNewItem(ViewListItem* itemTemplate) {
  SceneObject* made = itemTemplate->object->Copy(dragPanel->object);
  made->SetActive(true);
  auto* item = made->Get<ViewListItem>();
  item->ListView = this;
  return item;
}

ViewListItem* KListView::CellForRowAtIndexPath(int index) const {
  auto found = items.find(index);
  return found == items.end() ? nullptr : found->second.Get();
}

std::vector<ViewListItem*> KListView::VisibleItems() const {
  std::vector<ViewListItem*> shown;
  for (auto& [row, item] : items) {
    if (item) shown.push_back(item);
  }
  return shown;
}

// Usually the data has just been replaced, so no row is asked for before the reload.
void KListView::ResetPosition() {
  bRefresh = true;
  // A spring or leftover momentum would carry the list away from its beginning again.
  SpringPanel::Cancel(dragPanel->object);
  dragPanel->SetMomentum({});
  if (isLaidOut) ScrollTo(0);
  if (focusItem) focusedItemIndex = 0;
}

void KListView::RemoveAll(bool /*destroy*/) {
  // The list holds no data of its own, so the owner has to empty its data before this call.
  UpdateBounds();
  ResetPosition();
}

void KListView::InsertRows(std::vector<int>& indexArray) {
  std::sort(indexArray.begin(), indexArray.end());
  UpdateBounds();
}

void KListView::DeleteRows(std::vector<int>& indexArray) {
  // Going from the highest index down, entries can be erased one by one without shifting those
  // still to come. No layout is made here.
  std::sort(indexArray.begin(), indexArray.end(), std::greater<>());
}

void KListView::SetVisible(bool value) {
  dragPanel->SetEnabled(value);
  for (ViewListItem* item : VisibleItems()) item->SetVisible(value);
}

void KListView::SetEditMod(bool value) {
  for (ViewListItem* item : VisibleItems()) value ? item->EnterEditMod(true) : item->QuitEditMod(true);
  // Cells fetched later take the mode from this flag in UpdateRows.
  bEditMod = value;
}

void KListView::ResetClipRange(float x, float y, float width, float height) {
  dragPanel->View().SetBaseClipRegion({{x, y}, {width, height}});
  UpdateBounds();
}
