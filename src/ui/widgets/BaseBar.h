// Picks an amount: a slider with minus and plus buttons and, where there is room, a number field.
#pragma once

#include "engine/widgets/Button.h"
#include "ui/widgets/UINumInput.h"

class BaseBar : public Component {
  COMPONENT(BaseBar, Component, Bar, Input, BoxColliders, BtnMinusClick, BtnPlusClick)
 public:
  // The action hears the first value at once.
  void Init(int64_t min, int64_t max, int64_t defaultNumber, std::function<void(int64_t)> action);
  void SetValue(int64_t value);
  int64_t GetValue() const { return curNum; }
  void BtnMinusClick();
  void BtnPlusClick();
  bool IsOptional(std::string_view) const override { return true; }

 private:
  void DrawBar();
  void OnBarMoved(float value, bool byPlayer);
  void Tell();

  Slider* Bar = nullptr;
  UINumInput* Input = nullptr;
  std::vector<Collider*> BoxColliders;  // off while there is nothing to choose
  std::function<void(int64_t)> sliderChange;
  int64_t minNum = 0, maxNum = 1000, curNum = 1;
};
