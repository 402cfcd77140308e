/*
 * Builds lists from short layout strings, scrolls, refills and taps them, and compares the rows
 * shown with places worked out by hand. Bind() in both fixtures finds the row templates, sets the
 * callbacks and reloads last, since a reload asks those callbacks. They read `rows` or `talk` of
 * the fixture, so a test changes its data there and the list learns of it at the next reload or
 * move. The first fixture deals with geometry, reuse, paging and focus, the second with a reader's
 * place and taps while rows are inserted.
 */
#include "tests/ui/UiFixture.h"
#include "ui/lists/KListView.h"

namespace {

class TalkItem : public ViewListItem {
  COMPONENT(TalkItem, ViewListItem)
};
REGISTER_COMPONENT(TalkItem)

class TimeItem : public ViewListItem {
  COMPONENT(TimeItem, ViewListItem)
};
REGISTER_COMPONENT(TimeItem)

class PageItem : public ViewListItem {
  COMPONENT(PageItem, ViewListItem, OnTap)
 public:
  int number = -1;
  // Shared by all instances, because a reload may give the pressed row to another item. It
  // outlives a test too, so a test that reads it clears it first.
  inline static std::vector<int> tapped;

 private:
  void OnTap() { tapped.push_back(number); }
};
REGISTER_COMPONENT(PageItem)

class ListViewTest : public UiFixture {
 protected:
  // A window of 400 x 300. Every third row is a time of 40, the others are talk of 100.
  KListView* Bind(int count, const std::string& attributes = "") {
    rows = count;
    auto* outer = Show<Widget>("<Widget width='400' height='300'><KListView dock='fill' " + attributes +
                               "><TalkItem width='400' height='100'/><TimeItem width='400' height='40'/>"
                               "</KListView></Widget>");
    auto* list = outer->object->InChildren<KListView>();
    auto* talk = list->object->InChildren<TalkItem>(true);
    auto* time = list->object->InChildren<TimeItem>(true);
    list->numOfRows = [this](KListView*) { return rows; };
    if (list->movement == Movement::Vertical) {
      list->heightForRowAtIndexPath = [](KListView*, int row) { return row % 3 == 0 ? 40.0f : 100.0f; };
    }
    list->itemForRowAtIndexPath = [=, this](KListView* view, int row) -> ViewListItem* {
      // Catches a list that asks past the end, for instance for row 4 after `rows` has shrunk to
      // 2.
      EXPECT_LT(row, rows);
      ++asked;
      if (row % 3 == 0 && view->movement == Movement::Vertical) return view->Take(time);
      return view->Take(talk);
    };
    list->ReloadData();
    return list;
  }
  static std::vector<int> Rows(KListView* list) {
    std::vector<int> shown;
    for (ViewListItem* item : list->VisibleItems()) shown.push_back(item->ItemIndex());
    return shown;
  }
  static size_t Made(KListView* list) { return list->dragPanel->object->Children().size(); }
  int rows = 0, asked = 0;
};

TEST_F(ListViewTest, RowsOfEachTypeAreUsedAgain) {
  KListView* list = Bind(1000);
  // The upper edges lie at 0, 40, 140, 240 and 280, and row 5 would begin at 380, so five rows
  // touch the window of 300.
  EXPECT_EQ(Rows(list), (std::vector<int>{0, 1, 2, 3, 4}));
  EXPECT_EQ(list->CellForRowAtIndexPath(4)->Position().y, -280);
  asked = 0;
  list->MoveRelative({0, 19});  // no row comes or goes
  EXPECT_EQ(asked, 0);
  for (int i = 0; i < 100; ++i) list->MoveRelative({0, 37});
  // The 100 moves before this let the list make as many items as it needs; the 1000 after it must
  // manage with those. They stop at 19 + 1100 * 37 = 40719 of 79960 units, so the end plays no
  // part.
  size_t made = Made(list);
  for (int i = 0; i < 1000; ++i) list->MoveRelative({0, 37});
  EXPECT_EQ(Made(list), made);
  for (ViewListItem* item : list->VisibleItems()) {
    EXPECT_TRUE(item->Visible());
    EXPECT_EQ(item->Type(), item->ItemIndex() % 3 == 0 ? "TimeItem" : "TalkItem");
  }
  // The data is replaced: the old place is left without asking for rows that are gone.
  rows = 2;
  list->ResetPosition();
  list->ReloadData();
  EXPECT_EQ(Rows(list), (std::vector<int>{0, 1}));
  rows = 0;
  list->ReloadData();
  EXPECT_EQ(list->NumItems(), 0);
  EXPECT_EQ(list->Index(), -1);
}

TEST_F(ListViewTest, FromTheBottomRowZeroIsTheLowest) {
  KListView* list = Bind(2, "bottomData='true'");
  // Few rows hang from the top; positions are upper edges, counted from the window's lower one.
  EXPECT_EQ(list->CellForRowAtIndexPath(1)->Position().y, 300);
  EXPECT_EQ(list->CellForRowAtIndexPath(0)->Position().y, 200);
  rows = 30;
  list->ReloadData();
  EXPECT_EQ(list->CellForRowAtIndexPath(0)->Position().y, 40);
  // From the bottom a negative move leads to later rows, yet Offset() counts up. Rows 0 and 1 end
  // at 140 and row 2 at 240, so at 200 row 2 is the lowest in view.
  list->MoveRelative({0, -200});
  EXPECT_EQ(Rows(list).front(), 2);
  EXPECT_EQ(list->Offset(), 200);
}

// Talk of different heights that a player reads while more of it comes in.
class TalkTest : public UiFixture {
 protected:
  KListView* Bind(int count, bool hasKeys, const std::string& attributes = "") {
    for (int i = 0; i < count; ++i) talk.push_back(i);
    auto* outer = Show<Widget>("<Widget width='400' height='300'><KListView dock='fill' " + attributes +
                               "><PageItem width='400' height='60' click='OnTap'/></KListView></Widget>");
    auto* list = outer->object->InChildren<KListView>();
    auto* line = list->object->InChildren<PageItem>(true);
    list->numOfRows = [this](KListView*) { return static_cast<int>(talk.size()); };
    // The height follows the value and not the row, so a place kept by row number instead of by
    // key shows up as a shift.
    list->heightForRowAtIndexPath = [this](KListView*, int row) { return 60.0f + talk[row] % 3; };
    if (hasKeys) list->keyForRowAtIndexPath = [this](KListView*, int row) { return talk[row]; };
    list->itemForRowAtIndexPath = [=, this](KListView* view, int row) {
      auto* item = view->Take(line);
      item->number = talk[row];
      return item;
    };
    list->ReloadData();
    return list;
  }
  static float HeightOf(KListView* list, int row) {
    return PixelOf(list->CellForRowAtIndexPath(row)->object).y;
  }
  std::vector<int> talk;
};

TEST_F(TalkTest, AReaderKeepsHisPlaceAndHisTap) {
  for (const char* way : {"", "bottomData='true'"}) {
    talk.clear();
    KListView* list = Bind(50, true, way);
    list->MoveRelative({0, list->bottomData ? -1000.0f : 1000.0f});
    const int row = list->Index() + 2;
    const float height = HeightOf(list, row);
    const Vector2 pixel = PixelOf(list->CellForRowAtIndexPath(row)->object);
    const int pressed = talk[row];
    PageItem::tapped.clear();
    Input::FingerDown(0, pixel);
    Steps(1);
    // The new rows are 62, 60 and 61 high, 183 together. The list has to take that into its offset
    // for the same key to stay under the finger, now three rows further on.
    talk.insert(talk.begin(), {101, 102, 103});
    list->ReloadData();
    EXPECT_EQ(HeightOf(list, row + 3), height) << way;
    Input::FingerUp(0, pixel);
    Steps(1);
    EXPECT_EQ(PageItem::tapped, std::vector<int>{pressed}) << way;
    // Who is at the beginning sees what is new.
    list->ResetPosition();
    talk.insert(talk.begin(), 104);
    list->ReloadData();
    EXPECT_EQ(list->Offset(), 0);
  }
}

TEST_F(TalkTest, WithoutKeysATapThatMayHitAnotherRowIsDropped) {
  KListView* list = Bind(4, false);
  const Vector2 pixel = PixelOf(list->CellForRowAtIndexPath(1)->object);
  PageItem::tapped.clear();
  for (bool changes : {true, false}) {
    Input::FingerDown(0, pixel);
    Steps(1);
    // The insertion turns row 1 from value 1 into value 0, so the first tap is dropped. The second
    // round reloads unchanged rows, and its tap on row 1 counts and records 0.
    if (changes) talk.insert(talk.begin(), 101);
    list->ReloadData();
    Input::FingerUp(0, pixel);
    Steps(1);
  }
  EXPECT_EQ(PageItem::tapped, std::vector<int>{0});
}

TEST_F(TalkTest, MoreRowsDoNotPullTheListOutOfTheFingersHand) {
  KListView* list = Bind(10, true);
  list->MoveToBottom();
  const Vector2 pixel = PixelOf(list->dragPanel->object);
  Input::FingerDown(0, pixel);
  // Ten rows measure 609, so the bottom is at an offset of 309 and this drag pulls beyond it. New
  // rows must not snap the list back while it is held.
  Input::FingerMove(0, pixel + Vector2(0, 100));
  Steps(1);
  const float offset = list->Offset();
  talk.push_back(talk.back() + 1);
  list->MoveRelative({0, 1});  // it notices by itself
  EXPECT_EQ(list->Offset(), offset + 1);
  talk.clear();
  // `list` still points to the list of the first Bind(), but its callbacks read the same `talk`.
  // It therefore has two rows as well, 121 units in a window of 300, and can rest only at 0.
  Bind(2, true);
  Steps(1);
  Input::FingerUp(0, pixel + Vector2(0, 100));
  Steps(60);
  list->ReloadData();
  EXPECT_EQ(list->Offset(), 0);
}

TEST_F(ListViewTest, PagesWithoutAWidthAreAsWideAsTheList) {
  KListView* list = Bind(3, "movement='horizontal' cellWidth='0' focusItem='true'");
  EXPECT_EQ(list->GetTotalWidth(), 1200);
  EXPECT_EQ(Rows(list), std::vector<int>{0});
  Drag(list->dragPanel->object, {-150, 0});
  Steps(120);
  EXPECT_EQ(Rows(list), std::vector<int>{1});
  EXPECT_EQ(list->Offset(), 400);
}

TEST_F(ListViewTest, FocusScrollsToARowAndTellsTheEndOnce) {
  KListView* list = Bind(30);
  int finished = 0, ends = 0;
  list->onMoveFinished = [&] { ++finished; };
  list->onEndHandler.Add(list, [&] { ++ends; });
  list->Focus(6, 0.2f, false);
  list->Focus(9, 0.2f, false);  // one way at a time
  Steps(30);
  // Three rows make 240, so row 6 begins at 480 and row 9 at 720. The second Focus() came while
  // the first was under way and had no effect, hence also the single finish.
  EXPECT_EQ(list->Offset(), 480);
  EXPECT_EQ(finished, 1);
  list->Focus(30, 0, true);
  EXPECT_EQ(list->Offset(), 480);
  list->MoveToBottom();
  for (int i = 0; i < 3; ++i) list->CheckEnd();
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(Rows(list).back(), 29);
  list->MoveToTop();
  EXPECT_EQ(list->Offset(), 0);
}

TEST_F(ListViewTest, PagesSnapToTheFocusAfterADrag) {
  KListView* list = Bind(5, "movement='horizontal' cellWidth='400' focusItem='true'");
  // A drag of 150 turns the page although it is less than half of 400. The later one of 50 is too
  // short, and the page returns.
  Drag(list->dragPanel->object, {-150, 0});
  Steps(120);
  EXPECT_EQ(list->FocusedItemIndex(), 1);
  EXPECT_EQ(list->Offset(), 400);
  Drag(list->dragPanel->object, {-50, 0});
  Steps(120);
  EXPECT_EQ(list->Offset(), 400);
}

TEST_F(ListViewTest, TheLastRowAsksForMoreOnceItIsSeen) {
  auto* outer = Show<Widget>(
      "<Widget width='400' height='300'><KListViewItemMoreLoading width='400' height='50'>"
      "<Widget field='icoLoad' width='40' height='40'/><Widget field='loading' width='40' height='40'/>"
      "</KListViewItemMoreLoading></Widget>");
  auto* more = outer->object->InChildren<KListViewItemMoreLoading>();
  int asked = 0;
  more->clickItemHandler = [&] { ++asked; };
  Steps(3);
  EXPECT_EQ(asked, 0);
  // Until it has a panel the row asks for nothing. Then it asks once and holds back through the
  // remaining frames, until SetState() makes it Normal again.
  more->panel = Panel::Of(outer->object);
  Steps(5);
  EXPECT_EQ(asked, 1);
  more->SetState(KListViewItemMoreLoading::State::Normal);
  Steps(5);
  EXPECT_EQ(asked, 2);
}

}  // namespace
