// A bar that is filled from 0 to 1. It can serve a scroll view as its scroll bar.
#pragma once

#include "engine/scene/Event.h"
#include "engine/widgets/Widget.h"

class ProgressBar : public Widget {
  COMPONENT(ProgressBar, Widget, value, foreground, vertical, onChange)
 public:
  // Values outside the range are clamped, and 0/0 counts as 0.
  float Value() const { return value; }
  void SetValue(float newValue);
  void SetPart(double have, double whole);  // empty when the whole is nothing

  // As a scroll bar: how far it is scrolled, and which part of the content shows.
  void SetBar(float position, float part);

  // Fires inside every set, also of an equal value, and tells whether the player caused it.
  Event<float, bool> onChange;

  Widget* Foreground() const { return foreground; }
  bool IsOptional(std::string_view) const override { return true; }
  void OnFieldsChanged() override;

 protected:
  void OnResize() override { ShowValue(); }
  void OnEnable() override;
  virtual void ShowValue();
  void Change(float newValue, bool byPlayer);

  float value = 0;
  Widget* foreground = nullptr;
  bool vertical = false;

 private:
  void PlaceForeground(float from, float to);
  float barPart = -1;  // below 0: not a scroll bar
};
