/*
 * Shows a long list with the cells near the window, taking them from a pool and giving them back
 * as the parent's ScrollView moves. CreateScrollView binds the rows and the class of cells,
 * SlotData measures and lays out the lines, UpdateWindow turns the scrolled distance into minLine
 * and maxLine, and ShowUIItems stores and adds cells to match. A cell being filled calls back into
 * Claim, which enters it in `cells` under its row, and into Place, which positions it. SlotData
 * has to run before anything that relies on `lines` or viewSize. Distances count from the list's
 * beginning, and Along turns them into panel steps.
 */
#include "ui/lists/UILoopGrid.h"

#include "engine/input/Input.h"
#include "engine/motion/Tween.h"
#include "engine/widgets/UiRoot.h"
#include "engine/widgets/WholeLines.h"
#include "ui/lists/SpringPanel.h"

REGISTER_COMPONENT(UILoopGrid)

namespace {
constexpr float kBackStrength = 8;
constexpr float kAtBeginning = 10;  // units; scrolled no further, a list shows what is new
constexpr float kFlick = 10;        // units that the list would glide on
constexpr float kPopSeconds = 0.1f, kPopFrom = 0.9f;
}  // namespace

void UILoopGrid::OnCreate() {
  if (!itemTemplate) itemTemplate = object->Child(0);
  if (itemTemplate) itemTemplate->SetActive(false);
}

// The routine runs on the UiRoot, so it would outlive the grid.
void UILoopGrid::OnDestroy() {
  filling.Stop();
}

// Connects the grid to its parent's ScrollView, once; later calls only settle pending layout.
// False means that there is no ScrollView, and callers must then leave m_scrollView alone.
bool UILoopGrid::Ready() {
  Widget::ArrangePending();  // a page may have been shown in this very call
  if (m_scrollView) return true;
  SceneObject* parent = object->Parent();
  m_scrollView = parent ? parent->Get<ScrollView>() : nullptr;
  if (!m_scrollView) {
    Log::Error("父节点必须有ScrollView这个组件");
    return false;
  }
  if (!itemTemplate) itemTemplate = object->Child(0);
  if (itemTemplate) itemTemplate->SetActive(false);
  parent->GetOrAdd<Collider>();  // gaps between the cells scroll too
  ScrollView& view = *m_scrollView;
  view.disableDragIfFits = false;
  view.restrictWithinPanel = RestrictWithinPanel;
  // The zero point of all scrolling: Scrolled and RestPosition measure from this offset.
  initOffset = view.View().ClipOffset();
  Ref<UILoopGrid> self = this;
  view.onMomentumMove = [self] {
    if (self) self->SpringBack();
  };
  view.onDragFinished = view.onStoppedMoving = [self] {
    if (self) self->Settle();
  };
  view.View().onClipMove = [self](Panel&) {
    if (self) self->OnClipMove();
  };
  auto create = [self] {
    ++self->cellsMade;
    return Ref<SceneObject>(self->itemTemplate->Copy(self->object));
  };
  // No cell is made ahead. The same action hides a cell when it is stored and when it is taken, so
  // AddOneItem has to show it.
  pool.Init(0, create, [](Ref<SceneObject>& cell) { cell->SetActive(false); });
  return true;
}

// A grid stays with the class it was first given, and a call with another one changes nothing. If
// there is no ScrollView, the rows are kept but nothing is shown.
void UILoopGrid::CreateScrollView(RowList datas, const ClassInfo& cellClass, bool endless) {
  if (!cellClass.IsA(LoopGridBaseItem::StaticClass())) {
    Log::Error("传入类型必须是LoopGridBase的派生类: ", cellClass.name);
    return;
  }
  if (m_loopGridType && m_loopGridType != &cellClass) {
    Log::Error("同一个Grid 不要绑定不同的组件: ", m_loopGridType->name, ", ", cellClass.name);
    return;
  }
  // First, as the old list may be gone already and laying out what has changed can ask for its rows.
  m_datas = std::move(datas);
  noEndByLoopData = endless;
  m_loopGridType = &cellClass;
  if (Ready()) ResetToBegin();
}

// With no list bound, OnClipMove does nothing until rows are bound again.
void UILoopGrid::Clear() {
  m_datas = {};
  lines.Set(0, 1);
  m_maxDistance = 0;
  minLine = maxLine = 0;
}

