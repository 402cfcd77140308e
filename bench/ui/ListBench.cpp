// Lists cost as much as what they show of themselves, and panels open within a part of a frame.
#include "bench/Ratio.h"
#include "engine/scene/FrameLoop.h"
#include "engine/scene/Layout.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "ui/UIManager.h"
#include "ui/lists/KListView.h"
#include "ui/lists/UILoopGrid.h"

namespace {

constexpr int kFrames = 100, kFew = 100, kMany = 100000;
constexpr float kSpeed = 37;  // units a frame

class BenchCell : public LoopGridItem<int> {
  COMPONENT(BenchCell, LoopGridItem<int>, text)
 protected:
  void Show(const int& row) override { text->SetText(std::to_string(row)); }

 private:
  Label* text = nullptr;
};
REGISTER_COMPONENT(BenchCell)

class BenchRow : public ViewListItem {
  COMPONENT(BenchRow, ViewListItem, text)
 public:
  Label* text = nullptr;
};
REGISTER_COMPONENT(BenchRow)

SceneObject* Show(std::string_view xml) {
  std::vector<std::string> faults;
  SceneObject* stored = Layout::Build(xml, "bench", faults);
  SceneObject* shown = stored->Copy(UIManager::instance()._2DParent());
  Widget::ArrangePending();
  return shown;
}

// Scrolls there and back, up to the point where the widgets are drawn, which costs the same for both.
void Scroll(SceneObject* list) {
  list->SetActive(true);
  auto* view = list->InChildren<ScrollView>();
  for (int frame = 0; frame < 2 * kFrames; ++frame) {
    view->MoveRelative({0, frame < kFrames ? kSpeed : -kSpeed});
    Widget::ArrangePending();
    view->View().Widgets();
  }
  list->SetActive(false);
}

struct GridOf {
  SceneObject* list;
  UILoopGrid* grid;
  int made;

  explicit GridOf(int rows) {
    list = Show(
        "<Widget width='900' height='640'><UILoopGrid dock='fill'><BenchCell width='200' "
        "height='90'>"
        "<Image sprite='row' dock='fill'/><Label field='text' "
        "dock='fill'/></BenchCell></UILoopGrid></Widget>");
    grid = list->InChildren<UILoopGrid>();
    grid->asyncLoad = false;
    grid->CreateScrollView<BenchCell>(std::vector<int>(rows, 7));
    list->InChildren<ScrollView>()->MoveRelative({0, grid->cellLength() * static_cast<float>(rows / 2)});
    Scroll(list);
    made = grid->CellsMade();
  }
  ~GridOf() { list->DestroyNow(); }
};

RATIO(AGridOfManyRowsToOneOfFew, 1.2) {
  GridOf many(kMany), few(kFew);
  double ratio = MeasureRatio([&] { Scroll(many.list); }, [&] { Scroll(few.list); }, 15);
  // No cell is made once the first screen has been scrolled.
  return many.grid->CellsMade() == many.made ? ratio : 1000;
}

SceneObject* RowsOf(int count) {
  SceneObject* list = Show(
      "<KListView width='900' height='640'><ScrollView field='dragPanel' dock='fill' clips='true'/>"
      "<BenchRow width='900' height='90' active='false'><Image sprite='row' dock='fill'/>"
      "<Label field='text' dock='fill'/></BenchRow></KListView>");
  auto* view = list->Get<KListView>();
  auto* item = list->InChildren<BenchRow>(true);
  view->numOfRows = [count](KListView*) { return count; };
  view->heightForRowAtIndexPath = [](KListView*, int row) {
    return 60.0f + static_cast<float>(row % 4) * 15;
  };
  view->itemForRowAtIndexPath = [item](KListView* list, int row) {
    auto* made = list->Take(item);
    made->text->SetText(std::to_string(row));
    return made;
  };
  view->ReloadData();
  view->Focus(count / 2, 0, true);
  Scroll(list);
  return list;
}

RATIO(AListOfManyRowsToOneOfFew, 1.2) {
  SceneObject *many = RowsOf(kMany), *few = RowsOf(kFew);
  double ratio = MeasureRatio([&] { Scroll(many); }, [&] { Scroll(few); }, 15);
  many->DestroyNow();
  few->DestroyNow();
  return ratio;
}

// Under 3 ms on the machine of a developer: phones are several times slower, and the rest of the frame goes
// on.
void OpeningAPopup(benchmark::State& state) {
  static UIDataInfo popup("WidgetPopup", true);
  for (auto _ : state) {
    UIManager::instance().OpenUI(popup);
    state.PauseTiming();
    UIManager::instance().CloseUI(popup);
    FrameLoop::Step(1 / 60.0f);
    state.ResumeTiming();
  }
}
BENCHMARK(OpeningAPopup)->Unit(benchmark::kMillisecond);

}  // namespace
