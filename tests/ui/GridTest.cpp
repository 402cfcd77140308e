/*
 * Drives the recycling list UILoopGrid, and with it UIGrid_SLG and SpringPanel, by laying out real
 * widgets, dragging and tapping them. Bind gives the grid the address of the fixture's rows, so a
 * test edits that vector and then calls RefreshData to make the change visible. A cell copies its
 * row's number when it is shown and adds it to a static list when it is tapped. That list outlives
 * cells and tests, so it has to be emptied before taps are counted. Springs and glides take
 * frames, and a test runs some before it checks where the list has come to rest.
 */
#include "tests/ui/UiFixture.h"
#include "ui/lists/PooledLayouts.h"
#include "ui/lists/SpringPanel.h"
#include "ui/lists/UILoopGrid.h"
#include "ui/widgets/TabBars.h"

namespace {

struct SampleRow : ILoopGridItem {
  // A height of 0 leaves the row as high as its cell is in the markup. The constructor isn't
  // explicit, so that tests can put bare numbers into a list of rows.
  SampleRow(int number, int height = 0) : number(number) { Height = height; }
  int number;
};

class SampleCell : public LoopGridItem<SampleRow> {
  COMPONENT(SampleCell, LoopGridItem<SampleRow>, OnTap)
 public:
  int number = -1;
  inline static std::vector<int> tapped;

