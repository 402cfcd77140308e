/*
 * Keeps the number in force in curNum apart from the text: SetValue changes both, while typing
 * changes only the number until the field is left and OnSelected writes it out again.
 */
#include "ui/widgets/UINumInput.h"

#include "engine/text/Text.h"

REGISTER_COMPONENT(UINumInput)

void UINumInput::Init(int64_t min, int64_t max, int64_t defaultNum) {
  minNum = min;
  maxNum = max;
  digitsOnly = true;
  if (min >= 0) {
    validate = [](const std::string&, char32_t typed) { return typed == '-' ? 0 : typed; };
  }
  onChange.Add(this, &UINumInput::OnTyped);
  curNum = defaultNum;
  Write(IsSelected());
}

void UINumInput::SetValue(int64_t value) {
  curNum = clapped ? std::max(minNum, std::min(value, maxNum)) : value;
  if (isTyping) return;
  Write(IsSelected());
  if (IsSelected()) SelectAll();
}

void UINumInput::OnSelected(bool isSelected) {
  Write(isSelected);  // he may have left it empty
  TextInput::OnSelected(isSelected);
}

void UINumInput::Write(bool isSelected) {
  SetText(isSelected ? std::to_string(curNum) : Text::Grouped(curNum));
}

void UINumInput::OnTyped(std::string text, bool byPlayer) {
  if (!byPlayer || text.empty()) return;
  const int64_t typed = Text::Parse<int64_t>(text).value_or(maxNum);  // only digits: what fails is too long
  // While this is set SetValue leaves the text alone, also when a listener calls it: with clapped
  // and a maximum of 1000, typing 5000 makes curNum 1000 and still shows 5000.
  isTyping = true;
  SetValue(typed);
  valueChanged(this, typed);
  isTyping = false;
}
