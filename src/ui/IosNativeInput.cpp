/*
 * Lays the platform's text field over the label of a selected TextInput. OnSelect hides the label
 * and opens the field, OnFrame copies its place and text, and End gives the label back. Without an
 * installed field nothing is hooked up.
 */
#include "ui/IosNativeInput.h"

#include "engine/drawing/Canvas.h"

REGISTER_COMPONENT(IosNativeInput)

std::unique_ptr<NativeTextField> NativeTextField::installed;

void IosNativeInput::OnEnable() {
  if (NativeTextField::installed) Get<TextInput>()->onSelect.Add(this, &IosNativeInput::OnSelect);
}

void IosNativeInput::OnDisable() {
  OnkeyboardHide();
  // OnkeyboardHide returns early when no keyboard was shown, so an open field is closed here.
  // After a full hide this does nothing, as hasField is already false.
  End();
}

int IosNativeInput::KeyboardHeight() const {
  return static_cast<int>(std::nearbyint(NativeTextField::installed->keyboardHeight()));
}

void IosNativeInput::OnSelect(bool isSelected) {
  mIsSelected = isSelected;
  if (!isSelected) return;
  auto* input = Get<TextInput>();
  if (input->label) input->label->SetEnabled(false);
  hasField = true;
  NativeTextField::installed->init();
  UpdateTextFieldFrame();
  NativeTextField::installed->setText(input->Text());
  NativeTextField::installed->setActive(true);
}

void IosNativeInput::OnFrame() {
  if (!mIsSelected || !hasField) return;
  UpdateTextFieldFrame();
  Get<TextInput>()->SetText(NativeTextField::installed->text());
  if (!mIsShow || KeyboardHeight() == mLastKeyboardHeight) return;
  mLastKeyboardHeight = KeyboardHeight();
  mKeyboardChangeHandler(this, static_cast<float>(mLastKeyboardHeight));
}

void IosNativeInput::OnkeyboardHide() {
  if (!mIsShow) return;
  // Cleared first, so that a call coming back from Select or the handler ends at once. The text is
  // read before End destroys the field.
  mIsShow = false;
  if (hasField) Get<TextInput>()->SetText(NativeTextField::installed->text());
  End();
  Get<TextInput>()->Select(false);
  mKeyboardWillHideHandler(this);
}

void IosNativeInput::End() {
  if (!std::exchange(hasField, false)) return;
  if (Label* label = Get<TextInput>()->label) label->SetEnabled(true);
  NativeTextField::installed->setActive(false);
  NativeTextField::installed->destroy();
}

void IosNativeInput::UpdateTextFieldFrame() {
  Label* label = Get<TextInput>()->label;
  Camera* view = label ? Camera::OfLayer(object->Layer()) : nullptr;
  if (!view) return;
  Vector3 corners[4];
  label->WorldCorners(corners);
  Vector2 low = view->WorldToScreen(corners[0]), high = view->WorldToScreen(corners[2]);
  float height = static_cast<float>(Canvas::Main().Height());
  // The field counts y from the top, the camera from the bottom. On a canvas 1000 high, a label
  // from (100, 200) to (400, 260) gives x 100, y 740, width 300, height 60.
  NativeTextField::installed->setFrame({low.x, height - high.y, high.x - low.x, high.y - low.y});
}
