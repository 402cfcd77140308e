#include "ui/widgets/UINumInput.h"

#include <utility>

#include "engine/text/Text.h"

REGISTER_COMPONENT(UINumInput)

void UINumInput::Init(int64_t min, int64_t max, int64_t defaultNum) {
  minNum = min;
  maxNum = max;
  digitsOnly = true;
  onChange.Add(this, &UINumInput::OnTyped);
  curNum = defaultNum;
  SetText(std::to_string(curNum));
}

void UINumInput::SetValue(int64_t value) {
  curNum = clapped ? std::max(minNum, std::min(value, maxNum)) : value;
  SetText(std::to_string(curNum));
}

void UINumInput::OnSelected(bool isSelected) {
  TextInput::OnSelected(isSelected);
  isWhole = isSelected;
  if (!isSelected) SetText(std::to_string(curNum));  // he may have left it empty
}

void UINumInput::OnText(const std::string& typed) {
  if (std::exchange(isWhole, false)) SetText("");
  TextInput::OnText(typed);
  if (Text().empty()) SetText(std::to_string(curNum));
}

void UINumInput::OnKey(Key key) {
  isWhole = false;
  TextInput::OnKey(key);
}

void UINumInput::OnTyped(std::string text, bool byPlayer) {
  if (!byPlayer || text.empty()) return;
  const int64_t typed = Text::Parse<int64_t>(text).value_or(maxNum);  // only digits: what fails is too long
  SetValue(typed);
  valueChanged(this, typed);
}
