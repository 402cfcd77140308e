// Edits a text input in the phone's own text field, which lies over the input's text while it is selected.
//
// The phone's shell installs the field; where there is none, the input works as everywhere.
#pragma once

#include "engine/widgets/TextInput.h"

// The phone's text field. Rectangles are pixels from the upper left corner of the screen.
class NativeTextField {
 public:
  virtual ~NativeTextField() = default;
  virtual void init() = 0;
  virtual void destroy() = 0;
  virtual void setFrame(const Rect& frame) = 0;
  virtual void setActive(bool active) = 0;
  virtual void setText(const std::string& text) = 0;
  virtual std::string text() = 0;
  virtual float keyboardHeight() = 0;  // in pixels

  static std::unique_ptr<NativeTextField> installed;
};

class IosNativeInput : public Component {
  COMPONENT(IosNativeInput, Component, OnKeyboardShow, OnkeyboardHide, CloseNativeInput)
 public:
  Event<float> mKeyboardChangeHandler;  // the keyboard's height, while it is up
  Event<> mKeyboardWillHideHandler;

  void OnKeyboardShow() { mIsShow = NativeTextField::installed != nullptr; }  // told by the phone
  void OnkeyboardHide();
  void CloseNativeInput() { OnkeyboardHide(); }
  int KeyboardHeight() const;

  std::vector<const ClassInfo*> Companions() const override { return {&TextInput::StaticClass()}; }

 protected:
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  void OnSelect(bool isSelected);
  void UpdateTextFieldFrame();
  void End();

  bool mIsShow = false;  // the keyboard is up
  bool mIsSelected = false;
  bool hasField = false;
  int mLastKeyboardHeight = 0;
};