// How large a cell's place is, where the layout leaves that to the template.
void UILoopGrid::MeasureCells() {
  auto* widget = itemTemplate->Get<Widget>();
  Vector2 own = widget ? Vector2{static_cast<float>(widget->Width()), static_cast<float>(widget->Height())}
                       : Vector2{200, 200};
  bool isVertical = IsVertical();
  float across = isVertical ? own.x : own.y, view = isVertical ? viewSize.x : viewSize.y;
  float given = isVertical ? cellWidth : cellHeight;
  float step = given > 0 ? given : across + gap;
  // The last cell needs no gap after it, so one gap is added to the view: 620 wide with cells of
  // 200 and a gap of 10 gives 630 / 210 = 3 per line.
  perLine =
      maxPerLine > 0 ? maxPerLine : std::max(static_cast<int>((view + (given > 0 ? 0 : gap)) / step), 1);
  pitch = given > 0 ? given : view / perLine;
  // A single column takes the whole width. Cards in several share it; tiles keep their shape.
  const bool isCard = isVertical && maxPerLine > 1 && own.x > 2 * own.y;
  // Two cards in a view of 620 with a gap of 10 have a pitch of 310 and become 300 wide, which
  // leaves an inset of 5.
  if (isCard) across = pitch - gap;
  // 0 leaves the widget's own size as it is.
  widthGiven = given > 0         ? 0
               : isCard          ? static_cast<int>(across)
               : maxPerLine == 1 ? static_cast<int>(view)
                                 : 0;
  inset = given > 0 || maxPerLine == 1 ? 0 : (pitch - across) / 2;
}

// A length given by the layout is taken as it stands; one taken from the template has the gap
// added.
float UILoopGrid::cellLength() {
  if (!Ready()) return 0;
  float given = IsVertical() ? cellHeight : cellWidth;
  if (given > 0) return given;
  auto* widget = itemTemplate ? itemTemplate->Get<Widget>() : nullptr;
  if (!widget) return 200;
  return (IsVertical() ? widget->Height() : widget->Width()) + gap;
}

// Measures everything anew from the bound rows and the window's present size. On false the old
// lines stay, so callers stop there.
bool UILoopGrid::SlotData() {
  if (!Ready()) return false;
  if (m_datas.IsNone()) Log::Error("绑定数据不能为空");
  if (!itemTemplate) Log::Error("模板不能为空");
  if (m_datas.IsNone() || !itemTemplate) return false;

  Panel& panel = m_scrollView->View();
  Panel::Region window = panel.BaseClipRegion();
  viewSize = window.size;
  MeasureCells();
  rowCount = m_datas.Count();
  // Rounded up, so a last line that is only partly filled counts: 10 rows at 4 per line make 3.
  int count = (rowCount + perLine - 1) / perLine;
  float length = cellLength(), between = 0;
  if ((IsVertical() ? cellHeight : cellWidth) <= 0 && !m_datas.HaveSizes()) {
    between = gap;
    const float apart = WholeLines::Apart(ViewLength(), length, gap, count);
    length += apart;
    // `between` is the part of a line's length that is empty space. It grows with the length
    // because it is taken off again after the last line.
    between += apart;
  }
  if (m_datas.HaveSizes()) {
    bool isVertical = IsVertical();
    lines.Set(count, length, [&](int line) {
      // The first row of a line sets the length of the whole line.
      const ILoopGridItem* row = m_datas.Sized(line * perLine);
      int own = isVertical ? row->Height : row->Width;
      return own > 0 ? static_cast<float>(own) : length;
    });
  } else {
    lines.Set(count, length);
  }
  float total = std::max(static_cast<float>(lines.Total()) - between, 0.0f);
  // Zero or less when all lines fit into the window; FirstIndex and EndIndex then take in every
  // row of a list that ends.
  m_maxDistance = total - ViewLength();

  // The cells start in a corner of the window.
  Vector2 low = window.center + initOffset - viewSize / 2, high = low + viewSize;
  bool isFromRight = !IsVertical() && IsFromEnd();
  object->SetLocalPosition({isFromRight ? high.x : low.x, high.y});
  if (!noEndByLoopData) {
    Rect content{low.x, low.y, viewSize.x, viewSize.y};
    (IsVertical() ? content.height : content.width) = total;
    // The content grows away from the side where the list begins, so that side stays on the
    // window's edge.
    if (isFromRight) content.x = high.x - total;
    if (IsVertical() && !IsFromEnd()) content.y = high.y - total;
    m_scrollView->SetContentBounds(content);
  }
  // Needs the new lines and viewSize, and must come before cells are chosen.
  UpdateWindow();
  if (SlotDataCallBack) SlotDataCallBack(m_datas.Count());
  return true;
}

