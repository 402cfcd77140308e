// A list whose rows differ in height and kind, and of which only those in sight exist. Its owner says what is
// in it:
//
//   list->numOfRows = [this](KListView*) { return messages.size(); };
//   list->heightForRowAtIndexPath = [this](KListView*, int row) { return HeightOf(messages[row]); };
//   list->itemForRowAtIndexPath = [this](KListView* list, int row) {
//     auto* item = list->Take<ChatItem>(template);
//     item->Fill(messages[row]);
//     return item;
//   };
//   list->ReloadData();
//
// Rows that come and go while the player looks at them need one line more:
//
//   list->keyForRowAtIndexPath = [this](KListView*, int row) { return messages[row].id(); };
//
// A reload then leaves the rows in sight where they are, unless the list stands at its beginning, where what
// is new shows; and a finger on a row stays on it. Without keys a row that is pressed while others come or go
// is not tapped.
//
// Heights are asked once for each reload. Rows lie below one another from the top; with `bottomData` row 0 is
// the lowest one, and in horizontal lists they stand side by side. The focus brings one row to a place of its
// own: in focus mode the nearest one moves there after each drag.
#pragma once

#include <map>
#include <unordered_map>

#include "engine/widgets/ScrollView.h"
#include "ui/lists/Offsets.h"
#include "ui/lists/ViewListItem.h"

class KListView : public Component {
  COMPONENT(KListView, Component, dragPanel, movement, bottomData, cellHeight, cellWidth, focusOffset,
            focusScale, focusArea, focusItem, smoothPara, springStrength)
 public:
  std::function<int(KListView*)> numOfRows;
  std::function<float(KListView*, int index)> heightForRowAtIndexPath;  // none: `cellHeight`
  std::function<ViewListItem*(KListView*, int index)> itemForRowAtIndexPath;
  // Differs for all rows, also for one that only loads more.
  std::function<int64_t(KListView*, int index)> keyForRowAtIndexPath;
  std::function<void()> onListViewDragBegin, onListViewDragFinished;
  std::function<void()> onFinished;      // the focused row has come to its place
  std::function<void()> onMoveFinished;  // an animated `Focus` has ended
  Event<> onEndHandler;                  // the end came into sight, told by CheckEnd

  ScrollView* dragPanel = nullptr;
  Movement movement = Movement::Vertical;
  bool bottomData = false;
  float cellHeight = 100, cellWidth = 400;  // a width of 0: rows, or pages, as wide as the list

  void ReloadData() { UpdateBounds(); }  // the data has changed
  void ResetPosition();                  // back to the first row
  void RemoveAll(bool destroy);
  void InsertRows(std::vector<int>& indexArray);  // sorts them upwards
  void DeleteRows(std::vector<int>& indexArray);  // only sorts them, downwards
  void RefreshLater() { bRefresh = true; }        // before the next drawing

  // For `itemForRowAtIndexPath`: an idle row of a type, or a new one from its template.
  ViewListItem* DequeueReusableItem(const std::string& itemType);
  ViewListItem* CreateNewItem(ViewListItem* itemTemplate);
  template<class T>
  T* Take(T* itemTemplate, const std::function<void(T*)>& created = nullptr) {
    if (auto* idle = DequeueReusableItem(itemTemplate->Type())) return static_cast<T*>(idle);
    T* item = static_cast<T*>(CreateNewItem(itemTemplate));
    if (created) created(item);
    return item;
  }

  ViewListItem* CellForRowAtIndexPath(int index) const;  // none while the row is out of sight
  float HeightForRowAtIndexPath(int index) const;
  std::vector<ViewListItem*> VisibleItems() const;
  int NumItems() const { return static_cast<int>(items.size()); }
  int DataCount() { return numOfRows ? numOfRows(this) : 0; }
  bool HasData() { return DataCount() > 0; }
  float GetTotalHeight() const;
  float GetTotalWidth() const;
  int Index() const { return startIndex; }  // of the first row in sight
  float Offset() const;                     // how far it is scrolled
  void SetVisible(bool value);

  void EnterEditMod() { SetEditMod(true); }
  void QuitEditMod() { SetEditMod(false); }
  bool IsEditMode() const { return bEditMod; }

  void ResetClipRange(float x, float y, float width, float height);
  Panel::Region GetClipRange() const { return dragPanel->View().FinalClipRegion(); }

  // Scrolls a row to the leading edge, at once or within so many seconds.
  void Focus(int index, float time, bool instant);
  int FocusedItemIndex() const { return focusedItemIndex; }
  void Recenter();  // the row nearest to the focus moves there
  Vector3 FocusCenter() const;
  // How large a row should be drawn where it stands, in horizontal lists with a focus.
  float ScaleForItemAtIndexPath(int index);
  static void ScaleItem(float scale, ViewListItem* item);
  void MoveRelative(Vector3 relative) { dragPanel->MoveRelative(relative); }
  void MoveToTop();
  void MoveToBottom();
  void CheckEnd();

  std::vector<const ClassInfo*> Companions() const override { return {&Widget::StaticClass()}; }
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnCreate() override;
  void OnFrame() override;

 private:
  void UpdateBounds();
  void MeasureRows();
  // A row in sight, and where it begins: from the edge of the window on.
  struct Seen {
    int64_t key;
    int row;
    float start;
  };
  std::vector<Seen> RowsInSight() const;
  float OffsetToKeep(const std::vector<Seen>& seen);
  int64_t KeyOf(int row) { return keyForRowAtIndexPath ? keyForRowAtIndexPath(this, row) : row; }
  void UpdateRows(bool anew);
  void SetEditMod(bool value);
  void Park(ViewListItem* item);
  void Place(ViewListItem& item, int row) const;
  void OnDragFinished();

  bool IsVertical() const { return movement == Movement::Vertical; }
  float RowWidth() const { return cellWidth > 0 ? cellWidth : windowSize.x; }
  float WindowLength() const { return IsVertical() ? windowSize.y : windowSize.x; }
  float Furthest() const;          // that it scrolls
  Vector3 Along(float way) const;  // how the content moves to show what lies that far on
  void ScrollTo(float offset) { dragPanel->MoveRelative(Along(offset - Offset())); }

  float focusOffset = 200, focusScale = 1, focusArea = 400, smoothPara = 9, springStrength = 8;
  bool focusItem = false;
  int focusedItemIndex = 0;
  bool moving = false, bEnd = false, bEditMod = false;
  bool bRefresh = false;  // lay out anew in the next frame; until then movements show nothing new

  int startIndex = 0;
  Vector2 windowSize, zeroOffset;
  bool isLaidOut = false;
  Offsets rows;
  std::map<int, Ref<ViewListItem>> items;  // in sight, by row
  std::unordered_map<std::string, std::vector<Ref<ViewListItem>>> buffers;
  int64_t askedKey = -1;  // of the row that is being asked for
};
