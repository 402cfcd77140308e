// The base of every panel.
//
// `UIManager` creates a panel from its layout, gives it a depth, and calls OnShow each time it is opened,
// also when it was open already. Panels listen to events while they are enabled.
#pragma once

#include "engine/values/Value.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"
#include "ui/UIDataInfo.h"

class BaseUI : public Component {
  COMPONENT(BaseUI, Component, CloseSelf, CloseSelfAndParents)
 public:
  UIDataInfo* info = nullptr;  // none for a panel that a scene holds by itself
  bool canClose = true;

  virtual void OnShow(const Args& args) = 0;
  virtual void CloseSelf();
  void CloseSelfAndParents();  // every panel that the back key would close

  // Gives the panel this depth and lays out what is nested in it above. Returns the highest depth used.
  int ResetPanelDepth(int depth);
  int ResetPanelDepth();
  int BaseDepth() const { return mBaseDepth; }
  int MaxDepth() const { return mMaxDepth; }
  Panel& BasePanel() const { return *Get<Panel>(); }

  // Lifts the main screen's gold bar above this panel.
  void SetNeedGold(bool value);
  bool NeedGold() const { return needGold; }
  // The gold bar's panel, told by the main screen while it exists.
  static Ref<Panel> goldContainer;

  std::vector<const ClassInfo*> Companions() const override {
    return {&Widget::StaticClass(), &Panel::StaticClass()};
  }

 protected:
  void OnEnable() override;
  void OnFrame() override;
  virtual void SecUpdate() {}  // once a second while shown

 private:
  void AddGold();
  void RemoveGold();

  bool needGold = false;
  float dt = 0;
  int originDepth = 0;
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
