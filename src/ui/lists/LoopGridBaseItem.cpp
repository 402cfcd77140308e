/*
 * Binds a cell to one row of a list and keeps it registered with its grid. Filling stores the row
 * and its place first, then has the grid enter the cell under its new index and position it.
 * Without a grid the cell still takes its data but isn't placed.
 */
#include "ui/lists/LoopGridBaseItem.h"

#include "ui/lists/UILoopGrid.h"

REGISTER_COMPONENT(LoopGridBaseItem)

void LoopGridBaseItem::SetFirstItemData(const RowList& datas, int index) {
  m_datas = datas;
  m_index = index;
}

// The fields are set first because GetShowName and Claim read m_index, and Place reads gridIndex
// and lineIndex. Claim needs the old index to take the cell off its former row.
void LoopGridBaseItem::FillItem(const RowList& datas, int index, int newGridIndex, int newLineIndex) {
  int oldIndex = std::exchange(m_index, index);
  m_datas = datas;
  gridIndex = newGridIndex;
  lineIndex = newLineIndex;
  object->SetName(GetShowName());
  if (UILoopGrid* owner = m_grid) owner->Claim(*this, oldIndex);
  RefreshPos();
}

void LoopGridBaseItem::FillItemByGrid(const RowList& datas, int index, int newGridIndex, int newLineIndex) {
  UILoopGrid* owner = m_grid;
  if (owner && (datas.IsNone() || (index >= datas.Count() && !owner->IsEndless()))) {
    owner->Store(object);
  } else {
    FillItem(datas, index, newGridIndex, newLineIndex);
  }
}

bool LoopGridBaseItem::UpdateItem() {
  if (!IsIndexExit()) return false;
  FillItem(m_datas, m_index, gridIndex, lineIndex);
  return true;
}

void LoopGridBaseItem::RefreshPos() {
  if (UILoopGrid* owner = m_grid) owner->Place(*this);
}

void LoopGridBaseItem::SetItemPositionByIndex(int newGridIndex, int newLineIndex) {
  gridIndex = newGridIndex;
  lineIndex = newLineIndex;
  RefreshPos();
}

Component* LoopGridBaseItem::Owner() const {
  return m_grid ? m_grid->handleUI() : nullptr;
}
