// The base of every panel.
//
// `UIManager` creates a panel from its layout, gives it a depth, and calls OnShow each time it is opened,
// also when it was open already. A panel that shows what may change says so once:
//
//   void BagPanel::OnCreate() { RefreshOn({MsgDef::MSG_USERITEM_UPDATE}, &BagPanel::Refresh); }
//
// Refresh then runs at most once a frame, and only while the panel is shown. Buttons need nothing of the
// kind: one that has sent a request does nothing until the answer is there (ButtonRequests.h).
#pragma once

#include "engine/values/Value.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"
#include "ui/Refresher.h"
#include "ui/UIDataInfo.h"

class BaseUI : public Component {
  COMPONENT(BaseUI, Component, CloseSelf, CloseSelfAndParents)
 public:
  UIDataInfo* info = nullptr;  // none for a panel that a scene holds by itself
  bool canClose = true;

  virtual void OnShow(const Args& args) = 0;
  virtual void CloseSelf();
  void CloseSelfAndParents();  // every panel that the back key would close
  // Does what RefreshOn names, for changes that are told otherwise than by messages.
  void RefreshSoon() {
    if (auto* refresher = Get<Refresher>()) refresher->Soon();
  }

  // Gives the panel this depth and lays out what is nested in it above. Returns the highest depth used. Pages
  // and effects that come into it later get their place by themselves, before they are drawn.
  int ResetPanelDepth(int depth);
  int ResetPanelDepth();
  int BaseDepth() const { return mBaseDepth; }
  int MaxDepth() const { return mMaxDepth; }
  Panel& BasePanel() const { return *Get<Panel>(); }

  // Lifts the main screen's gold bar above this panel while it is shown.
  void SetNeedGold(bool value);
  // The gold bar's panel, told by the main screen while it exists.
  static Ref<Panel> goldContainer;
  // Above the topmost panel that needs it, or back in its place on the main screen.
  static void PlaceGold();

  std::vector<const ClassInfo*> Companions() const override {
    return {&Widget::StaticClass(), &Panel::StaticClass()};
  }

 protected:
  void OnEnable() override;
  void OnFrame() override;
  virtual void SecUpdate() {}  // once a second while shown
  template<class T>
  void RefreshOn(std::initializer_list<std::string_view> messages, void (T::*refresh)()) {
    Refresher::On(static_cast<T*>(this), messages, refresh);
  }

 private:
  bool needGold = false;
  float dt = 0;
  int mBaseDepth = 0;
  int mMaxDepth = 0;
};

class BasePanel : public BaseUI {
  COMPONENT(BasePanel, BaseUI)
};

class BaseDialog : public BaseUI {
  COMPONENT(BaseDialog, BaseUI)
};

// On a nested panel: how the depth layout treats it.
class UIPanelDepthEdit : public Component {
  COMPONENT(UIPanelDepthEdit, Component, ignoreAutoDepth, resetDepth, addDepth)
 public:
  bool ignoreAutoDepth = false;
  bool resetDepth = true;  // to the panel's own depth, and so much above it
  int addDepth = 1;
};