// Whatever moves the list is stopped before it is put back to its start. Cells are stored only
// once SlotData has accepted the rows.
void UILoopGrid::ResetToBegin() {
  if (!Ready()) return;
  filling.Stop();
  SpringPanel::Cancel(m_scrollView->object);
  m_scrollView->SetMomentum({});
  m_scrollView->MoveRelative(RestPosition() - m_scrollView->object->LocalPosition());
  if (!SlotData()) return;
  StoreAllItem();
  if (!asyncLoad) return ShowUIItems(false);
  // On the root, so that a page that is still hidden fills as well.
  auto* host = SceneObject::FindOfType<UiRoot>();
  if (!host) return Log::Error("必须要有一个没被隐藏的UIRoot");
  filling = host->StartRoutine(AddItemsAsync());
}

// Start and end of each cell's line, relative to the window's beginning. RefreshData has to take
// them before SlotData replaces `lines`.
std::vector<UILoopGrid::Seen> UILoopGrid::CellsShown() const {
  std::vector<Seen> shown;
  const float scrolled = m_scrollView ? Scrolled() : 0;
  for (auto& [index, cell] : cells) {
    if (!cell) continue;
    const int line = index / perLine;
    shown.push_back({cell, static_cast<float>(lines.Start(line)) - scrolled,
                     static_cast<float>(lines.Start(line + 1)) - scrolled});
  }
  return shown;
}

// Rows have come or gone: each keeps its cell, and the first one in sight its place. Who hasn't scrolled sees
// what is new.
void UILoopGrid::FollowRows(const std::vector<Seen>& shown) {
  cells.clear();
  int moved = 0;
  for (const Seen& row : shown) {
    LoopGridBaseItem& cell = *row.cell;
    const int index = NearestRow(cell.m_index + moved, rowCount, [&](int other) {
      // A row already taken is passed over, so two cells never share one even when keys repeat.
      return m_datas.KeyAt(other) == cell.rowKey && !cells.contains(other);
    });
    if (index >= 0) {
      moved += index - cell.m_index;
      cells[index] = &cell;
    }
    // Set before Store, which looks the cell up by this index and would otherwise search under its
    // old row.
    cell.m_index = index;
    if (index < 0) Store(cell.object);
  }
  if (moved != 0) {
    // Walking `cells` in the order of rows puts the children into that order again.
    for (auto& [index, cell] : cells) cell->object->MoveLast();
  }
  const float scrolled = Scrolled();
  if (scrolled <= kAtBeginning) return;
  auto first = std::ranges::find_if(shown, [](auto& row) { return row.cell->m_index >= 0 && row.end > 0; });
  if (first == shown.end()) return;
  // If the first row in sight stood at -20 with 500 scrolled, and two lines of 100 came in before
  // it, its line now starts at 680, and 680 + 20 - 500 = 200 brings it back to -20.
  const Vector3 step =
      Along(static_cast<float>(lines.Start(first->cell->m_index / perLine)) - first->start - scrolled);
  // Keeps OnClipMove from acting on this step; the window is updated once it is done. Carry shifts
  // a running spring by the same step, so it still heads for the same rows.
  isFollowing = true;
  SpringPanel::Carry(m_scrollView->object, step);
  m_scrollView->MoveRelative(step);
  isFollowing = false;
  UpdateWindow();
}

