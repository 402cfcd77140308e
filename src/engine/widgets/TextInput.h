// A field that the player types into. It stands on an object with a widget; the typed text shows in `label`.
//
// Where the text is longer than the field, the part around the caret shows, and a finger pulls the lines of a
// high field. An emoji counts as one character, also one of the game's own, which are written as
// "[#007]": label->SetEmoji names them. All else counts by UTF-16 units, as the server does.
#pragma once

#include "engine/input/Input.h"
#include "engine/text/Pieces.h"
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
  void SelectAll();  // what is typed next takes the place of the whole text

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
  bool selectsAll = false;  // by a tap; the next one places the caret

 private:
  void OnTapped(Collider*);
  void OnPulled(Collider*, Vector2 way);
  void OpenKeyboard() const;
  void Change(std::string value, bool byPlayer);
  void Insert(const std::string& typed);
  void Erase(bool forwards);
  void Show();
  std::string Shown() const;
  size_t ShownCaret() const;
  Pieces InPieces(std::string_view value) const {
    return Pieces(value, label ? label->Lines().GetEmoji() : nullptr);
  }
  TextLayout AllLines(const std::string& shown) const;
  void MoveCaret(int lines);  // downwards
  void FitLine(const std::string& shown);
  void FitLines(const std::string& shown);
  void ShowMark(Ref<Picture>& mark, bool isShown, const Rect& place, const Color& color);

  std::string text, composing;
  size_t caret = 0;                     // in bytes
  size_t shownStart = 0, shownEnd = 0;  // what of the text there is room for
  int firstLine = 0;                    // in sight
  float pulled = 0;                     // by less than a line
  bool followsCaret = true;
  bool isAllSelected = false;
  bool isChanging = false;
  bool hasFocus = false;
  double blinkSince = 0;
  Ref<Picture> caretMark, selectionMark;
};