 protected:
  void Show(const SampleRow& row) override { number = row.number; }
  // The refresh comes before the number is read. If it gave this cell to another row, the wrong
  // number would be recorded and the test would show it.
  void OnTap() {
    if (grid()) grid()->RefreshData();  // as a panel does that marks the chosen row
    tapped.push_back(number);
  }
};
REGISTER_COMPONENT(SampleCell)

class OtherCell : public SampleCell {
  COMPONENT(OtherCell, SampleCell)
};
REGISTER_COMPONENT(OtherCell)

// Its rows are told apart wherever they stand.
class KeyedCell : public SampleCell {
  COMPONENT(KeyedCell, SampleCell)
 public:
  // The key lets the grid recognise a row after others were put in front of it. The number serves
  // as key, so rows bound to this cell need numbers that differ.
  static int KeyOf(const SampleRow& row) { return row.number; }
};
REGISTER_COMPONENT(KeyedCell)

class PlainCell : public LoopGridItem<int> {
  COMPONENT(PlainCell, LoopGridItem<int>)
 protected:
  void Show(const int&) override {}
};
REGISTER_COMPONENT(PlainCell)

static_assert(RowsFor<std::vector<SampleRow>, SampleCell> && RowsFor<std::vector<SampleRow>*, SampleCell> &&
              !RowsFor<std::vector<int>, SampleCell>);

class GridTest : public UiFixture {
 protected:
  // A window of 400 x 300 with cells of 100 x 100.
  template<class Cell = SampleCell>
  UILoopGrid* Bind(int rows, const std::string& attributes = "", bool atOnce = true) {
    // With no gap and cells of 100, row n begins at n * 100, which is what the scroll positions in
    // the tests are worked out from.
    auto* outer = Show<Widget>("<Widget width='400' height='300'><UILoopGrid dock='fill' gap='0' " +
                               attributes + "><" + std::string(Cell::StaticClass().name) +
                               " width='100' height='100' click='OnTap'/></UILoopGrid></Widget>");
    auto* grid = outer->object->InChildren<UILoopGrid>();
    // Set before the rows are bound, since it decides whether that call makes all cells in view or
    // just the first.
    grid->asyncLoad = !atOnce;
    datas.clear();
    for (int i = 0; i < rows; ++i) datas.emplace_back(i);
    grid->CreateScrollView<Cell>(&datas);
    return grid;
  }
  // The numbers of all cells that exist for rows, from first to last.
  static std::vector<int> Numbers(UILoopGrid* grid) {
    std::vector<int> numbers;
    for (auto* cell : grid->object->AllInChildren<SampleCell>()) numbers.push_back(cell->number);
    return numbers;
  }
  // Where a row's cell stands on the screen, in pixels from below.
  static float HeightOf(UILoopGrid* grid, int row) { return PixelOf(grid->GetIndexTr(row)).y; }
  // Presses a cell, changes the list, and lifts the finger.
  template<class Change>
  std::vector<int> TappedWhile(UILoopGrid* grid, int row, Change change) {
    // Presses and releases at the same pixel, even if the cell has moved away meanwhile. The
    // refresh happens while the finger is down, and the list of taps is returned and emptied for
    // the next call.
    SampleCell::tapped.clear();
    Look();
    const Vector2 pixel = PixelOf(grid->GetIndexTr(row));
    Input::FingerDown(0, pixel);
    Steps(1);
    change();
    grid->RefreshData();
    Input::FingerUp(0, pixel);
    Steps(1);
    return std::exchange(SampleCell::tapped, {});
  }
  // The clip offset gets more negative the further down the list is. With the sign turned, 2000
  // means that row 20 is the first in view.
  static float Scrolled(UILoopGrid* grid) { return -grid->object->Parent()->Get<Panel>()->ClipOffset().y; }
  // Each Bind refills this one vector, so a grid from an earlier Bind would read the new rows as
  // well.
  std::vector<SampleRow> datas;
};

TEST_F(GridTest, ScrollsWithTheCellsOfOneScreen) {
  UILoopGrid* grid = Bind(10000);
  // Three cells fill the 300 units and one more waits below, whatever the number of rows.
  EXPECT_EQ(Numbers(grid), (std::vector<int>{0, 1, 2, 3}));
  EXPECT_EQ(grid->GetIndexTr(2)->Get<Widget>()->Width(), 400);  // a single column fills the view
  for (int i = 0; i < 10; ++i) Drag(grid->object->Parent(), {0, 130});
  // The first ten drags may still make a spare cell or two. The next ten must get by with those.
  int made = grid->CellsMade();
  for (int i = 0; i < 10; ++i) Drag(grid->object->Parent(), {0, 130});
  Steps(200);
  EXPECT_EQ(grid->CellsMade(), made);
  EXPECT_LE(made, 6);
  // At 2350, for example, row 23 is the first in view, and the loop checks rows 23 to 26, the last
  // that begins above 2650.
  int first = static_cast<int>(Scrolled(grid) / 100);
  EXPECT_GT(first, 20);
  for (int row = first; row * 100 < Scrolled(grid) + 300; ++row) {
    SceneObject* cell = grid->GetIndexTr(row);
    ASSERT_TRUE(cell) << row;
    EXPECT_EQ(cell->Get<SampleCell>()->number, row);
    EXPECT_EQ(cell->Name(), std::to_string(row));
  }
  // A tap still reaches the cell, though the same touch could have scrolled.
  SampleCell::tapped.clear();
  Tap(grid->GetIndexTr(first + 1));
  EXPECT_EQ(SampleCell::tapped, (std::vector<int>{first + 1}));
}

TEST_F(GridTest, WholeLinesOfSeveralCellsAreInSight) {
  UILoopGrid* grid = Bind(26, "maxPerLine='0'");  // as many as fit: four
  // Four lines of four cells: three in view and one to spare.
  EXPECT_EQ(Numbers(grid).size(), 16u);
  grid->object->Parent()->Get<ScrollView>()->MoveRelative({0, 150});
  EXPECT_TRUE(grid->GetIndexTr(19));
  grid->MoveToIndex(25, 1000);
  Steps(60);
  // 26 rows in fours make 7 lines, 700 high, and 700 - 300 is as far as the list goes.
  EXPECT_EQ(Scrolled(grid), 400);  // the list's end
  EXPECT_EQ(Numbers(grid).back(), 25);
}

TEST_F(GridTest, NoRowIsCutInHalfAtRest) {
  // Three rows and two gaps of 8 need 262 at a height of 82, leaving 38 to spread, but 307 at a
  // height of 97, which is 7 too many. Both must end with three whole rows.
  for (int height : {82, 97}) {  // three move apart, or closer together
    auto* outer = Show<Widget>(
        "<Widget width='400' height='300'><UILoopGrid dock='fill' gap='8'>"
        "<PlainCell width='100' height='" +
        std::to_string(height) + "'/></UILoopGrid></Widget>");
    auto* grid = outer->object->InChildren<UILoopGrid>();
    grid->asyncLoad = false;
    grid->CreateScrollView<PlainCell>(std::vector<int>(100, 0));
    SceneObject* moved = grid->object->Parent();
    // Covers a list not moved, a short way, a way back, a long way and one far beyond the end.
    for (float way : {0.0f, 140.0f, -30.0f, 400.0f, 20000.0f}) {
      Drag(moved, {0, way});
      Steps(200);
      const Rect view = moved->Get<Panel>()->FinalClipRegion().Area();
      int whole = 0;
      for (auto* cell : grid->object->AllInChildren<PlainCell>()) {
        const Rect area = Widget::Bounds(cell->object, moved);
        // The part of the cell inside the view, negative if it lies outside. One unit of tolerance
        // on both sides absorbs rounding.
        const float shown = std::min(area.Top(), view.Top()) - std::max(area.y, view.y);
        if (shown > 1) {
          EXPECT_GT(shown, height - 1) << way;
        }
        if (shown > height - 1) ++whole;
      }
      EXPECT_EQ(whole, 3) << height << " " << way;
    }
    outer->object->DestroyNow();
  }
}

TEST_F(GridTest, SpringsBackFromBothEnds) {
  UILoopGrid* grid = Bind(10);
  for (float way : {-200.0f, 5000.0f}) {
    Drag(grid->object->Parent(), {0, way});
    // The drag may pull the list past its ends, below 0 or above 1000 - 300 = 700; it returns when
    // the finger has let go.
    EXPECT_TRUE(Scrolled(grid) < 0 || Scrolled(grid) > 700);
    Steps(120);
    EXPECT_EQ(Scrolled(grid), way < 0 ? 0 : 700);
  }
}

TEST_F(GridTest, RefreshesInPlaceAndReturnsWhenTheListHasShrunk) {
  UILoopGrid* grid = Bind(50);
  grid->object->Parent()->Get<ScrollView>()->MoveRelative({0, 2000});
  datas[20].number = 777;
  grid->RefreshData();
  // A refresh with as many rows as before must not move the list, while the changed number has to
  // appear at once.
  EXPECT_EQ(Scrolled(grid), 2000);
  EXPECT_EQ(grid->GetIndexTr(20)->Get<SampleCell>()->number, 777);
  // Ten rows are left, and position 2000 lies beyond their end, so the list glides back to 700.
  datas.erase(datas.begin() + 10, datas.end());
  grid->RefreshData();
  Steps(200);
  EXPECT_EQ(Scrolled(grid), 700);
  EXPECT_EQ(Numbers(grid).back(), 9);
  // Two rows don't fill the view. The list has to be back at its start right after the refresh,
  // with no frame in between.
  datas.erase(datas.begin() + 2, datas.end());
  grid->RefreshData();
  EXPECT_EQ(Scrolled(grid), 0);
  EXPECT_EQ(Numbers(grid), (std::vector<int>{0, 1}));
  datas.clear();
  grid->RefreshData();
  EXPECT_TRUE(Numbers(grid).empty());
}

TEST_F(GridTest, ARefreshBetweenPressAndReleaseLosesNoTap) {
  // Three rows fit into the view and fifty scroll, and in both cases the pressed cell must stay
  // the same object or its tap would be lost.
  for (int rows : {3, 50}) {
    UILoopGrid* grid = Bind(rows);
    Look();
    SampleCell::tapped.clear();
    SceneObject* cell = grid->GetIndexTr(1);
    Input::FingerDown(0, PixelOf(cell));
    grid->RefreshData();
    EXPECT_EQ(grid->GetIndexTr(1), cell);
    Input::FingerUp(0, PixelOf(cell));
    Steps(1);
    EXPECT_EQ(SampleCell::tapped, (std::vector<int>{1})) << rows;
  }
}

TEST_F(GridTest, RowsThatComeInAtTheFrontMoveNoReaderAndNoTap) {
  auto* grid = Bind<KeyedCell>(50);
  // The view begins 30 units into row 10, so an anchor that kept just the row and not the offset
  // would show up in the heights compared below.
  grid->object->Parent()->Get<ScrollView>()->MoveRelative({0, 1030});
  SceneObject* pressed = grid->GetIndexTr(11);
  const float height = HeightOf(grid, 11);
  EXPECT_EQ(TappedWhile(grid, 11,
                        [&] {
                          datas.insert(datas.begin(), {{101}, {102}, {103}});
                        }),
            (std::vector<int>{11}));
  // Three new rows turn row 11 into row 14. Its cell is kept, renamed and left at its height, so
  // the finger is still on it.
  EXPECT_EQ(grid->GetIndexTr(14), pressed);
  EXPECT_EQ(HeightOf(grid, 14), height);
  EXPECT_EQ(pressed->Name(), "14");
  EXPECT_EQ(Numbers(grid), (std::vector<int>{10, 11, 12, 13}));
  // The first row in sight goes as well: the next one stays.
  datas.erase(datas.begin(), datas.begin() + 14);
  grid->RefreshData();
  EXPECT_EQ(grid->GetIndexTr(0), pressed);
  EXPECT_EQ(HeightOf(grid, 0), height);
  // On its way to a row the list still gets there.
  grid->MoveToIndex(30, 8);
  Steps(10);
  // The target is remembered by its number: with two rows put in front it is row 32, and the list
  // has to stop there and not at row 30.
  const int wanted = datas[30].number;
  datas.insert(datas.begin(), {{201}, {202}});
  grid->RefreshData();
  Steps(200);
  EXPECT_EQ(datas[static_cast<int>(Scrolled(grid) / 100)].number, wanted);
}

TEST_F(GridTest, ATapNeverHitsAnotherRowThanTheOnePressed) {
  auto insert = [&] { datas.insert(datas.begin(), 777); };
  // All three rows fit, so the list can't scroll to make up for the new one, and the pressed row
  // moves out from under the finger.
  EXPECT_EQ(TappedWhile(Bind<KeyedCell>(3), 1, insert), std::vector<int>()) << "it has moved away";
  // The place is the same but the key is new, which makes it another row.
  EXPECT_EQ(TappedWhile(Bind<KeyedCell>(3), 1, [&] { datas[1].number = 777; }), std::vector<int>());
  // Without keys a row can't be followed to its new place, so the tap is dropped, whether the list
  // can scroll or not.
  EXPECT_EQ(TappedWhile(Bind(3), 1, insert), std::vector<int>());
  EXPECT_EQ(TappedWhile(Bind(50), 1, insert), std::vector<int>());
}

TEST_F(GridTest, TheSecondTapDoesNotHitTheRowThatHasMovedUp) {
  for (bool hasKeys : {true, false}) {
    UILoopGrid* grid = hasKeys ? Bind<KeyedCell>(3) : Bind(3);
    Look();
    const Vector2 pixel = PixelOf(grid->GetIndexTr(0));
    auto tap = [&] {
      Input::FingerDown(0, pixel);
      Input::FingerUp(0, pixel);
      Steps(6);
    };
    SampleCell::tapped.clear();
    tap();
    // Row 1 now stands at the pixel where row 0 was, and a quick second tap there was still meant
    // for row 0.
    datas.erase(datas.begin());  // "Accept" has taken it off the list
    grid->RefreshData();
    tap();
    EXPECT_EQ(SampleCell::tapped, std::vector<int>{0});
    // After a pause the player has seen the new order, and the same place takes taps again.
    Look();
    tap();
    EXPECT_EQ(SampleCell::tapped, (std::vector<int>{0, 1}));
  }
}

TEST_F(GridTest, ATouchThatStopsAGlidingListTapsNothing) {
  UILoopGrid* grid = Bind(100);
  SceneObject* list = grid->object->Parent();
  SampleCell::tapped.clear();
  Drag(list, {0, 200});
  Steps(3);
  // The list is still gliding three frames after the drag, so this touch stops it. Once it rests,
  // the same tap reaches a cell.
  Tap(list);
  EXPECT_TRUE(SampleCell::tapped.empty());
  Steps(100);
  Tap(list);
  EXPECT_EQ(SampleCell::tapped.size(), 1u);
}

TEST_F(GridTest, AListOfAPassingCallIsKept) {
  UILoopGrid* grid = Bind(0);
  {
    std::vector<SampleRow> passing(50, 7);
    grid->CreateScrollView<SampleCell>(passing);
    // Overwritten and then destroyed while the grid is in use: a vector passed as itself has to be
    // copied, unlike one passed by address. Row 20 gets its cell later, so it is read from that
    // copy.
    passing.assign(50, 0);
  }
  grid->object->Parent()->Get<ScrollView>()->MoveRelative({0, 2000});
  EXPECT_EQ(grid->GetIndexTr(20)->Get<SampleCell>()->number, 7);
}

TEST_F(GridTest, APageIsFilledInTheCallThatShowsIt) {
  auto* outer = Show<Widget>(
      "<Widget width='400' height='300'><Column name='page' dock='fill' active='false'>"
      "<SimpleTabs height='50'/><UIGrid_SLG height='50'><Widget width='50' height='50'/></UIGrid_SLG>"
      "<UILoopGrid dock='fill' gap='0'><SampleCell width='100' "
      "height='100'/></UILoopGrid></Column></Widget>");
  auto* tabs = outer->object->InChildren<BaseSimpleTab>(true);
  auto* entries = outer->object->InChildren<UIGrid_SLG>(true);
  auto* grid = outer->object->InChildren<UILoopGrid>(true);
  // Resized while the page is hidden, so the sizes laid out so far are out of date when it is
  // shown and filled without a frame in between.
  outer->SetSize(600, 400);
  outer->object->Child("page")->SetActive(true);
  tabs->InitTab({{"Day"}, {"Week"}, {"Month"}}, 0, nullptr);
  Widget* entry = entries->AddItem<Widget>();
  grid->CreateScrollView<SampleCell>(std::vector<SampleRow>(50, 0));
  grid->MoveToIndex(49, 1000);
  // Tabs and entries take 50 each, which leaves the list the height less 100. At 600 x 400 a tab
  // is 200 wide, the entry stands at 25 - 300 = -275, and the list ends at 5000 - 300 = 4700.
  auto expectFitted = [&](int width, int height) {
    EXPECT_EQ(tabs->GetTabByIndex(2)->Get<Widget>()->Width(), width / 3);
    EXPECT_EQ(tabs->GetTabByIndex(2)->LocalPosition().x - tabs->GetTabByIndex(1)->LocalPosition().x,
              width / 3);
    EXPECT_EQ(entry->object->LocalPosition().x, 25 - width / 2);
    EXPECT_EQ(Scrolled(grid), 5000 - (height - 100));
  };
  Steps(60);
  expectFitted(600, 400);
  // Where a spring ends outside the list, the list comes back.
  grid->MoveToIndexSmooth(49, 150, 3000, 0.1f, 0.1f);
  Steps(200);
  expectFitted(600, 400);
  outer->SetSize(900, 500);
  Steps(200);
  expectFitted(900, 500);
}

TEST_F(GridTest, APageThatIsShownAndRefreshedHasEachRowOnce) {
  UILoopGrid* grid = Bind<KeyedCell>(50);
  SceneObject* view = grid->object->Parent();
  view->SetActive(false);
  view->Parent()->Get<Widget>()->SetSize(400, 500);
  view->SetActive(true);
  // Showing the page and refreshing it both fill the list. At a height of 500 that must give five
  // cells and a spare, none of them twice.
  grid->RefreshData();
  EXPECT_EQ(Numbers(grid), (std::vector<int>{0, 1, 2, 3, 4, 5}));
}

TEST_F(GridTest, RowsMaySetTheirHeight) {
  UILoopGrid* grid = Bind(0);
  // Row 2 sets no height and gets the cell's 100, so the first three rows end at 250 + 40 + 100 =
  // 390, where row 3 begins.
  datas = {{0, 250}, {1, 40}, {2}, {3, 60}, {4, 500}};
  grid->RefreshData();
  EXPECT_EQ(Numbers(grid).size(), 4u);  // three fill the view, and one more waits
  grid->MoveToIndex(3, 1000);
  Steps(60);
  EXPECT_EQ(Scrolled(grid), 390);
  EXPECT_EQ(grid->GetIndexTr(3)->Get<Widget>()->Height(), 60);
  // Positions are those of the centre, so a row 60 high stands another 30 below its upper edge.
  EXPECT_EQ(grid->GetIndexTr(3)->LocalPosition().y, -390 - 30);
}

TEST_F(GridTest, AFreshListFillsOneCellAFrame) {
  UILoopGrid* grid = Bind(3, "", false);
  // The call itself makes one cell, and each frame after it adds another until the three rows are
  // there.
  EXPECT_EQ(Numbers(grid).size(), 1u);
  Steps(2);
  EXPECT_EQ(Numbers(grid).size(), 3u);
  // Another class of cells is refused, and the list stays.
  grid->CreateScrollView<OtherCell>(datas);
  EXPECT_EQ(Numbers(grid).size(), 3u);
}

TEST_F(GridTest, ArrivalIsToldOnceAndADragEndsTheWay) {
  UILoopGrid* grid = Bind(100);
  int arrived = 0;
  grid->MoveToIndex(30, 8, [&] { ++arrived; });
  Steps(300);
  EXPECT_EQ(arrived, 1);
  // The way back is 3000 units at 1000 a second. The drag comes after ten frames, well before the
  // end, and must also drop the callback, however long the test waits.
  grid->MoveToIndexSmooth(0, 0, 1000, 0.2f, 0.2f, [&] { ++arrived; });
  Steps(10);
  Drag(grid->object->Parent(), {0, 50});
  Steps(600);
  EXPECT_EQ(arrived, 1);
}

TEST_F(GridTest, SpringsMoveWholeUnitsAndEndOnTheirTarget) {
  auto* panel = Show<Widget>("<Widget><ScrollView width='100' height='100' clips='true'/></Widget>");
  SceneObject* moved = panel->object->Child(0);
  for (float target : {100.0f, 40.3f, 7.5f}) {
    int ends = 0;
    SpringPanel::Begin(moved, {0, target}, 8)->onFinished = [&] { ++ends; };
    while (ends == 0) {
      Steps(1);
      float y = moved->LocalPosition().y;
      // On its way the spring stops at whole units, which keeps texts sharp, and just the last
      // step may land on a fraction such as 40.3.
      ASSERT_TRUE(y == std::round(y) || y == target) << y;
    }
    EXPECT_EQ(moved->LocalPosition().y, target);
  }
  // 1000 units at 1000 a second, with a fifth of a second to start and to stop: 1.2 seconds.
  moved->SetLocalPosition({});
  int ends = 0;
  SpringPanel::Begin(moved, {1000, 0}, 1000, 0.2f, 0.2f)->onFinished = [&] { ++ends; };
  Steps(2, 0.1f);
  // Speed rises evenly from 0 to 1000 within 0.2 seconds, so the way so far is 0.2 * 1000 / 2 =
  // 100. Another 0.8 seconds at full speed lead to 900, and slowing down takes the last 100.
  EXPECT_NEAR(moved->LocalPosition().x, 100, 0.1f);
  Steps(8, 0.1f);
  EXPECT_NEAR(moved->LocalPosition().x, 900, 0.1f);
  // One step more than the 1.2 seconds need, so that rounding in the sum of the steps can't leave
  // the end untold.
  Steps(3, 0.1f);
  EXPECT_EQ(ends, 1);
  EXPECT_EQ(moved->LocalPosition().x, 1000);
}

TEST_F(GridTest, ClearedEntriesAreUsedAgain) {
  auto* outer =
      Show<Widget>("<Widget><UIGrid_SLG width='400'><Widget width='50' height='50'/></UIGrid_SLG></Widget>");
  auto* grid = outer->object->InChildren<UIGrid_SLG>();
  Widget* first = grid->AddItem<Widget>();
  grid->AddItem<Widget>();
  // The left edge is at -200, and half an entry, 25, brings its centre to -175.
  EXPECT_EQ(first->object->LocalPosition().x, -175);  // at the left edge of the grid's own widget
  grid->Clear();
  EXPECT_TRUE(grid->ChildList().empty());
  // Counted after Clear, which keeps the objects for later. If the number is the same at the end,
  // no new entry was made.
  int children = grid->object->ChildCount();
  EXPECT_EQ(grid->AddItem<Widget>(), first);
  grid->Clear();
  EXPECT_EQ(grid->AddItem<Widget>(), first);  // each row in the entry that it had
  grid->AddItem<Widget>();
  EXPECT_EQ(grid->object->ChildCount(), children);
}

}  // namespace
