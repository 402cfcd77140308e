// The base of a grid's cells.
//
//   class BagItem : public LoopGridItem<pb::UserItem> {
//     COMPONENT(BagItem, LoopGridItem<pb::UserItem>, icon, count)
//     void Show(const pb::UserItem& item) override { ... }
//
// A cell is used for one row after another, so `Show` sets everything that differs between rows. Where rows
// come and go while the player looks at them, the class also says what tells one from another:
//
//     static int64_t KeyOf(const pb::UserItem& item) { return item.id(); }
//
// `RefreshData` then leaves the rows in sight where they are, and a finger on a row stays on it.
#pragma once

#include "engine/scene/Component.h"
#include "ui/lists/RowList.h"

class UILoopGrid;

class LoopGridBaseItem : public Component {
  COMPONENT(LoopGridBaseItem, Component)
 public:
  virtual void SetFirstItemData(const RowList& datas, int index);
  virtual std::string GetShowName() const { return std::to_string(m_index); }
  virtual void FindItem() {}  // once each time the cell is taken into use
  // Binds the cell to a row. Overrides call this first.
  virtual void FillItem(const RowList& datas, int index, int gridIndex, int lineIndex);

  // Goes back to the grid when its row doesn't exist.
  void FillItemByGrid(const RowList& datas, int index, int gridIndex, int lineIndex);
  bool UpdateItem();  // fills it anew; false when its row is gone
  bool IsIndexExit() const { return m_index >= 0 && m_index < m_datas.Count(); }
  void RefreshPos();
  void SetItemPositionByIndex(int gridIndex, int lineIndex);

  UILoopGrid* grid() const { return m_grid; }
  void SetGrid(UILoopGrid* value) { m_grid = value; }
  // The nearest panel around it of this class, or whom the grid was told to ask instead.
  template<class T>
  T* handleUI() const {
    if (auto* told = dynamic_cast<T*>(Owner())) return told;
    return object->InParents<T>();
  }

  int m_index = -1;   // of the row
  int gridIndex = 0;  // the line it is in
  int lineIndex = 0;  // its place in the line
  int64_t rowKey = -1;

 protected:
  RowList m_datas;

 private:
  Component* Owner() const;
  Ref<UILoopGrid> m_grid;
};

template<class Row>
class LoopGridItem : public LoopGridBaseItem {
  COMPONENT_TEMPLATE(LoopGridItem, LoopGridBaseItem)
 public:
  using RowType = Row;
  void FillItem(const RowList& datas, int index, int newGridIndex, int newLineIndex) override {
    LoopGridBaseItem::FillItem(datas, index, newGridIndex, newLineIndex);
    if (IsIndexExit()) Show(datas.At<Row>(index));
  }

 protected:
  virtual void Show(const Row& row) = 0;
};
