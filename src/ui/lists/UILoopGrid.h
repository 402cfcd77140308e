// A grid in a scroll view that keeps cells only for the rows in sight and uses them again for the others:
// 100,000 rows scroll like 100.
//
//   <UILoopGrid field="bagGrid" dock="fill" maxPerLine="0">
//     <BagItem width="120" height="120"> ... </BagItem>
//   </UILoopGrid>
//
//   bagGrid->CreateScrollView<BagItem>(&items);   // shows the panel's own list from the start
//   bagGrid->RefreshData();                       // after the list has changed
//
// Who has scrolled into a list keeps his place when rows come in before it, if the cells tell rows apart
// (`KeyOf` in LoopGridBaseItem.h). A row that is pressed while another takes its place is not tapped.
//
// At rest no line is cut in half: lines whose length comes from the template move apart a little to fill the
// view, and the list comes to rest at the beginning of one.
//
// The first child is the template of the cells. Lines run across the scroll direction. A grid serves one
// class of cells for its whole life.
#pragma once

#include <map>

#include "engine/widgets/ScrollView.h"
#include "ui/lists/LoopGridBaseItem.h"
#include "ui/lists/MonoPool.h"
#include "ui/lists/Offsets.h"

class UILoopGrid : public Component {
  COMPONENT(UILoopGrid, Component, itemTemplate, RestrictWithinPanel, maxPerLine, cellWidth, cellHeight, gap,
            asyncLoad, IENextCD, needTween, percacheNum, nextcacheNum)
 public:
  // From the layout.
  SceneObject* itemTemplate = nullptr;
  bool RestrictWithinPanel = false;
  int maxPerLine = 1;                       // 0: as many as fit
  float cellWidth = 200, cellHeight = 200;  // 0: as the template, a single column as wide as the view
  float gap = 0;                            // between cells whose size comes from the template
  bool asyncLoad = true;                    // a new list fills cell by cell
  float IENextCD = -1;                      // seconds between two of them; below 0: one a frame
  bool needTween = false;                   // each pops in
  int percacheNum = 0, nextcacheNum = 1;    // lines kept ready before and after those in sight

  // With `endless`, cells go on past the last row.
  template<class Cell, RowsFor<Cell> List>
  void CreateScrollView(List&& datas, bool endless = false) {
    RowList rows(std::forward<List>(datas));
    rows.TakeKeysOf<Cell>();
    CreateScrollView(std::move(rows), Cell::StaticClass(), endless);
  }
  void CreateScrollView(RowList datas, const ClassInfo& cellClass, bool endless);
  void RefreshData();   // keeps the place if it can, and each row its cell
  void ResetToBegin();  // fills anew
  void Clear();         // forgets the rows; the cells stay as they are

  // Springs until the row is the first in sight, or as near to that as the list goes.
  void MoveToIndex(int index, int strength, std::function<void()> callBack = nullptr);
  void MoveToIndexSmooth(int index, float offset, float speed, float startDuration, float finishDuration,
                         std::function<void()> callBack = nullptr);

  SceneObject* GetIndexTr(int index) const;  // the row's cell; none while it is out of sight
  bool GridIndexInPanel(int gridIndex) const;
  float cellLength();  // of a line, along the scroll direction
  int CellsMade() const { return cellsMade; }

  std::function<void(int count)> SlotDataCallBack;  // hears the number of rows after each binding
  // For the cells' `handleUI`.
  void RegistHandleUIClass(Component* ui) { handle = ui; }
  Component* handleUI() const { return handle; }

  // For the cells.
  bool IsEndless() const { return noEndByLoopData; }
  void Store(SceneObject* cell);
  void Claim(LoopGridBaseItem& cell, int oldIndex);  // it shows its row now
  void Place(LoopGridBaseItem& cell);

 protected:
  void OnCreate() override;
  void OnDestroy() override;

 private:
  bool Ready();  // false when there is no scroll view around it
  bool SlotData();
  struct Seen {
    LoopGridBaseItem* cell;
    float start, end;  // of its line, from the edge of the view
  };
  std::vector<Seen> CellsShown() const;
  void FollowRows(const std::vector<Seen>& shown);
  void MeasureCells();
  void UpdateWindow();
  void ShowUIItems(bool refresh);
  void StoreAllItem();
  void AddOneItem(int index);
  Routine AddItemsAsync();
  void OnClipMove();
  void SpringBack();
  void Settle();
  Vector3 PositionFor(int index) const;
  std::function<void()> Arrived(std::function<void()> callBack);

  bool IsVertical() const { return m_scrollView->movement != Movement::Horizontal; }
  bool IsFromEnd() const;          // the first line lies at the bottom or on the right
  Vector3 RestPosition() const;    // of the scroll view at the start of the list
  Vector3 Along(float way) const;  // how the scroll view moves to show what lies that far on
  float Scrolled() const;
  float ViewLength() const { return IsVertical() ? viewSize.y : viewSize.x; }
  int FirstIndex() const;  // of the rows that have a cell
  int EndIndex() const;

  RowList m_datas;
  const ClassInfo* m_loopGridType = nullptr;
  bool noEndByLoopData = false;
  Ref<ScrollView> m_scrollView;
  Vector2 initOffset;

  Offsets lines;
  float pitch = 0;     // from cell to cell across the lines
  float inset = 0;     // of a cell in its place
  int widthGiven = 0;  // across the lines, to a single column; 0: the cells keep theirs
  int perLine = 1;
  int minLine = 0, maxLine = 0;  // in sight
  float m_maxDistance = 0;       // how far the list scrolls
  Vector2 viewSize;

  std::map<int, Ref<LoopGridBaseItem>> cells;  // by row
  MonoPool<Ref<SceneObject>> pool;
  int cellsMade = 0;
  int rowCount = 0;          // when the rows were last looked at
  bool isFollowing = false;  // the view follows its rows, which get their cells afterwards
  RoutineHandle filling;
  Ref<Component> handle;
};