void UILoopGrid::RefreshData() {
  if (!Ready()) return;  // first, as laying out a page that has just been shown refreshes its lists
  const std::vector<Seen> shown = m_datas.HaveKeys() ? CellsShown() : std::vector<Seen>();
  const int rowsBefore = rowCount;
  if (!SlotData()) return;
  filling.Stop();
  if (m_datas.HaveKeys()) {
    FollowRows(shown);
  } else if (rowCount != rowsBefore) {
    Input::Drop(object);  // the pressed row may be another one now
  }
  // A list that fits into the window, or that has lost all its cells, starts again from its
  // beginning.
  if (m_maxDistance <= 0 || cells.empty()) {
    SpringPanel::Cancel(m_scrollView->object);
    m_scrollView->MoveRelative(RestPosition() - m_scrollView->object->LocalPosition());
    UpdateWindow();
  }
  ShowUIItems(true);
  SpringBack();
}

// The list begins at the bottom or the right when the content's pivot lies there.
bool UILoopGrid::IsFromEnd() const {
  Vector2 point = PivotPoint(m_scrollView->contentPivot);
  return IsVertical() ? point.y == 0 : point.x == 1;
}

// Position and clip offset change by opposite amounts, so this gives the same place however far
// the list is scrolled.
Vector3 UILoopGrid::RestPosition() const {
  return m_scrollView->object->LocalPosition() + Vector3(m_scrollView->View().ClipOffset() - initOffset);
}

// The panel's step for scrolling on by `way`: up or left for a list that begins at the top or
// left, the other way for one that begins at the opposite end.
Vector3 UILoopGrid::Along(float way) const {
  if (IsVertical()) return {0, IsFromEnd() ? -way : way};
  return {IsFromEnd() ? way : -way, 0};
}

float UILoopGrid::Scrolled() const {
  Vector2 moved = initOffset - m_scrollView->View().ClipOffset();
  return Vector3(moved).Dot(Along(1));
}

void UILoopGrid::UpdateWindow() {
  minLine = lines.At(std::max(Scrolled(), 0.0f));
  int filled = lines.Filling(minLine, ViewLength());
  // Near the end the range is pulled back to stay full: of 10 lines with 4 in view, a minLine of 7
  // becomes 6, and maxLine is 9.
  if (!noEndByLoopData && minLine + filled >= lines.Count()) minLine = std::max(lines.Count() - filled, 0);
  maxLine = minLine + filled - 1;
}

int UILoopGrid::FirstIndex() const {
  return m_maxDistance <= 0 ? 0 : std::max(minLine - percacheNum, 0) * perLine;
}

// One past the last row to show. With maxLine 5, nextcacheNum 1 and 3 per line it is 21, or 20 if
// there are only 20 rows. An endless grid isn't held to the count.
int UILoopGrid::EndIndex() const {
  int end = (maxLine + nextcacheNum + 1) * perLine;
  if (noEndByLoopData) return end;
  return m_maxDistance <= 0 ? m_datas.Count() : std::min(end, m_datas.Count());
}

bool UILoopGrid::GridIndexInPanel(int gridIndex) const {
  return m_scrollView && gridIndex >= minLine && gridIndex <= minLine + lines.Filling(minLine, ViewLength());
}

void UILoopGrid::OnClipMove() {
  if (m_datas.IsNone() || !itemTemplate || isFollowing) return;
  if (m_scrollView->View().ViewSize() != viewSize) {
    // Cells per line and line lengths depend on the window's size, so all is laid out again.
    RefreshData();
    return;
  }
  if (Scrolled() < 0) return;
  int before = minLine;
  UpdateWindow();
  // Cells change only when another line becomes the first; moves within a line cost no more than
  // this check.
  if (minLine != before) ShowUIItems(false);
}

void UILoopGrid::ShowUIItems(bool refresh) {
  // This pass adds the missing cells at once, so a routine still filling the list has nothing left
  // to do.
  filling.Stop();
  int first = FirstIndex(), end = EndIndex();
  std::vector<SceneObject*> outside;
  for (auto& [index, cell] : cells) {
    // Collected first, because Store erases from the map that is being walked.
    if (cell && (index < first || index >= end)) outside.push_back(cell->object);
  }
  for (SceneObject* cell : outside) Store(cell);
  for (int index = first; index < end; ++index) {
    auto found = cells.find(index);
    if (found == cells.end() || !found->second) {
      AddOneItem(index);
    } else if (refresh) {
      found->second->FillItemByGrid(m_datas, index, index / perLine, index % perLine);
    }
  }
}

