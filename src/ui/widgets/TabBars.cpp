/*
 * Builds strips of tabs from a template and keeps one chosen index per bar. InitTab stores the
 * callback, copies a tab for each entry and chooses the default one, at once or after the bar has
 * slid in. Taps and SetTab both go through TabClick, which sets curTab, calls the panel, then
 * announces the index and scrolls its tab into view. The two newer bars announce with a message
 * that their tabs compare with their own bar and index; BaseTab sets a Toggle instead.
 */
#include "ui/widgets/TabBars.h"

#include <climits>

#include "core/MsgDef.h"
#include "engine/motion/Tween.h"
#include "engine/text/Text.h"
#include "engine/widgets/ScrollView.h"
#include "ui/CompentTool.h"
#include "ui/ScreenFit.h"
#include "ui/UiUtils.h"
#include "ui/WhileShown.h"

REGISTER_COMPONENT(TabBar)
REGISTER_COMPONENT(TabItem)
REGISTER_COMPONENT(BaseTabNewMono)
REGISTER_COMPONENT(BaseTabNewItem)
REGISTER_COMPONENT(BaseTabNew)
REGISTER_COMPONENT(BaseSimpleTabItem)
REGISTER_COMPONENT(BaseSimpleTab)
REGISTER_COMPONENT(BaseTab)

namespace {

constexpr float kSlideWay = 200;
constexpr int kLeastHeight = 60, kLeastWidth = 110;  // of a tab; a bar with more of them scrolls
constexpr int64_t kMostOnBadge = 99;

// GetTabByIndex finds a tab by this name and a tap passes it to TabClick, so a renamed copy is
// lost to its bar.
SceneObject* CopyTab(SceneObject* tab, Grid* grid, int index) {
  SceneObject* copy = tab->Copy(grid->object);
  copy->SetName(std::to_string(index));
  copy->SetActive(true);
  return copy;
}

// Sets the grid's cell and the tabs' frames to one length along the bar. A child without a TabItem
// gets only the new cell.
void Fit(Grid& grid, int length) {
  (grid.vertical ? grid.cellHeight : grid.cellWidth) = static_cast<float>(length);
  for (SceneObject* child : grid.object->Children()) {
    if (auto* tab = child->Get<TabItem>()) tab->SetLength(length, grid.vertical);
  }
  grid.Reposition();
}

// Neighbours have letters of one size: that of the longest text.
void AlignLetters(const Grid& grid) {
  // The letters' final size depends on the layout, so what is pending is arranged before any size
  // is read.
  Widget::ArrangePending();
  std::vector<Label*> labels;
  int smallest = INT_MAX;
  for (SceneObject* tab : grid.object->Children()) {
    for (Label* label : tab->AllInChildren<Label>(true)) {
      if (label->object->InParents<RedPoint>()) continue;
      labels.push_back(label);
      // Hidden labels don't count here but get the size too, so the letters stay the same when a
      // tab changes between its two labels. If the shown texts end at 24 and 18, all get 18, or
      // less where a label's own style is smaller.
      if (label->object->IsActive()) smallest = std::min(smallest, label->Lines().FinalSize());
    }
  }
  if (smallest == INT_MAX) return;  // the bar isn't shown yet
  for (Label* label : labels) label->SetFontSize(std::min(smallest, label->Lines().Style().size));
}

}  // namespace

void TabBar::SetTab(int index) {
  if (index != curTab) TabClick(std::to_string(index));
}

void TabBar::TabClick(const std::string& text) {
  // Text that is no number stands for the current tab, and so does nothing.
  int index = Text::Parse<int>(text).value_or(curTab);
  if (index == curTab) return;
  // Set before the callback, so that GetTab is right inside it and a SetTab from there counts as a
  // new choice.
  curTab = index;
  Ref<TabBar> self = this;
  // Runs a copy, because the callback may build the bar again or destroy it, and either would take
  // away the function while it runs.
  if (auto action = tabClickAction) action(index);
  auto isChosen = [&] { return self && curTab == index; };  // the action may have gone back
  // If the callback chose another tab, the inner call has announced that one already; announcing
  // the old index now would mark the wrong tab.
  if (isChosen()) Announce(index);
  if (isChosen()) ShowTab(index);
}

