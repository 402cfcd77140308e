// The frame of a popup or a full-screen panel: its title, its close button and its return button.
//
// A popup whose layout gives no height is as high as its content, up to most of the screen; what is higher
// scrolls. One without any button of its own gets an OK.
//
// A fixed title stands in the layout: `<Popup title.key="bag_title">`. The close button closes the panel.
// With `goesBack="true"` a return button does that, and the close button closes all panels, back to the
// scene.
#pragma once

#include <functional>

#include "engine/widgets/Label.h"

class BasePopup : public Component {
  COMPONENT(BasePopup, Component, LabTitle, BtnReturn, BtnOk, Content, BtnCloseClick, BtnReturnClick,
            goesBack)
 public:
  void SetTitle(const std::string& title);
  // For a frame whose buttons do something else. The return button shows only when it has something to do.
  void InitPopup(const std::string& title, std::function<void()> btnClose,
                 std::function<void()> btnReturn = nullptr);
  void BtnCloseClick();
  void BtnReturnClick();
  // Takes the height of its content now; it does so by itself before the next frame.
  void FitContent();

  bool IsOptional(std::string_view) const override { return true; }

 protected:
  void OnCreate() override;
  void OnLateFrame() override;

 private:
  int Highest() const;
  void ScrollContent();

  Label* LabTitle = nullptr;
  SceneObject* BtnReturn = nullptr;
  SceneObject* BtnOk = nullptr;
  Widget* Content = nullptr;
  bool goesBack = false;  // from the layout
  bool fitsContent = false;
  uint32_t measuredAt = 0;
  std::function<void()> BtnCloseAction, BtnReturnAction;
};

class BaseTitle : public BasePopup {
  COMPONENT(BaseTitle, BasePopup)
 public:
  void InitTitle(const std::string& /*icon*/, const std::string& title, std::function<void()> btnClose,
                 std::function<void()> btnReturn = nullptr) {
    InitPopup(title, std::move(btnClose), std::move(btnReturn));
  }
};
