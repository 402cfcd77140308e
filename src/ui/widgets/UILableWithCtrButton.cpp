/*
 * Steps a number shown in a label up and down with two buttons, through a list of values or a
 * range. A filled valueRange means the list, an empty one the range. Each step updates the label
 * and buttons before the callback, so Value is already new there.
 */
#include "ui/widgets/UILableWithCtrButton.h"

#include "engine/text/Text.h"

REGISTER_COMPONENT(UILableWithCtrButton)

void UILableWithCtrButton::Init(std::vector<int> values, int defaultIndex, bool isLoop,
                                std::function<void()> callback) {
  valueRange = std::move(values);
  // An index of 7 among five values becomes 4. The inner max keeps the upper bound from being -1
  // for an empty list.
  curIndex = std::clamp(defaultIndex, 0, std::max(static_cast<int>(valueRange.size()) - 1, 0));
  Start(isLoop, std::move(callback));
}

void UILableWithCtrButton::Init(float low, float high, float defaultValue, bool isLoop,
                                std::function<void()> callback) {
  valueRange.clear();
  min = low;
  max = high;
  curValue = defaultValue;
  Start(isLoop, std::move(callback));
}

void UILableWithCtrButton::Start(bool isLoop, std::function<void()> callback) {
  loop = isLoop;
  onValueChanged = std::move(callback);
  plus->onClick.Add(this, &UILableWithCtrButton::OnPlus);
  minus->onClick.Add(this, &UILableWithCtrButton::OnMinus);
  Show();
}

bool UILableWithCtrButton::CanStep(int way) const {
  if (loop) return true;
  if (valueRange.empty()) return curValue + way >= min && curValue + way <= max;
  return curIndex + way >= 0 && curIndex + way < static_cast<int>(valueRange.size());
}

void UILableWithCtrButton::Step(int way) {
  if (!CanStep(way)) return;
  if (!valueRange.empty()) {
    int count = static_cast<int>(valueRange.size());
    // Adding count keeps the sum from going negative: from 0 back among five values is (0 - 1 + 5)
    // % 5 = 4.
    curIndex = (curIndex + way + count) % count;
  } else {
    curValue += static_cast<float>(way);
    // Only a loop gets past the ends, as CanStep stops the others. It runs from 1, not min: with
    // max 10, 10 goes on to 1 and 1 back to 10.
    if (curValue > max) curValue = 1;
    if (curValue < (loop ? 1 : min)) curValue = max;
  }
  Show();
  if (auto changed = onValueChanged) changed();
}

void UILableWithCtrButton::Show() {
  label->SetText(valueRange.empty() ? Concat(curValue) : std::to_string(valueRange[curIndex]));
  plus->SetUsable(CanStep(1));
  minus->SetUsable(CanStep(-1));
}

float UILableWithCtrButton::Value() const {
  // Read from the label's text, so it is what Show wrote last, and 0 if that is no whole number.
  return static_cast<float>(Text::Parse<int>(label->Text()).value_or(0));
}