void TabBar::ShowTab(int index) {
  SceneObject* tab = GetTabByIndex(index);
  auto* view = tab ? tab->InParents<ScrollView>() : nullptr;
  // Only a ScrollView inside the bar is moved. One further up holds more than the tabs.
  if (view && view->object->IsBelow(object)) view->Reveal(tab);
}

void TabBar::ShowNumber(int tab, int64_t number) {
  SceneObject* shown = GetTabByIndex(tab);
  auto* item = shown ? shown->Get<TabItem>() : nullptr;
  // Capped while it still has 64 bits, so a huge count shows as 99 and can't overflow the int.
  if (item && item->redNumber) item->redNumber->SetNumber(static_cast<int>(std::min(number, kMostOnBadge)));
}

void TabItem::OnCreate() {
  if (redPoint) redPoint->SetActive(false);
  if (redNumber) redNumber->SetNumber(0);
}

void TabItem::OnTap() {
  // The tab needn't know its bar: the call goes up to whatever handles TabClick, with the tab's
  // number as text.
  object->CallUpwards("TabClick", {Name()});
}

void TabItem::SetLength(int length, bool isVertical) {
  isVertical ? FrameWidget().SetHeight(length) : FrameWidget().SetWidth(length);
}

// Must run before SetSelect, which takes the sign's picture from icons. Without a second icon both
// states share the first. Without any, the sign is hidden, while IconA and IconD keep the
// template's pictures.
void TabItem::SetIcons(const std::string& icon, const std::string& icon2) {
  icons[true] = icon;
  icons[false] = icon2.empty() ? icon : icon2;
  if (Sign) return Sign->SetActive(!icon.empty());
  if (icon.empty()) return;
  if (IconA) IconA->SetSprite(icon);
  if (IconD) IconD->SetSprite(icon2.empty() ? icon : icon2);
}

void TabItem::SetSelect(bool select) {
  if (IconA) IconA->SetActive(select);
  if (IconD) IconD->SetActive(!select);
  if (Sign) Sign->SetSprite(icons[select]);
}

void BaseTabNewItem::Init(BaseTabNewMono* bar, int newIndex, int defaultTab, int height,
                          const std::string& label, const std::string& icon, const std::string& icon2) {
  baseTabNew = bar;
  index = newIndex;
  SetLength(height, true);
  if (LabA) LabA->SetText(label);
  if (LabD) LabD->SetText(label);
  SetIcons(icon, icon2);
  // Marks the default tab right away, even when the bar slides in first and the tab is really
  // chosen only on arrival.
  SetSelect(index == defaultTab);
}

void BaseTabNewItem::SetSelect(bool select) {
  TabItem::SetSelect(select);
  if (LabA) LabA->SetActive(select);
  if (LabD) LabD->SetActive(!select);
}

void BaseTabNewItem::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_BASE_TAB_NEW_SELECT, &BaseTabNewItem::OnRecvBaseTabNewSelect);
}

void BaseTabNewItem::OnRecvBaseTabNewSelect(const Message& message) {
  auto* selected = MsgDef::MSG_BASE_TAB_NEW_SELECT.In(message);
  // Tabs of several bars may hear the same message. Without the comparison, choosing tab 1 of one
  // bar would also mark tab 1 of another.
  if (selected && selected->BaseTabNew == baseTabNew) SetSelect(index == selected->IntValue);
}

