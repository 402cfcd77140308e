/*
 * Shows a value from 0 to 1 as the stretch of the content area that the foreground covers. Setters
 * clamp and store first, then place the foreground anew. Without a bar part the stretch starts at
 * 0.
 */
#include "engine/widgets/ProgressBar.h"

REGISTER_COMPONENT(ProgressBar)

void ProgressBar::SetValue(float newValue) {
  Change(newValue, false);
}

void ProgressBar::SetPart(double have, double whole) {
  SetValue(whole > 0 ? static_cast<float>(have / whole) : 0);
}

void ProgressBar::Change(float newValue, bool byPlayer) {
  value = Clamp01(newValue);  // which turns "not a number" into 0
  ShowValue();
  onChange(this, value, byPlayer);
}

void ProgressBar::SetBar(float position, float part) {
  value = Clamp01(position);
  barPart = Clamp01(part);
  ShowValue();
}

void ProgressBar::OnEnable() {
  Widget::OnEnable();
  ShowValue();
}

void ProgressBar::OnFieldsChanged() {
  Widget::OnFieldsChanged();
  ShowValue();
}

void ProgressBar::ShowValue() {
  if (barPart >= 0) {
    // The thumb travels only over what its own length leaves free: value 0.5 with part 0.2 covers
    // 0.4 to 0.6. A vertical one starts at the top, so value 0 covers 0.8 to 1.
    float from = value * (1 - barPart);
    PlaceForeground(vertical ? 1 - from - barPart : from, vertical ? 1 - from : from + barPart);
  } else {
    PlaceForeground(0, value);
  }
}

void ProgressBar::PlaceForeground(float from, float to) {
  if (!foreground) return;
  const Margin& m = foreground->GetMargin();
  Rect area = ContentRect();
  area = {area.x + m.left, area.y + m.bottom, area.width - m.left - m.right, area.height - m.top - m.bottom};
  if (vertical) {
    area = {area.x, area.y + from * area.height, area.width, (to - from) * area.height};
  } else {
    area = {area.x + from * area.width, area.y, (to - from) * area.width, area.height};
  }
  // An empty stretch hides the foreground altogether.
  foreground->object->SetActive(to > from);
  Place(*foreground, area, true, true);
}