void UILoopGrid::AddOneItem(int index) {
  SceneObject* made = pool.GetObject();
  if (!made) return;
  auto* cell = static_cast<LoopGridBaseItem*>(made->Get(*m_loopGridType));
  if (!cell) cell = static_cast<LoopGridBaseItem*>(made->Add(*m_loopGridType));
  cell->SetGrid(this);
  // Gives the cell its index before it is filled, so Claim finds the old and the new row to be the
  // same.
  cell->SetFirstItemData(m_datas, index);
  cell->FindItem();
  // Children stand in the order of their rows.
  auto next = cells.upper_bound(index);
  if (next == cells.end() || !next->second) {
    made->MoveLast();
  } else {
    int from = made->Index(), to = next->second->object->Index();
    // Taking the child out from before its neighbor moves the neighbor down by one: from 1 to
    // before 5, it goes to 4.
    made->MoveTo(from < to ? to - 1 : to);
  }
  made->SetActive(true);
  cell->FillItemByGrid(m_datas, index, index / perLine, index % perLine);
}

Routine UILoopGrid::AddItemsAsync() {
  // The limits are worked out again after each wait, as the list may have changed meanwhile. Even
  // an endless grid stops at its last row here.
  for (int index = FirstIndex(); index < std::min(EndIndex(), m_datas.Count()); ++index) {
    AddOneItem(index);
    if (SceneObject* cell = needTween ? GetIndexTr(index) : nullptr) {
      cell->SetLocalScale({kPopFrom, kPopFrom, 1});
      Tween::Scale(cell, 1, kPopSeconds).Play();
    }
    if (IENextCD < 0) {
      co_await NextFrame();
    } else {
      co_await Seconds(IENextCD);
    }
  }
}

void UILoopGrid::StoreAllItem() {
  // `cells` is emptied first, so the erasing in Store doesn't touch the map being walked.
  auto all = std::exchange(cells, {});
  for (auto& [index, cell] : all) {
    if (cell) Store(cell->object);
  }
}

void UILoopGrid::Store(SceneObject* cell) {
  auto* item = cell->Get<LoopGridBaseItem>();
  auto found = item ? cells.find(item->m_index) : cells.end();
  // Another cell may hold this row by now, and its entry must stay.
  if (found != cells.end() && found->second == item) cells.erase(found);
  Input::Drop(cell);
  cell->SetName("stored");
  pool.Store(cell);
}

// Enters a cell under the row it now shows. Refilled from row 3 to row 5, it gives up entry 3 if
// that is still its own and takes entry 5; a different cell found there goes to the pool. Input is
// dropped only when the row's key changes, so filling the same row again leaves a press alone.
void UILoopGrid::Claim(LoopGridBaseItem& cell, int oldIndex) {
  const int64_t key = m_datas.KeyAt(cell.m_index);
  if (std::exchange(cell.rowKey, key) != key) Input::Drop(cell.object);
  auto old = cells.find(oldIndex);
  if (old != cells.end() && old->second == &cell) cells.erase(old);
  Ref<LoopGridBaseItem> other = std::exchange(cells[cell.m_index], &cell);
  if (!other || other == &cell) return;
  Log::Error(other->Name(), "..", cell.m_index, "=>Store!");
  other->object->SetName("stored");
  pool.Store(other->object);
}

SceneObject* UILoopGrid::GetIndexTr(int index) const {
  auto found = cells.find(index);
  return found != cells.end() && found->second ? found->second->object : nullptr;
}

