/*
 * Keeps one whole number in step between slider, number field and listener. Whichever of them
 * changes it, curNum is set first, then the other parts follow, and Tell reports it last.
 */
#include "ui/widgets/BaseBar.h"

REGISTER_COMPONENT(BaseBar)

void BaseBar::Init(int64_t min, int64_t max, int64_t defaultNumber, std::function<void(int64_t)> action) {
  minNum = min;
  maxNum = max;
  curNum = defaultNumber;
  sliderChange = std::move(action);
  if (Input) {
    Input->Init(min, max, defaultNumber);
    Input->valueChanged.Add(this, &BaseBar::SetValue);
  }
  if (Bar) Bar->onChange.Add(this, &BaseBar::OnBarMoved);
  DrawBar();
  for (Collider* area : BoxColliders) area->SetEnabled(min != max);
  Tell();
}

void BaseBar::SetValue(int64_t value) {
  // Values outside the range go to its nearer end: with 0 to 1000, 1200 becomes 1000.
  curNum = std::max(minNum, std::min(value, maxNum));
  DrawBar();
  if (Input) Input->SetValue(curNum);
  Tell();
}

void BaseBar::BtnMinusClick() {
  if (curNum > minNum) SetValue(curNum - 1);
}

void BaseBar::BtnPlusClick() {
  if (curNum < maxNum) SetValue(curNum + 1);
}

void BaseBar::DrawBar() {
  if (!Bar) return;
  double range = static_cast<double>(maxNum - minNum);
  // Without a range there is nothing to divide by: 1 to 1 shows a full bar, 0 to 0 an empty one.
  double part = range > 0 ? static_cast<double>(curNum - minNum) / range : maxNum >= 1 ? 1 : 0;
  Bar->SetValue(static_cast<float>(part));
}

void BaseBar::OnBarMoved(float value, bool byPlayer) {
  // Only the player's moves count; a position set by DrawBar must not be turned back into a
  // number.
  if (!byPlayer) return;
  // To the nearest number: cutting off would miss by one wherever the quotient isn't exact.
  curNum = minNum + std::llround(static_cast<double>(value) * static_cast<double>(maxNum - minNum));
  if (Input) Input->SetValue(curNum);
  Tell();
}

void BaseBar::Tell() {
  // Run from a copy, as the action may call Init and replace sliderChange.
  if (auto action = sliderChange) action(curNum);
}
