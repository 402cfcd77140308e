// A field that the player types into. It stands on an object with a widget; the typed text shows in `label`.
//
// Limits count UTF-16 units, as the server does.
#pragma once

#include "engine/input/Input.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"

class TextInput : public Component, public TextReceiver {
  COMPONENT(TextInput, Component, label, background, text, placeholder, characterLimit, digitsOnly, multiline,
            password, onChange, onSubmit, onSelect, Submit)
 public:
  Label* label = nullptr;
  Widget* background = nullptr;
  std::string placeholder;
  int characterLimit = 0;  // 0: none
  bool digitsOnly = false;
  bool multiline = false;
  bool password = false;

  const std::string& Text() const { return text; }
  void SetText(std::string_view value) { Change(std::string(value), false); }
  void SetPlaceholder(std::string value);
  // Asked for each character before it is taken: returns what to take instead, 0 for nothing.
  std::function<char32_t(const std::string& text, char32_t typed)> validate;

  // Fires when the text differs, by code too, and tells whether the player caused it. A set inside its own
  // handler fires nothing.
  Event<std::string, bool> onChange;
  Event<std::string> onSubmit;
  Event<bool> onSelect;

  bool IsSelected() const;
  void Select(bool value);
  void Submit() { onSubmit(this, text); }

  bool IsOptional(std::string_view field) const override { return field == "background"; }
  std::vector<const ClassInfo*> Companions() const override { return {&Collider::StaticClass()}; }
  void OnFieldsChanged() override { Show(); }

  void OnSelected(bool isSelected) override;
  void OnText(const std::string& typed) override;
  void OnComposing(const std::string& value) override;
  void OnKey(Key key) override;

 protected:
  void OnEnable() override;
  void OnDisable() override;
  void OnFrame() override;

 private:
  void OnPressed(Collider*);
  void OpenKeyboard() const;
  void Change(std::string value, bool byPlayer);
  void Insert(const std::string& typed);
  void Erase(bool forwards);
  void Show();
  std::string Shown() const;
  size_t ShownCaret() const;
  size_t HiddenStart(const std::string& shown) const;

  std::string text, composing;
  size_t caret = 0;        // in bytes
  size_t hiddenStart = 0;  // of the shown text, in bytes: what a long line hides on its left
  bool isChanging = false;
  bool hasFocus = false;
  double blinkSince = 0;
  Ref<Image> caretMark;
};