void BaseTabNew::InitTab(const std::string& /*icon*/, const std::string& title,
                         const std::vector<BaseTabNewData>& tab, int defaultTab,
                         std::function<void(int)> tabClick, std::function<void()> btnClose,
                         std::function<void()> btnReturn) {
  if (Title) Title->InitPopup(title, std::move(btnClose), std::move(btnReturn));
  tabClickAction = std::move(tabClick);
  // SetTab ignores the current index, so without this the callback wouldn't run for the same
  // default tab.
  curTab = -1;  // a panel that is opened again shows its first page anew
  // TabHeight divides the height of height_widget by tabCount, so the layout must be up to date
  // and the count set before it is called.
  Widget::ArrangePending();
  tabCount = static_cast<int>(tab.size());
  int height = TabHeight();
  UiUtils::Clear(GridTab->object);
  for (int i = 0; i < tabCount; ++i) {
    CopyTab(Tab->object, GridTab, i)
        ->Get<BaseTabNewItem>()
        ->Init(this, i, defaultTab, height, tab[i].Text, tab[i].Icon, tab[i].Icon2);
  }
  if (GridLine && Line) {
    UiUtils::Clear(GridLine->object);
    // Lines stand between tabs, so four tabs get three.
    for (int i = 1; i < tabCount; ++i) Line->Copy(GridLine->object)->SetActive(true);
  }
  FitTabs();
  AlignLetters(*GridTab);
  // A later change of size shares out the height again but leaves the size of the letters.
  height_widget->onResized.Add(this, &BaseTabNew::FitTabs);
  // Decides who chooses the default tab: the end of the slide if true, otherwise the last line
  // here, while the bar may still be moving.
  bool isLater = PlayAni && PlayAniCompleteSetTab;
  if (PlayAni) {
    SlideIn([this, isLater, defaultTab] {
      if (isLater) SetTab(defaultTab);
    });
  }
  if (!isLater) SetTab(defaultTab);
}

// A height of 600 gives four tabs 150 each, or 120 if that is the highest allowed. Twelve would
// get 50 and are raised to 60, which makes 720, more than the bar holds. The least height also
// wins over a smaller highest, and a bar without tabs divides by 1.
int BaseTabNew::TabHeight() const {
  int height = height_widget->Height() / std::max(tabCount, 1);
  return std::max(highest > 0 ? std::min(height, highest) : height, kLeastHeight);
}

void BaseTabNew::FitTabs() {
  Fit(*GridTab, TabHeight());
  // Lines take the same step as the tabs, or they would drift away from the gaps.
  if (GridLine) Fit(*GridLine, TabHeight());
}

void BaseTabNew::SlideIn(std::function<void()> arrived) {
  SceneObject* bar = height_widget->object;
  // The place read next must be where the bar comes to rest. Read in the middle of a slide, it
  // would become the new end, and the bar would stay too far left.
  Tween::CompleteAll(bar);  // opened again while it still slides
  Vector3 place = bar->LocalPosition();
  bar->SetLocalPosition(place - Vector3(kSlideWay, 0));
  Tween::MoveLocalAxis(bar, Tween::X, place.x, UiUtils::tweenTime)
      .OnComplete([bar, arrived] {
        arrived();
        if (auto* fitted = bar->InChildren<FitWidget>()) fitted->RefreshUI();
      })
      .Play();
}

SceneObject* BaseTabNew::GetTabByIndex(int i) const {
  return GridTab->object->Child(std::to_string(i));
}

void BaseTabNew::Announce(int index) {
  MsgDef::MSG_BASE_TAB_NEW_SELECT.Send(BaseTabNewAndInt{this, index});
}

void BaseSimpleTabItem::Init(BaseSimpleTab* bar, int newIndex, int defaultTab, int size,
                             const std::string& label, const std::string& icon, const std::string& icon2) {
  baseSimpleTab = bar;
  index = newIndex;
  SetLength(size, bar->IsVertical());
  if (lab) lab->SetText(label);
  SetIcons(icon, icon2);
  SetSelect(index == defaultTab);
}

void BaseSimpleTabItem::OnCreate() {
  WhileShown::Listen(this, MsgDef::MSG_BASE_SIMPLE_TAB_SELECT, &BaseSimpleTabItem::OnRecvBaseSimpleTabSelect);
}

void BaseSimpleTabItem::OnRecvBaseSimpleTabSelect(const Message& message) {
  auto* selected = MsgDef::MSG_BASE_SIMPLE_TAB_SELECT.In(message);
  if (selected && selected->Bar == baseSimpleTab) SetSelect(index == selected->IntValue);
}

