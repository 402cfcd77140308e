// Tab bars: a template tab is copied once for each entry, and the panel hears which one is chosen.
//
//   <TabScreen field="baseTab"> pages </TabScreen>
//
//   baseTab->InitTab("", title, {{"Items"}, {"Gifts"}}, 0, [this](int tab) { ShowPage(tab); },
//                    [this] { CloseSelf(); });
//
// Tabs are numbered from 0, and each tab's object has its number as its name. What waits behind one is its
// badge: baseTab->ShowNumber(1, gifts.size()). Where there are too many for the bar, it scrolls.
#pragma once

#include "engine/widgets/Boxes.h"
#include "engine/widgets/Button.h"
#include "ui/widgets/BasePopup.h"
#include "ui/widgets/RedPoint.h"

struct BaseTabNewData {
  std::string Text;
  std::string Icon = {};   // empty: as in the template
  std::string Icon2 = {};  // while it isn't chosen; empty: the same
};
using BaseSimpleTabItemData = BaseTabNewData;

// What every bar does.
class TabBar : public Component {
  COMPONENT(TabBar, Component, TabClick)
 public:
  void SetTab(int index);
  void TabClick(const std::string& index);
  int GetTab() const { return curTab; }
  virtual SceneObject* GetTabByIndex(int i) const = 0;
  void ShowNumber(int tab, int64_t number);  // on the tab's badge, which hides itself at 0

 protected:
  TabBar() = default;
  virtual void Announce(int /*index*/) {}
  void ShowTab(int index);  // where the bar scrolls

  std::function<void(int)> tabClickAction;
  int curTab = -1;
};

// A tab that hears which one of its bar is chosen. Bars of other features use the same tabs.
class TabItem : public Component {
  COMPONENT(TabItem, Component, Widget, IconA, IconD, Sign, redPoint, redNumber, OnTap)
 public:
  ::Widget* Widget = nullptr;                // its frame; none: the tab's own
  Image *IconA = nullptr, *IconD = nullptr;  // chosen and not
  Image* Sign = nullptr;                     // shows the tab's pictures, where they don't fill it
  SceneObject* redPoint = nullptr;
  RedPoint* redNumber = nullptr;
  int index = -1;

  virtual void SetSelect(bool select);
  void SetLength(int length, bool isVertical);  // along the bar
  void OnTap();                                 // tells the bar
  bool IsOptional(std::string_view) const override { return true; }
  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }

 protected:
  TabItem() = default;
  void OnCreate() override;
  ::Widget& FrameWidget() { return *(Widget ? Widget : object->GetOrAdd<::Widget>()); }
  void SetIcons(const std::string& icon, const std::string& icon2);

 private:
  std::string icons[2];  // for the sign, not chosen and chosen
};

class BaseTabNewMono : public TabBar {
  COMPONENT(BaseTabNewMono, TabBar)
};

struct BaseTabNewAndInt {  // the data of "MSG_BASE_TAB_NEW_SELECT"
  Ref<BaseTabNewMono> BaseTabNew;
  int IntValue;
};

class BaseTabNewItem : public TabItem {
  COMPONENT(BaseTabNewItem, TabItem, LabA, LabD)
 public:
  void Init(BaseTabNewMono* bar, int newIndex, int defaultTab, int height, const std::string& label,
            const std::string& icon, const std::string& icon2);
  void SetSelect(bool select) override;

 protected:
  void OnCreate() override;

 private:
  void OnRecvBaseTabNewSelect(const Message& message);
  Label *LabA = nullptr, *LabD = nullptr;
  Ref<BaseTabNewMono> baseTabNew;
};

// The bar beside the pages of a full-screen panel, with the panel's frame. It may slide in.
class BaseTabNew : public BaseTabNewMono {
  COMPONENT(BaseTabNew, BaseTabNewMono, Title, GridTab, GridLine, Tab, Line, height_widget, PlayAni,
            PlayAniCompleteSetTab, highest)
 public:
  bool PlayAni = true;
  bool PlayAniCompleteSetTab = false;  // the first tab is chosen only once the bar stands

  void InitTab(const std::string& icon, const std::string& title, const std::vector<BaseTabNewData>& tab,
               int defaultTab, std::function<void(int)> tabClick, std::function<void()> btnClose,
               std::function<void()> btnReturn = nullptr);
  SceneObject* GetTabByIndex(int i) const override;
  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void Announce(int index) override;
  void OnDisable() override { curTab = -1; }

 private:
  int TabHeight() const;
  void FitTabs();
  void SlideIn(std::function<void()> arrived);

  BaseTitle* Title = nullptr;
  Grid *GridTab = nullptr, *GridLine = nullptr;
  BaseTabNewItem* Tab = nullptr;
  SceneObject* Line = nullptr;
  Widget* height_widget = nullptr;
  int highest = 0;  // of a tab; 0: they always share the whole height
  int tabCount = 0;
};

class BaseSimpleTab;
struct BaseSimpleTabAndInt {  // the data of "MSG_BASE_SIMPLE_TAB_SELECT"
  Ref<BaseSimpleTab> Bar;
  int IntValue;
};

class BaseSimpleTabItem : public TabItem {
  COMPONENT(BaseSimpleTabItem, TabItem, lab)
 public:
  void Init(BaseSimpleTab* bar, int newIndex, int defaultTab, int size, const std::string& label,
            const std::string& icon, const std::string& icon2);

 protected:
  void OnCreate() override;

 private:
  void OnRecvBaseSimpleTabSelect(const Message& message);
  Label* lab = nullptr;
  Ref<BaseSimpleTab> baseSimpleTab;
};

// A compact strip whose tabs share the frame's width, or its height when the grid is vertical.
class BaseSimpleTab : public TabBar {
  COMPONENT(BaseSimpleTab, TabBar, GridTab, Tab, GridWidget)
 public:
  void InitTab(const std::vector<BaseSimpleTabItemData>& tab, int defaultTab,
               std::function<void(int)> tabClick);
  SceneObject* GetTabByIndex(int i) const override;
  bool IsVertical() const { return GridTab->vertical; }

 protected:
  void Announce(int index) override;

 private:
  int TabLength() const;
  void FitTabs();

  Grid* GridTab = nullptr;
  BaseSimpleTabItem* Tab = nullptr;
  Widget* GridWidget = nullptr;
  int tabCount = 0;
};

// The older strip, with tabs of a fixed width and a close button of its own.
class BaseTab : public TabBar {
  COMPONENT(BaseTab, TabBar, Grid, Tab, BtnCloseClick, BtnReturnClick)
 public:
  void InitTab(const std::vector<std::string>& tab, std::function<void(int)> tabClick,
               std::function<void()> btnClose, int defaultTab, int tabWidth);
  void InitTab(const std::vector<std::string>& tab, std::function<void(int)> tabClick,
               std::function<void()> btnClose, std::function<void()> btnReturn, int defaultTab, int tabWidth);
  SceneObject* GetTabByIndex(int i) const override;
  void BtnCloseClick();
  void BtnReturnClick();

 protected:
  void Announce(int index) override;
  void OnDisable() override { curTab = -1; }

 private:
  void Build(const std::vector<std::string>& tab, int defaultTab, int tabWidth, int labelWidth);

  ::Grid* Grid = nullptr;
  SceneObject* Tab = nullptr;
  std::function<void()> btnCloseAction, btnReturnAction;
};