void UILoopGrid::Place(LoopGridBaseItem& cell) {
  bool isVertical = IsVertical();
  float along = static_cast<float>(lines.Start(cell.gridIndex)), across = inset;
  for (int i = 0; i < cell.lineIndex; ++i) {
    int index = cell.gridIndex * perLine + i;
    const ILoopGridItem* row = index < m_datas.Count() ? m_datas.Sized(index) : nullptr;
    int own = !row ? 0 : isVertical ? row->Width : row->Height;
    // Rows with a size of their own push the next one on by that size, others by the pitch.
    across += own > 0 ? static_cast<float>(own) : pitch;
  }
  Vector2 place;
  Pivot corner = Pivot::TopLeft;
  if (isVertical && IsFromEnd()) {
    // The grid's origin is at the window's top edge, so a list from the bottom starts one window
    // height below it.
    place = {across, along - viewSize.y};
    corner = Pivot::BottomLeft;
  } else if (isVertical) {
    place = {across, -along};
  } else {
    place = {IsFromEnd() ? -along : along, -across};
    if (IsFromEnd()) corner = Pivot::TopRight;
  }
  // The place is that of a corner; the object stands at its pivot.
  if (auto* widget = cell.Get<Widget>()) {
    if (widthGiven > 0) isVertical ? widget->SetWidth(widthGiven) : widget->SetHeight(widthGiven);
    // A row's own size comes last and wins over the shared width. Both must be set before the
    // rectangle is read below.
    if (const ILoopGridItem* own = cell.IsIndexExit() ? m_datas.Sized(cell.m_index) : nullptr) {
      if (own->Width > 0) widget->SetWidth(own->Width);
      if (own->Height > 0) widget->SetHeight(own->Height);
    }
    Rect rect = widget->LocalRect();
    Vector2 point = PivotPoint(corner);
    // For a widget of 100 by 80 with its pivot in the middle, the top left corner is at (-50, 40),
    // so a cell meant for (0, 0) stands at (50, -40).
    place -= {rect.x + point.x * rect.width, rect.y + point.y * rect.height};
  }
  cell.object->SetLocalPosition(place);
}

// Whatever moved the list past an end, it comes back.
void UILoopGrid::SpringBack() {
  float way = Scrolled(), end = std::max(m_maxDistance, 0.0f);
  if (way >= 0 && way <= end) return;
  m_scrollView->SetMomentum({});
  SpringPanel::Begin(m_scrollView->object, RestPosition() + Along(way < 0 ? 0 : end), kBackStrength);
}

// Makes the list come to rest at the edge of a line. The glide that is left tells where it would
// stop, and the nearer edge of the line there becomes its end. Past either end SpringBack takes
// over, and lines too long to snap to are left alone.
void UILoopGrid::Settle() {
  const float way = Scrolled(), end = std::max(m_maxDistance, 0.0f);
  if (way < 0 || way > end) return SpringBack();
  const float glide = m_scrollView->GlideLeft().Dot(Along(1)), rest = way + glide;
  const int line = lines.At(rest);
  // Texts may end anywhere.
  const float longest = m_datas.HaveSizes() ? ViewLength() / 4 : ViewLength();
  if (rest <= 0 || rest >= end || lines.Length(line) > longest) return;
  const auto before = static_cast<float>(lines.Start(line));
  const float after = std::min(static_cast<float>(lines.Start(line + 1)), end);
  float target = rest - before < after - rest ? before : after;
  if (glide > kFlick && target < way) target = after;  // a flick never leads back
  if (glide < -kFlick && target > way) target = before;
  m_scrollView->SetGlide(Along(target - way));
}

// Held to the furthest scroll, so one of the last rows may come to rest further along the window
// than at its beginning.
Vector3 UILoopGrid::PositionFor(int index) const {
  float way = static_cast<float>(lines.Start(index / perLine));
  return RestPosition() + Along(std::clamp(way, 0.0f, std::max(m_maxDistance, 0.0f)));
}

// The list may have become shorter on the way, or the place asked for lies outside.
std::function<void()> UILoopGrid::Arrived(std::function<void()> callBack) {
  return [self = Ref<UILoopGrid>(this), callBack = std::move(callBack)] {
    // Comes before the callback, so a move that the callback starts isn't replaced by the spring
    // back.
    if (self) self->SpringBack();
    if (callBack) callBack();
  };
}

void UILoopGrid::MoveToIndex(int index, int strength, std::function<void()> callBack) {
  if (!Ready()) return;
  SpringPanel::Begin(m_scrollView->object, PositionFor(index), static_cast<float>(strength))->onFinished =
      Arrived(std::move(callBack));
}

void UILoopGrid::MoveToIndexSmooth(int index, float offset, float speed, float startDuration,
                                   float finishDuration, std::function<void()> callBack) {
  if (!Ready()) return;
  // The offset is in panel coordinates and added after the clamp, so the target may lie past an
  // end; Arrived then brings the list back.
  Vector3 target = PositionFor(index) + (IsVertical() ? Vector3(0, offset) : Vector3(offset, 0));
  SpringPanel::Begin(m_scrollView->object, target, speed, startDuration, finishDuration)->onFinished =
      Arrived(std::move(callBack));
}