void BaseSimpleTab::InitTab(const std::vector<BaseSimpleTabItemData>& tab, int defaultTab,
                            std::function<void(int)> tabClick) {
  tabClickAction = std::move(tabClick);
  Widget::ArrangePending();
  tabCount = static_cast<int>(tab.size());
  int size = TabLength();
  UiUtils::Clear(GridTab->object);  // a panel that is opened again builds its bar again
  for (size_t i = 0; i < tab.size(); ++i) {
    int index = static_cast<int>(i);
    CopyTab(Tab->object, GridTab, index)
        ->Get<BaseSimpleTabItem>()
        ->Init(this, index, defaultTab, size, tab[i].Text, tab[i].Icon, tab[i].Icon2);
  }
  FitTabs();
  AlignLetters(*GridTab);
  GridWidget->onResized.Add(this, &BaseSimpleTab::FitTabs);
  SetTab(defaultTab);
}

// A strip 500 wide gives three tabs 166 each; six would get 83 and are raised to 110. Called again
// by FitTabs whenever GridWidget changes its size.
int BaseSimpleTab::TabLength() const {
  const int count = std::max(tabCount, 1);
  return IsVertical() ? std::max(GridWidget->Height() / count, kLeastHeight)
                      : std::max(GridWidget->Width() / count, kLeastWidth);
}

void BaseSimpleTab::FitTabs() {
  Fit(*GridTab, TabLength());
}

SceneObject* BaseSimpleTab::GetTabByIndex(int i) const {
  return GridTab->object->Child(std::to_string(i));
}

void BaseSimpleTab::Announce(int index) {
  MsgDef::MSG_BASE_SIMPLE_TAB_SELECT.Send(BaseSimpleTabAndInt{this, index});
}

void BaseTab::InitTab(const std::vector<std::string>& tab, std::function<void(int)> tabClick,
                      std::function<void()> btnClose, int defaultTab, int tabWidth) {
  tabClickAction = std::move(tabClick);
  btnCloseAction = std::move(btnClose);
  // Labels are 60 narrower than their tabs here: a tab of 200 has a label of 140. With a return
  // action, the other overload makes both equally wide.
  Build(tab, defaultTab, tabWidth, tabWidth - 60);
}

void BaseTab::InitTab(const std::vector<std::string>& tab, std::function<void(int)> tabClick,
                      std::function<void()> btnClose, std::function<void()> btnReturn, int defaultTab,
                      int tabWidth) {
  tabClickAction = std::move(tabClick);
  btnCloseAction = std::move(btnClose);
  btnReturnAction = std::move(btnReturn);
  Build(tab, defaultTab, tabWidth, tabWidth);
}

void BaseTab::Build(const std::vector<std::string>& tab, int defaultTab, int tabWidth, int labelWidth) {
  Grid->cellWidth = static_cast<float>(tabWidth);
  UiUtils::Clear(Grid->object);
  for (size_t i = 0; i < tab.size(); ++i) {
    SceneObject* copy = CopyTab(Tab, Grid, static_cast<int>(i));
    // These tabs get their tap handler here, and it reads the index from the copy's name.
    copy->GetOrAdd<Collider>()->onClick.Add(this, [this, copy](Collider*) { TabClick(copy->Name()); });
    // Parts are found by name: both labels get the same text and the label width, while "a" and
    // "d" are as wide as the tab.
    UiUtils::TraverseChild<Widget>(copy, [&](Widget* part) {
      const std::string& name = part->Name();
      if (name == "a" || name == "d") part->SetWidth(tabWidth);
      if (name != "Label_a" && name != "Label_d") return;
      part->Get<Label>()->SetText(tab[i]);
      part->SetWidth(labelWidth);
    });
    if (auto* frame = copy->Get<Widget>()) frame->SetWidth(tabWidth);
  }
  Grid->Reposition();
  // OnDisable has set curTab to -1, so a bar that was hidden meanwhile chooses its default tab
  // anew.
  SetTab(defaultTab);
}

SceneObject* BaseTab::GetTabByIndex(int i) const {
  return Grid->object->Child(std::to_string(i));
}

void BaseTab::Announce(int index) {
  SceneObject* tab = GetTabByIndex(index);
  if (auto* toggle = tab ? tab->Get<Toggle>() : nullptr) toggle->SetValue(true);
}

void BaseTab::BtnCloseClick() {
  // Runs a copy, since closing the panel may destroy this bar and its function with it. Without an
  // action the tap does nothing.
  if (auto action = btnCloseAction) action();
}

void BaseTab::BtnReturnClick() {
  if (auto action = btnReturnAction) action();
}
